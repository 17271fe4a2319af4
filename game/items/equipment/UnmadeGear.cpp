/*
 * Builds the preview from a copy of the example: the constructor reads the copy's data, zeroes per
 * in each main modifier, empties the additional modifiers and writes the data back.
 */
#include "game/items/equipment/UnmadeGear.h"

#include "game/core/Localization.h"
#include "game/foundation/Texts.h"

namespace game {

UnmadeGear::UnmadeGear(const EquipmentItem& example) : EquipmentItem(example) {
  EquipmentItemData sure = GetDataT();
  for (RandomModifierData& each : sure.mainModifiersData) each.per = 0;
  sure.additionalModifiersData.clear();
  SetDataT(sure);
}

std::string UnmadeGear::GetDescription() const {
  return EquipmentItem::GetDescription() + halfLine + Localize("LuckAddsDescription");
}

}  // namespace game
