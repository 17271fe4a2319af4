// A furnace: fuel burns in its Firebox, and its Heater turns items into other ones, piece by piece.
// The temperature at the moment when a piece is ready decides what it becomes. No existing item can
// serve as fuel.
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
  // The seconds for which one piece burns.
  virtual float Duration() const = 0;
  virtual int Amount() const = 0;
  virtual void Use() = 0;
};

struct FurnaceRecipe {
  struct PossibleResult {
    // This result is possible from the lowest to the highest temperature, both included.
    int lowestTemperature = 0;
    int highestTemperature = std::numeric_limits<int>::max();
    engine::Ref<ItemAsset> resultAsset;

    static void Describe(engine::Description<PossibleResult>& d);
  };

  engine::Ref<game::ItemAsset> itemAsset;
  // The seconds for which one piece must be heated.
  float heatingTime = 0;
  std::vector<PossibleResult> possibleResults;

  // Returns the first result for this temperature, or null if there is none.
  std::shared_ptr<ItemInstance> GetResult(int temperature) const;
  static void Describe(engine::Description<FurnaceRecipe>& d);
};

class Firebox {
 public:
  // 0 while no fuel burns.
  int Temperature() const { return temperature; }
  bool HasFuel() const { return currentFuelItem != nullptr; }
  // Returns the previous fuel, or null.
  std::shared_ptr<IFuelItem> SetFuel(std::shared_ptr<IFuelItem> fuel);
  bool CanBeActivated() const { return !activated && HasFuel(); }
  void Activate();
  void Stop();
  void Simulate(float timePassed);

  engine::Event<int> TemperatureChangedEvent;
  // Passes the seconds left for the burning piece, and the seconds for which a whole piece burns.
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
  // Null removes the current item. Returns false and changes nothing if the item can't be heated.
  bool TryPlaceHeatable(std::shared_ptr<ItemInstance> heatable,
                        std::shared_ptr<ItemInstance>& previous);
  // Heats the item, or lets it cool down while no fuel burns.
  void Simulate(float passedTime);

  // Passes the seconds for which the current piece has been heated, and the seconds that it needs.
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
  // Returns false if the item isn't fuel.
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
