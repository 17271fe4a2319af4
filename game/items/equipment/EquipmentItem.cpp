/*
 * Builds a piece of equipment, works out its stats, describes it to the player and converts it to
 * and from saved data. The public constructors for new items delegate to the private one, which
 * fills in the modifiers and attaches the parts that hold gems, a card and sometimes runes. When
 * such a part changes, it triggers a new calculation of the stats and then the item's own change
 * event. The copy constructor goes through the same saved data as loading does. Parts must be
 * attached before saved data is applied, and stats calculated after both.
 */
#include "game/items/equipment/EquipmentItem.h"

#include <algorithm>

#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/classes/CharacterClass.h"
#include "game/characters/stats/StatName.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/IDescriptable.h"
#include "game/items/equipment/IGiveStats.h"
#include "game/items/equipment/UnmadeGear.h"
#include "game/items/kinds/GemItem.h"

namespace game {
namespace {

// Exclusive upper bound, so seeds run from 0 to 999.
constexpr int seeds = 1000;

// Lists the required classes separated by commas, with every class other than `own` in red.
std::string DescribeClasses(const CharacterClasses& required, Class own) {
  std::string text = Localize("RequiredClass") + ": ";
  for (const auto& each : required.Classes()) {
    // Compares addresses to recognise the first element, so `each` has to stay a reference; a copy
    // would never match.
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

// The delegated constructor runs first, so the generator yields the seed before any modifier.
// Changing the order of these draws would change which item a given generator seed produces.
// Without a generator, the seed comes from the shared one.
EquipmentItem::EquipmentItem(const EquipmentItemBase& itemBase, int ownLvl,
                             engine::SeededRandom* random)
    : EquipmentItem(itemBase, ownLvl,
                    random ? random->Next(seeds) : engine::SharedRandom().Range(0, seeds), {}, {}) {
  stats.mainStatModifiers = itemBase.GetMainModifiers(random);
  stats.additionalStatModifiers = itemBase.GetAdditionalModifiers(random);
  // The private constructor leaves the stats uncalculated, and the modifiers have only just been
  // set.
  CalculateStats();
}

// Only the modifiers are passed on. The new item still draws its own seed from the shared
// generator.
EquipmentItem::EquipmentItem(const EquipmentItemBase& itemBase, int ownLvl,
                             const std::vector<RandomModifierData>& mainModifiersData,
                             const std::vector<RandomModifierData>& additionalModifiersData)
    : EquipmentItem(itemBase, ownLvl, engine::SharedRandom().Range(0, seeds),
                    itemBase.GetMainModifiers(mainModifiersData),
                    itemBase.GetAdditionalModifiers(additionalModifiersData)) {
  CalculateStats();
}

// Leaves the stats uncalculated, so each constructor that delegates here must call CalculateStats
// itself.
EquipmentItem::EquipmentItem(const EquipmentItemBase& itemBase, int ownLvl, int seed,
                             EquipmentItemBase::Modifiers main,
                             EquipmentItemBase::Modifiers additional)
    : ItemInstanceOf(itemBase),
      stats(itemBase.EquipmentType(), itemBase.Version()),
      lvl(ownLvl),
      randomSeed(seed) {
  for (const auto& each : itemBase.BaseStatModifiers()) {
    // Base modifiers don't vary between items: they take the minimum value, without a random draw.
    stats.baseStatModifiers.emplace_back(each->StatName(), each->MinValue(), each->ModifierType());
  }
  stats.mainStatModifiers = std::move(main);
  stats.additionalStatModifiers = std::move(additional);
  AddParts();
}

EquipmentItem::EquipmentItem(const EquipmentItem& other)
    : ItemInstanceOf(other), stats(other.stats), lvl(other.lvl), randomSeed(other.randomSeed) {
  // The callbacks and event handlers of parts are tied to the item that created them. The copy
  // therefore builds parts of its own and fills them from the other item's data.
  DropComponents();
  AddParts();
  SetDataT(other.GetDataT());
}

// The parts keep `this` in their callbacks, so they must not be shared with another item.
void EquipmentItem::AddParts() {
  const EquipmentItemBase& itemBase = ItemAssetT();
  auto gems = std::make_shared<game::GemContainer>(
      EquipmentType(), [this](int count) { return GetNextGemSocketPrice(count); });
  AddComponent(gems).ChangedEvent.Add(this, &EquipmentItem::OnGrown);
  AddComponent(std::make_shared<game::CardContainer>())
      .ChangedEvent.Add(this, &EquipmentItem::OnGrown);
  // For other types no rune container exists, so RuneContainer() returns null and callers have to
  // check it.
  if (EquipmentType().Runable()) {
    constexpr int neededLvl = 100;
    auto runes = std::make_shared<game::RuneContainer>(
        EquipmentType(), [this](int) { return GetNextRuneSocketPrice(); },
        [this] { return lvl >= neededLvl; });
    AddComponent(runes).ChangedEvent.Add(this, &EquipmentItem::OnGrown);
  }
  if (!itemBase.PassiveSkillBases().empty()) {
    AddComponent(std::make_shared<PassiveSkillsContainer>(itemBase.PassiveSkillBases()));
  }
  if (itemBase.Set() && itemBase.Set()->isWhole) {
    AddComponent(std::make_shared<SetPart>(*itemBase.Set()));
  }
}

// Rebuilds the list of inserted things from scratch: the card first, if there is one, then one
// entry per gem socket. An empty socket also gets an entry, with a null item and no modifiers. A
// card and three sockets with one gem thus give four entries.
void EquipmentItem::CalculateStats() {
  stats.inserted.clear();
  if (const auto& card = CardContainer().Card()) {
    stats.inserted.push_back({card, card->ItemAssetT().Modifiers()});
  }
  for (const ItemSocket& socket : GemContainer().Sockets()) {
    auto* gem = dynamic_cast<GemItem*>(socket.InsertedItem().get());
    stats.inserted.push_back(
        {socket.InsertedItem(), gem ? gem->Modifiers() : std::vector<FixedStatModifier>{}});
  }
  stats.Recalculate(lvl, *Rarity(), enchantment);
}

bool EquipmentItem::IsBoundOrContainsBoundElements() const {
  return Bound() || GemContainer().ContainsBoundItems() || CardContainer().ContainsBoundItems() ||
         (RuneContainer() && RuneContainer()->ContainsBoundItems());
}

// The card's score depends on the level of this item. Runes add nothing here.
float EquipmentItem::GetTotalGearScore() const {
  const auto& card = CardContainer().Card();
  return GetItemGearScore() + GemContainer().GetGearScore() +
         (card ? static_cast<float>(card->ItemAssetT().GetScore(lvl)) : 0);
}

ItemTranslationData EquipmentItem::GetTranslationData() const {
  ItemTranslationData data = ItemInstance::GetTranslationData();
  // Without a current player, nothing counts as limited.
  data.Limited = Player::Current() && !CanUse(*Player::Current());
  return data;
}

bool EquipmentItem::IsInOffHand() const {
  auto* worn = Player::Current() ? Player::Current()->Object().Get<Equipment>() : nullptr;
  // Compares addresses, so a copy of the worn item doesn't count as being in the off hand.
  return worn && worn->GetItemInSlot(EquipmentSlotTypeEnum::OffHand) == this;
}

void EquipmentItem::OnGrown() {
  // Must come before the event, so that listeners see the new stats.
  CalculateStats();
  CallChanged();
}

bool EquipmentItem::CanUse(const Character& character) const {
  return CanUse(character.Class()) && character.Lvl() >= lvl;
}

std::vector<StatModifier> EquipmentItem::GetStatModifiers() const {
  if (IsBroken()) return {};
  auto modifiers = stats.GetStatModifiers();
  for (const auto* part : GetComponents<IGiveStats>()) {
    auto more = part->GetStatModifiers();
    modifiers.insert(modifiers.end(), more.begin(), more.end());
  }
  return modifiers;
}

std::vector<std::shared_ptr<PassiveSkill>> EquipmentItem::GetPassiveSkills() const {
  EquipmentSet::Passives passives;
  if (auto* own = GetComponent<PassiveSkillsContainer>()) passives = own->PassiveSkills();
  // In the off hand only the runes lose their skills; the item's own passive skills still count.
  if (RuneContainer() && !IsInOffHand()) {
    auto ofRunes = RuneContainer()->GetPassiveSkills();
    passives.insert(passives.end(), ofRunes.begin(), ofRunes.end());
  }
  return passives;
}

std::string EquipmentItem::GetDescription() const {
  std::string text = stats.GetDescription();
  for (const auto* part : GetComponents<IDescriptable>()) {
    text += part->GetDescription();
    // `part` is never null here, so this comparison also protects the following calls when the
    // item has no rune container.
    if (part == RuneContainer() && !RuneContainer()->GetPassiveSkills().empty() && IsInOffHand()) {
      text += "<color=red>! " + Localize("DualRuneWarning") + "</color>";
    }
  }
  std::string story;
  if (ItemAssetT().IsUnique() && TryLocalize(Name() + "Description", story)) {
    text += halfLine + "<i>" + story + "</i>";
  }
  return text;
}

ItemInspectionData EquipmentItem::GetInspectableData(const Player* viewer) const {
  ItemInspectionData data = ItemInstance::GetInspectableData(viewer);
  // Checks the class only. A level that is too low adds no line here.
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

std::shared_ptr<ItemInstance> EquipmentItem::GetPreview() const {
  // GetDataT fills in additional modifiers only for the normal subrarity. Items of other
  // subrarities are therefore judged by their main modifiers alone.
  const bool isSure = GetDataT().additionalModifiersData.empty() &&
                      std::ranges::all_of(stats.mainStatModifiers, &RandomStatModifier::IsSure);
  return isSure ? nullptr : std::make_shared<UnmadeGear>(*this);
}

EquipmentItemData EquipmentItem::GetDataT() const {
  EquipmentItemData data(*this);
  data.lvl = lvl;
  data.enchantment = enchantment;
  data.currentDurability = currentDurability;
  // For other subrarities both lists stay empty, and SetDataT then passes empty lists to the item
  // base.
  if (*Subrarity() == game::Subrarity::Normal) {
    data.mainModifiersData = ToData(stats.mainStatModifiers);
    data.additionalModifiersData = ToData(stats.additionalStatModifiers);
  }
  data.gemSlotsData = GemContainer().GetData();
  if (RuneContainer()) data.runeSocketsData = RuneContainer()->GetData();
  data.ecd = CardContainer().GetData();
  data.lvlsInc = lvlsIncreased;
  data.lvlInv = lvlInvested;
  data.rs = randomSeed;
  return data;
}

// Keeps all numbers within their limits, because a damaged save file may contain anything.
void EquipmentItem::SetDataT(const EquipmentItemData& data) {
  currentDurability = std::clamp(data.currentDurability, 0, MaxDurability());
  // The level must be limited first, because the next line uses it. Being at least 1, it keeps
  // that upper limit from falling below 0, which std::clamp doesn't allow. A saved level of 250
  // with 300 increased levels becomes 200 and 199.
  lvl = std::clamp(data.lvl, 1, highestLvl);
  lvlsIncreased = std::clamp(data.lvlsInc, 0, lvl - 1);
  lvlInvested = std::max(data.lvlInv, 0);
  randomSeed = data.rs;
  enchantment = std::clamp(data.enchantment, 0, MaxEnchantment());
  stats.mainStatModifiers = ItemAssetT().GetMainModifiers(data.mainModifiersData);
  stats.additionalStatModifiers = ItemAssetT().GetAdditionalModifiers(data.additionalModifiersData);
  GemContainer().SetData(data.gemSlotsData);
  if (RuneContainer()) RuneContainer()->SetData(data.runeSocketsData);
  CardContainer().SetData(data.ecd);
  // Reads the level, enchantment, modifiers, gems and card, so all of them have to be restored by
  // now.
  CalculateStats();
  SetBound(data.Bound());
  SetLocked(data.locked);
}

}  // namespace game
