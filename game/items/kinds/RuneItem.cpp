/*
 * Supplies the description, price and melt yield of runes, and gives each rune its passive skill.
 * RuneItemBase computes the figures for one piece from its rarity, so a rune asset needs a rarity.
 * RuneItem scales the melt yield to its stack and creates its skill object on first use.
 */
#include "game/items/kinds/RuneItem.h"

#include <algorithm>
#include <cmath>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/characters/classes/EquipmentType.h"
#include "game/core/Localization.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemFiles.h"
#include "game/items/ObjectType.h"
#include "game/items/equipment/RarityTable.h"
#include "game/items/kinds/ResourceItem.h"

namespace game {

ENGINE_CLASS(RuneItemBase);
using RuneBaseType = ObjectTypeOf<RuneItemBase>;
ENGINE_CLASS(RuneBaseType);
using RuneItemType = ObjectTypeOf<RuneItem>;
ENGINE_CLASS(RuneItemType);

void RuneItemBase::Describe(engine::Description<RuneItemBase>& d) {
  d.Base<ExtendedItemAsset>()
      .Needed("requiredEquipmentTypes", &RuneItemBase::requiredEquipmentTypes)
      .Needed("passiveSkillBase", &RuneItemBase::passiveSkillBase);
}

std::string RuneItemBase::GetDescription() const {
  std::string types;
  for (const auto& each : requiredEquipmentTypes) {
    // The text is still empty only before the first type, so the comma goes between the types and
    // not in front of them.
    types += types.empty() ? "" : ", ";
    types += "<color=white>" + Localize(each->ToString()) + "</color>";
  }
  return Localize("required_level") + ": <color=white>100</color>\n" +
         Localize("can_be_inserted_in") + ": " + types + halfLine + Localize("Effect") +
         ": <color=#989cbf>" + passiveSkillBase->GetDescription() + "</color>" + halfLine +
         Localize("runeDescription");
}

// Each step of rarity costs four times as much as the one before. A rarity value of 3 gives 4^2 =
// 16, which makes 40000 in gold and 8000 in any other currency.
int RuneItemBase::GetPrice(CurrencyType currency) const {
  return ToInt(std::pow(4.0, Rarity()->Value() - 1) *
               (currency == CurrencyType::Gold ? 2500 : 500));
}

ItemAssetInfo RuneItemBase::GetMeltResource() const {
  const game::Rarity own = *Rarity();
  // Rarities below Common give no dust and never reach the table lookup.
  const int dust =
      own < game::Rarity::Common ? 0 : OfRarity({10, 40, 160, 512, 0, 2048, 8192}, own);
  return {ItemFiles::Instance()->GemDustAsset.Get(), dust};
}

std::shared_ptr<RuneItem> RuneItemBase::GetItemInstanceT() const {
  return std::make_shared<RuneItem>(*this);
}

// An empty list means that the rune fits nothing, whereas a gem with an empty list fits
// everything.
bool RuneItem::SupportsEquipmentType(const EquipmentType& type) const {
  const auto& required = ItemAssetT().RequiredEquipmentTypes();
  return Contains(required, &type);
}

// Creates the skill when it is first asked for and then keeps it, so that callers share one object
// and its state. A copied rune starts without one and gets its own here.
const std::shared_ptr<game::PassiveSkill>& RuneItem::PassiveSkill() {
  if (!passiveSkill) passiveSkill = ItemAssetT().PassiveSkillBase().GetInstance();
  return passiveSkill;
}

ItemAssetInfo RuneItem::GetMeltResource() const {
  const ItemAssetInfo one = ItemAssetT().GetMeltResource();
  // One piece that gives 40 dust yields 200 for a stack of 5. The product is formed as double to
  // keep it from overflowing int.
  return {one.itemBase, ToInt(static_cast<double>(one.Amount()) * Amount())};
}

}  // namespace game
