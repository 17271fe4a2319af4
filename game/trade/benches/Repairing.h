#pragma once

#include "engine/content/AuthoredEvent.h"
#include "game/items/screens/Workbench.h"

namespace game {

class IReapirable;

// The workbench that repairs items: those in its slots, or everything that the hero wears.
class Repairing : public Workbench {
 public:
  using Durables = std::vector<IReapirable*>;

  // In gold, rounded down after adding up the exact prices of all items.
  static int GetPrice(const Durables& items);
  // Returns false and warns the player if there isn't enough gold.
  static bool TryRepair(const Durables& items);

  // Offers to repair everything that the hero wears, in a window that names the price.
  void OpenRepairEquipmentWindow();

  static void Describe(engine::Description<Repairing>& d);

 protected:
  bool IsReady() const override { return true; }
  bool Takes(const Item& item, std::string& whyFalse) const override;
  void Show() override;
  Result TryWork() override;

 private:
  void RepairWorn(const std::vector<std::shared_ptr<Item>>& worn);

  engine::AuthoredEvent<> repairEvent;  // raised after each repair
};

}  // namespace game
