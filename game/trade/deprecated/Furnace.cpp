/*
 * Runs two coupled simulations: a fire that uses up fuel piece by piece, and a heater that reads
 * the fire's temperature and turns its item into results in the bag. Both carry time left over
 * from one piece into the next, so a long frame can finish several pieces. Placing fuel and an
 * item changes nothing by itself; the fire starts only through activation.
 */
#include "game/trade/deprecated/Furnace.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/time/Clock.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"

namespace game {

ENGINE_CLASS(Furnace);

void FurnaceRecipe::PossibleResult::Describe(engine::Description<PossibleResult>& d) {
  d.Field("lowestTemperature", &PossibleResult::lowestTemperature)
      .Field("highestTemperature", &PossibleResult::highestTemperature)
      .Needed("resultAsset", &PossibleResult::resultAsset);
}

void FurnaceRecipe::Describe(engine::Description<FurnaceRecipe>& d) {
  d.Needed("itemAsset", &FurnaceRecipe::itemAsset)
      .Field("heatingTime", &FurnaceRecipe::heatingTime)
      .Needed("possibleResults", &FurnaceRecipe::possibleResults);
}

// Where ranges overlap, the order of the list decides: with 0 to 500 before 400 to 900, a
// temperature of 450 gives the first.
std::shared_ptr<ItemInstance> FurnaceRecipe::GetResult(int temperature) const {
  const auto* result = TryFind(possibleResults, [temperature](const PossibleResult& each) {
    return each.lowestTemperature <= temperature && temperature <= each.highestTemperature;
  });
  return result ? result->resultAsset->GetItemInstance() : nullptr;
}

// Leaves a piece that is already burning untouched. The new fuel counts from the next FireUp.
std::shared_ptr<IFuelItem> Firebox::SetFuel(std::shared_ptr<IFuelItem> fuel) {
  std::swap(currentFuelItem, fuel);
  return fuel;
}

void Firebox::Activate() {
  if (!CanBeActivated()) return;
  FireUp();
  activated = true;
}

// Needs fuel. Takes one piece from the stack and drops the stack when it is used up, so HasFuel
// can be false while the last piece still burns.
void Firebox::FireUp() {
  temperature = currentFuelItem->Temperature();
  fuelCurrentDuration = fuelMaxDuration = currentFuelItem->Duration();
  TemperatureChangedEvent(temperature);
  FuelDurationChangedEvent(fuelCurrentDuration, fuelMaxDuration);
  currentFuelItem->Use();
  if (currentFuelItem->Amount() == 0) currentFuelItem = nullptr;
}

// Lets go of the remaining fuel too, so a new start needs SetFuel first.
void Firebox::Stop() {
  currentFuelItem = nullptr;
  temperature = 0;
  fuelCurrentDuration = fuelMaxDuration = 0;
  activated = false;
}

void Firebox::Simulate(float timePassed) {
  if (!activated || fuelCurrentDuration <= 0) return;
  while (timePassed > 0) {
    if (fuelCurrentDuration > timePassed) {
      fuelCurrentDuration -= timePassed;
      break;
    }
    // Example: with 2 seconds left and 5 passed, 3 go on to the next piece. If that one burns for
    // 10, it has 7 left.
    timePassed -= fuelCurrentDuration;
    fuelCurrentDuration = 0;
    if (!HasFuel()) {
      Stop();
      break;
    }
    FireUp();
  }
  FuelDurationChangedEvent(fuelCurrentDuration, fuelMaxDuration);
}

bool Heater::TryPlaceHeatable(std::shared_ptr<ItemInstance> heatable,
                              std::shared_ptr<ItemInstance>& previous) {
  previous = nullptr;
  const FurnaceRecipe* recipe = heatable
                                    ? TryFind(*furnaceRecipes,
                                              [&](const FurnaceRecipe& each) {
                                                return each.itemAsset == &heatable->ItemAsset();
                                              })
                                    : nullptr;
  // Refuse before anything changes. Null passes, as it empties the heater.
  if (heatable && !recipe) return false;
  previous = std::exchange(currentHeatableItem, std::move(heatable));
  currentRecipe = recipe;
  heatingDuration = recipe ? recipe->heatingTime : 0;
  heatingCurrentProgress = 0;
  return true;
}

void Heater::Simulate(float passedTime) {
  if (firebox->Temperature() <= 0) {
    heatingCurrentProgress = std::max(0.0f, heatingCurrentProgress - passedTime);
  } else {
    heatingCurrentProgress += passedTime;
    // Example: with a heating time of 4, a progress of 3 and 6 more seconds, 9 drops to 5 and then
    // to 1, and two pieces are done.
    while (heatingCurrentProgress > heatingDuration) {
      if (!HasTargetItem()) {
        heatingDuration = heatingCurrentProgress = 0;
        break;
      }
      CreateHeatedItem();
      heatingCurrentProgress -= heatingDuration;
    }
  }
  HeatingProgressChangedEvent(heatingCurrentProgress, heatingDuration);
}

// Uses up a piece even if the recipe has no result for the current temperature.
void Heater::CreateHeatedItem() {
  if (auto result = currentRecipe->GetResult(firebox->Temperature())) {
    itemBag->AddItem(std::move(result));
  }
  currentHeatableItem->AddAmount(-1);
  if (currentHeatableItem->Amount() > 0) return;
  currentHeatableItem = nullptr;
  currentRecipe = nullptr;
}

void Furnace::Describe(engine::Description<Furnace>& d) {
  d.Needed("furnaceRecipes", &Furnace::furnaceRecipes);
}

bool Furnace::TryPlaceFuel(const std::shared_ptr<ItemInstance>& fuel,
                           std::shared_ptr<ItemInstance>& previousFuel) {
  previousFuel = nullptr;
  // Null fails this cast as well, so this method can't be used to take fuel out.
  auto burns = std::dynamic_pointer_cast<IFuelItem>(fuel);
  if (!burns) return false;
  previousFuel = std::dynamic_pointer_cast<ItemInstance>(firebox.SetFuel(std::move(burns)));
  return true;
}

void Furnace::TryActivate() {
  if (CanBeActivated()) firebox.Activate();
}

void Furnace::Update() {
  const float passed = Time().Delta();
  // The firebox goes first, so that the heater sees the temperature after this frame's fuel use.
  firebox.Simulate(passed);
  heater.Simulate(passed);
}

}  // namespace game
