#pragma once

#include "engine/content/AuthoredEvent.h"
#include "game/items/screens/Workbench.h"

namespace game {

class IReapirable;

// Makes worn-out things whole again: those that are put in, or all that the hero wears.
class Repairing : public Workbench {
 public:
  using Durables = std::vector<IReapirable*>;

  // The parts of a coin of all things together are left out.
  static int GetPrice(const Durables& items);
  // False, and the player told, when there isn't enough gold.
  static bool TryRepair(const Durables& items);

  // Asks first, for the price.
  void OpenRepairEquipmentWindow();

  static void Describe(engine::Description<Repairing>& d);

 protected:
  bool IsReady() const override { return true; }
  bool Takes(const Item& item, std::string& whyFalse) const override;
  void Show() override;
  Result TryWork() override;

 private:
  void RepairWorn(const std::vector<std::shared_ptr<Item>>& worn);

  engine::AuthoredEvent<> repairEvent;  // after each time
};

}  // namespace game
