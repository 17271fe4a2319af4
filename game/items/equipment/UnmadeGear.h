#pragma once

#include "game/items/equipment/EquipmentItem.h"

namespace game {

// Gear before it is made: what chance will add to it can't be known.
class UnmadeGear : public EquipmentItem {
 public:
  explicit UnmadeGear(const EquipmentItem& example);
  static bool NeedsLuck(const EquipmentItem& gear);
  std::string GetDescription() const override;
};

}  // namespace game
