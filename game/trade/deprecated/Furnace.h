// A furnace: fuel burns in its firebox, and what lies on the heater is cooked piece by piece. What
// comes out depends on how hot it was at that moment. Nothing that one can own burns in it so far.
#pragma once

#include <limits>
#include <memory>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/items/deprecated/ItemBag.h"

namespace game {

class ItemAsset;

class IFuelItem {
 public:
  virtual ~IFuelItem() = default;
  virtual int Temperature() const = 0;
  // Of one piece, in seconds.
  virtual float Duration() const = 0;
  virtual int Amount() const = 0;
  virtual void Use() = 0;
};

struct FurnaceRecipe {
  struct PossibleResult {
    // Both belong to it.
    int lowestTemperature = 0;
    int highestTemperature = std::numeric_limits<int>::max();
    engine::Ref<ItemAsset> resultAsset;

    static void Describe(engine::Description<PossibleResult>& d);
  };

  engine::Ref<game::ItemAsset> itemAsset;
  // Of one piece, in seconds.
  float heatingTime = 0;
  std::vector<PossibleResult> possibleResults;

  // The first that fits; null when none does.
  std::shared_ptr<ItemInstance> GetResult(int temperature) const;
  static void Describe(engine::Description<FurnaceRecipe>& d);
};

class Firebox {
 public:
  // 0 while it is cold.
  int Temperature() const { return temperature; }
  bool HasFuel() const { return currentFuelItem != nullptr; }
  // The one before.
  std::shared_ptr<IFuelItem> SetFuel(std::shared_ptr<IFuelItem> fuel);
  bool CanBeActivated() const { return !activated && HasFuel(); }
  void Activate();
  void Stop();
  void Simulate(float timePassed);

  engine::Event<int> TemperatureChangedEvent;
  // Of the burning piece: the seconds left, and those of a whole one.
  engine::Event<float, float> FuelDurationChangedEvent;

 private:
  void FireUp();

  std::shared_ptr<IFuelItem> currentFuelItem;
  int temperature = 0;
  float fuelMaxDuration = 0;
  float fuelCurrentDuration = 0;
  bool activated = false;
};

class Heater {
 public:
  Heater(const std::vector<FurnaceRecipe>& ownRecipes, const Firebox& below, ItemBag& results)
      : furnaceRecipes(&ownRecipes), firebox(&below), itemBag(&results) {}

  bool HasTargetItem() const { return currentHeatableItem != nullptr; }
  // None takes away what lies there. False, and nothing changed, for what can't be heated.
  bool TryPlaceHeatable(std::shared_ptr<ItemInstance> heatable,
                        std::shared_ptr<ItemInstance>& previous);
  // While the fire is out, it cools down again.
  void Simulate(float passedTime);

  // The seconds so far, and those of a whole piece.
  engine::Event<float, float> HeatingProgressChangedEvent;

 private:
  void CreateHeatedItem();

  const std::vector<FurnaceRecipe>* furnaceRecipes;
  const Firebox* firebox;
  ItemBag* itemBag;
  const FurnaceRecipe* currentRecipe = nullptr;
  std::shared_ptr<ItemInstance> currentHeatableItem;
  float heatingDuration = 0;
  float heatingCurrentProgress = 0;
};

class Furnace : public engine::Component {
 public:
  // False for what doesn't burn.
  bool TryPlaceFuel(const std::shared_ptr<ItemInstance>& fuel,
                    std::shared_ptr<ItemInstance>& previousFuel);
  bool TryPlaceHeatable(std::shared_ptr<ItemInstance> heatable,
                        std::shared_ptr<ItemInstance>& previousHeatable) {
    return heater.TryPlaceHeatable(std::move(heatable), previousHeatable);
  }
  bool CanBeActivated() const { return firebox.CanBeActivated() && heater.HasTargetItem(); }
  void TryActivate();
  void Stop() { firebox.Stop(); }

  game::Firebox& Firebox() { return firebox; }
  game::Heater& Heater() { return heater; }
  game::ItemBag& ItemBag() { return itemBag; }

  static void Describe(engine::Description<Furnace>& d);

 protected:
  void Update() override;

 private:
  std::vector<FurnaceRecipe> furnaceRecipes;
  game::Firebox firebox;
  game::ItemBag itemBag;
  game::Heater heater{furnaceRecipes, firebox, itemBag};
};

}  // namespace game
