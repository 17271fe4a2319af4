/*
 * Turns the definition of a piece of equipment into modifiers and into finished items. The
 * modifier functions first check whether the item is unique. If it is, they return fixed modifiers
 * and ignore the generator or the saved records that they were given. Otherwise only the normal
 * subrarity gets modifiers, which are either rolled with the generator or rebuilt from saved ids
 * and roll values. The functions that do this leave the definition unchanged, so many items can be
 * made from one definition.
 */
#include "game/items/equipment/EquipmentItemBase.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/characters/classes/CharacterClass.h"
#include "game/characters/stats/StatName.h"
#include "game/core/Localization.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/items/ItemFiles.h"
#include "game/items/ObjectType.h"
#include "game/items/equipment/BaseEquipmentStatModifier.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/equipment/EquipmentSet.h"
#include "game/items/equipment/RarityTable.h"

namespace game {

ENGINE_CLASS(EquipmentItemBase);
using EquipmentBaseType = ObjectTypeOf<EquipmentItemBase>;
ENGINE_CLASS(EquipmentBaseType);
using EquipmentItemType = ObjectTypeOf<EquipmentItem>;
ENGINE_CLASS(EquipmentItemType);
using IEquipableType = ObjectTypeOf<IEquipable>;  // also equipment from older versions of the game
ENGINE_CLASS(IEquipableType);

namespace {

using Modifiers = EquipmentItemBase::Modifiers;

// Makes modifiers with fixed values. Gives them a high roll, because texts show high rolls in a
// colour of their own.
Modifiers GetUniqueModifiers(const std::vector<FixedStatModifier>& fixed) {
  // The value lies between 65 and 90, the limits in EquipmentItemStats::Describe. That gives it
  // the colour for high rolls, but not the one for very high rolls. Below 65, the highlight would
  // be lost.
  constexpr int per = 70;
  Modifiers modifiers;
  for (const auto& each : fixed) {
    modifiers.emplace_back("", each.statName, each.value, each.value, each.modifierType, per);
  }
  return modifiers;
}

// Restores modifiers from their saved form. Leaves out those whose asset no longer exists.
Modifiers Rebuild(const std::vector<RandomModifierData>& datas) {
  Modifiers modifiers;
  for (const RandomModifierData& data : datas) {
    // Records without an asset are skipped, so positions in the result needn't match positions in
    // the saved list. If the second of three records has no asset, the third one ends up at index
    // 1.
    auto* asset = ItemFiles::Instance()->TryGetStatModifierAsset(data.id);
    if (asset) modifiers.push_back(asset->GetStatModifier(data.per));
  }
  return modifiers;
}

}  // namespace

const engine::ClassInfo& EquipmentItemData::Info() const {
  return engine::InfoOf<EquipmentItemData>();
}

void EquipmentItemData::Describe(engine::Description<EquipmentItemData>& d) {
  d.Base<DefaultData>()
      .Field("v", &EquipmentItemData::v)
      .Field("lvl", &EquipmentItemData::lvl)
      .Field("enchantment", &EquipmentItemData::enchantment)
      .Field("currentDurability", &EquipmentItemData::currentDurability)
      .Field("mainModifiersData", &EquipmentItemData::mainModifiersData)
      .Field("additionalModifiersData", &EquipmentItemData::additionalModifiersData)
      .Field("gemSlotsData", &EquipmentItemData::gemSlotsData)
      .Field("runeSocketsData", &EquipmentItemData::runeSocketsData)
      .Field("ecd", &EquipmentItemData::ecd)
      .Field("lvlsInc", &EquipmentItemData::lvlsInc)
      .Field("lvlInv", &EquipmentItemData::lvlInv)
      .Field("rs", &EquipmentItemData::rs);
}

// The two references marked as needed are dereferenced by the accessors and by CanUse without a
// null check. In contrast, randomModifiersAsset may stay empty, and is tested before use.
void EquipmentItemBase::Describe(engine::Description<EquipmentItemBase>& d) {
  d.Base<ExtendedItemAsset>()
      .Field("lvl", &EquipmentItemBase::lvl)
      .Needed("equipmentType", &EquipmentItemBase::equipmentType)
      .Needed("requiredClasses", &EquipmentItemBase::requiredClasses)
      .Field("version", &EquipmentItemBase::version)
      .Field("boundByDefault", &EquipmentItemBase::boundByDefault)
      .Field("baseStatModifiers", &EquipmentItemBase::baseStatModifiers)
      .Field("mainStatModifierBases", &EquipmentItemBase::mainStatModifierBases)
      .Field("randomModifiersAsset", &EquipmentItemBase::randomModifiersAsset)
      .Field("mainUniqueStatModifiers", &EquipmentItemBase::mainUniqueStatModifiers)
      .Field("additionalUniqueStatModifiers", &EquipmentItemBase::additionalUniqueStatModifiers)
      .Field("passiveSkillBases", &EquipmentItemBase::passiveSkillBases)
      .Field("set", &EquipmentItemBase::set);
}

bool EquipmentItemBase::CanUse(Class characterClass) const {
  return requiredClasses->Contains(characterClass);
}

// Later entries aren't always larger: the fifth falls back to 1. GetNextGemSocketPrice squares
// this factor, so an entry of 4 multiplies the level by 16 there.
int EquipmentItemBase::RarityStatsIncreasement() const {
  return OfRarity({1, 2, 3, 4, 1, 6, 7}, *Rarity());
}

int EquipmentItemBase::GetModifiersAmount() const {
  return OfRarity({0, 1, 2, 3, 4, 4, 5}, *Rarity());
}

// The bases are rolled in list order with one shared generator. Reordering the list can therefore
// change what a given seed yields. Empty references are skipped.
Modifiers EquipmentItemBase::GetMainModifiers(engine::SeededRandom* random) const {
  if (IsUnique()) return GetUniqueModifiers(mainUniqueStatModifiers);
  Modifiers modifiers;
  if (*Subrarity() != game::Subrarity::Normal) return modifiers;
  for (const auto& each : mainStatModifierBases) {
    if (each) modifiers.push_back(each->GetStatModifier(random));
  }
  return modifiers;
}

// For a unique item, the values come from the definition even when records exist. Changing the
// definition therefore also changes unique items that are already saved.
Modifiers EquipmentItemBase::GetMainModifiers(const std::vector<RandomModifierData>& datas) const {
  if (IsUnique()) return GetUniqueModifiers(mainUniqueStatModifiers);
  return *Subrarity() == game::Subrarity::Normal ? Rebuild(datas) : Modifiers();
}

Modifiers EquipmentItemBase::RollAdditionalModifiers(engine::SeededRandom* random) const {
  if (IsUnique()) return GetUniqueModifiers(additionalUniqueStatModifiers);
  Modifiers modifiers;
  if (*Subrarity() == game::Subrarity::Normal && randomModifiersAsset) {
    randomModifiersAsset->GetRandomModifiers(GetModifiersAmount(), modifiers, random);
  }
  return modifiers;
}

// Sorting happens after rolling, so it can't influence the rolls. From the same generator state,
// this function and RollAdditionalModifiers give the same modifiers in a possibly different order.
Modifiers EquipmentItemBase::GetAdditionalModifiers(engine::SeededRandom* random) const {
  Modifiers modifiers = RollAdditionalModifiers(random);
  SortByStatName(modifiers);
  return modifiers;
}

Modifiers EquipmentItemBase::GetAdditionalModifiers(
    const std::vector<RandomModifierData>& datas) const {
  Modifiers modifiers;
  if (IsUnique()) {
    modifiers = GetUniqueModifiers(additionalUniqueStatModifiers);
  } else if (*Subrarity() == game::Subrarity::Normal) {
    modifiers = Rebuild(datas);
  }
  SortByStatName(modifiers);
  return modifiers;
}

// Covers only the base stats, not the fixed main and additional modifiers. Each stat is wrapped in
// a temporary flat modifier that holds its maximum value, so that the text comes from the same
// class as for existing items.
std::string EquipmentItemBase::GetDescription() const {
  std::string text;
  if (!IsUnique()) return text;
  for (const auto& each : baseStatModifiers) {
    text += BaseEquipmentStatModifier(each->StatName(), each->MaxValue(), ModifierType::Flat)
                .ToString();
  }
  return text;
}

std::string EquipmentItemBase::GetLocalizedItemType() const {
  return Localize("Equipment") + " / " + equipmentType->Localize();
}

std::shared_ptr<EquipmentItem> EquipmentItemBase::GetItemInstanceT() const {
  auto item = std::make_shared<EquipmentItem>(*this, lvl);
  item->SetBound(boundByDefault);
  return item;
}

// The item starts with the level of the definition and is then handed the record. The record has
// to be applied second, or the starting values would replace what was saved.
std::shared_ptr<EquipmentItem> EquipmentItemBase::GetItemInstanceT(
    const EquipmentItemData& data) const {
  auto item = std::make_shared<EquipmentItem>(*this, lvl);
  item->SetDataT(data);
  item->SetBound(boundByDefault);
  return item;
}

}  // namespace game
