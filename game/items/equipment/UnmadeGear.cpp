#include "game/items/equipment/UnmadeGear.h"

#include <algorithm>

#include "game/core/Localization.h"
#include "game/foundation/Texts.h"

namespace game {

UnmadeGear::UnmadeGear(const EquipmentItem& example) : EquipmentItem(example) {
  EquipmentItemData sure = GetDataT();
  for (RandomModifierData& each : sure.mainModifiersData) each.per = 0;
  sure.additionalModifiersData.clear();
  SetDataT(sure);
}

bool UnmadeGear::HasRandomStats(const EquipmentItem& gear) {
  return !gear.GetDataT().additionalModifiersData.empty() ||
         !std::ranges::all_of(gear.Stats().mainStatModifiers, &RandomStatModifier::IsSure);
}

std::string UnmadeGear::GetDescription() const {
  return EquipmentItem::GetDescription() + halfLine + Localize("LuckAddsDescription");
}

}  // namespace game
