#pragma once

#include "game/items/equipment/EquipmentItem.h"

namespace game {

// A preview of gear that doesn't exist yet, such as the result of a recipe or a possible reward. It
// shows only the stats that are certain: the others are rolled when the gear is made.
class UnmadeGear : public EquipmentItem {
 public:
  explicit UnmadeGear(const EquipmentItem& example);
  std::string GetDescription() const override;
};

}  // namespace game
