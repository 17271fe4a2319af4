#include "game/items/equipment/EquipmentItem.h"

#include <algorithm>

#include "game/characters/actors/Player.h"
#include "game/characters/classes/CharacterClass.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/items/equipment/EquipmentSet.h"

namespace game {
namespace {

constexpr int seeds = 1000;

std::string DescribeClasses(const CharacterClasses& required, Class own) {
  std::string text = Localize("RequiredClass") + ": ";
  for (const auto& each : required.Classes()) {
    if (&each != &required.Classes().front()) text += ", ";
    std::string name = Localize(each->Enum());
    text += each->Enum() == own ? name : "<color=#F0404A>" + name + "</color>";
  }
  return text;
}

std::vector<RandomModifierData> ToData(const std::vector<RandomStatModifier>& modifiers) {
  std::vector<RandomModifierData> datas;
  for (const auto& modifier : modifiers) datas.push_back(modifier.GetData());
  return datas;
}

}  // namespace

EquipmentItem::EquipmentItem(const EquipmentItemBase& itemBase, int ownLvl,
                             engine::SeededRandom* random)
    : EquipmentItem(itemBase, ownLvl,
                    random ? random->Next(seeds) : engine::SharedRandom().Range(0, seeds), {}, {}) {
  stats.mainStatModifiers = itemBase.GetMainModifiers(random);
  stats.additionalStatModifiers = itemBase.GetAdditionalModifiers(random);
  CalculateStats();
}

EquipmentItem::EquipmentItem(const EquipmentItemBase& itemBase, int ownLvl,
                             const std::vector<RandomModifierData>& mainModifiersData,
                             const std::vector<RandomModifierData>& additionalModifiersData)
    : EquipmentItem(itemBase, ownLvl, engine::SharedRandom().Range(0, seeds),
                    itemBase.GetMainModifiers(mainModifiersData),
                    itemBase.GetAdditionalModifiers(additionalModifiersData)) {
  CalculateStats();
}

EquipmentItem::EquipmentItem(const EquipmentItemBase& itemBase, int ownLvl, int seed,
                             EquipmentItemBase::Modifiers main,
                             EquipmentItemBase::Modifiers additional)
    : ItemInstanceOf(itemBase),
      stats(itemBase.EquipmentType(), itemBase.Version()),
      lvl(ownLvl),
      randomSeed(seed) {
  for (const auto& each : itemBase.BaseStatModifiers()) {
    stats.baseStatModifiers.emplace_back(each->StatName(), each->MinValue(), each->ModifierType());
  }
  stats.mainStatModifiers = std::move(main);
  stats.additionalStatModifiers = std::move(additional);
  if (!itemBase.PassiveSkillBases().empty()) {
    AddComponent(std::make_shared<PassiveSkillsContainer>(itemBase.PassiveSkillBases()));
  }
  if (itemBase.Set()) AddComponent(std::make_shared<SetPart>(*itemBase.Set()));
}

void EquipmentItem::CalculateStats() { stats.Recalculate(lvl, *Rarity(), enchantment); }

void EquipmentItem::OnGrown() {
  CalculateStats();
  CallChanged();
}

bool EquipmentItem::CanUse(const Player& player) const {
  return CanUse(player.Class()) && player.Lvl() >= lvl;
}

std::vector<StatModifier> EquipmentItem::GetStatModifiers() const {
  if (IsBroken()) return {};
  return stats.GetStatModifiers();
}

std::vector<std::shared_ptr<PassiveSkill>> EquipmentItem::GetPassiveSkills() const {
  auto* container = GetComponent<PassiveSkillsContainer>();
  if (!container) return {};
  return container->PassiveSkills();
}

std::string EquipmentItem::GetDescription() const {
  std::string text = stats.GetDescription();
  for (const auto* part : GetComponents<IDescriptable>()) text += part->GetDescription();
  std::string story;
  if (ItemAssetT().IsUnique() && TryLocalize(Name() + "Description", story)) {
    text += "\n<line-height=50%>\n<line-height=100%><i>" + story + "</i>";
  }
  return text;
}

ItemInspectionData EquipmentItem::GetInspectableData(const Player* viewer) const {
  ItemInspectionData data = ItemInstance::GetInspectableData(viewer);
  if (viewer && !CanUse(viewer->Class())) {
    data.AddDescription(
        {DescribeClasses(ItemAssetT().RequiredClasses(), viewer->Class()), 0, "Limitations"});
  }
  data.SetEnchantmentText(enchantment);
  data.AddLevelData(lvl);
  data.AddDurabilityData(*this);
  data.AddEquipmentData(GetItemGearScore(), GetTotalGearScore());
  if (lvlsIncreased > 0) {
    data.AddDescription(
        {Format("<color=#58923D>{0}: {1}</color>", Localize("LevelsIncreased"), lvlsIncreased), 2,
         "Other"});
  }
  return data;
}

EquipmentItemData EquipmentItem::GetDataT() const {
  EquipmentItemData data(*this);
  data.lvl = lvl;
  data.enchantment = enchantment;
  data.currentDurability = currentDurability;
  if (*Subrarity() == game::Subrarity::Normal) {
    data.mainModifiersData = ToData(stats.mainStatModifiers);
    data.additionalModifiersData = ToData(stats.additionalStatModifiers);
  }
  data.lvlsInc = lvlsIncreased;
  data.lvlInv = lvlInvested;
  data.rs = randomSeed;
  return data;
}

void EquipmentItem::SetDataT(const EquipmentItemData& data) {
  currentDurability = data.currentDurability;
  lvlsIncreased = data.lvlsInc;
  lvlInvested = data.lvlInv;
  randomSeed = data.rs;
  lvl = data.lvl;
  enchantment = data.enchantment;
  stats.mainStatModifiers = ItemAssetT().GetMainModifiers(data.mainModifiersData);
  stats.additionalStatModifiers = ItemAssetT().GetAdditionalModifiers(data.additionalModifiersData);
  CalculateStats();
  SetBound(data.Bound());
  SetLocked(data.locked);
}

}  // namespace game
