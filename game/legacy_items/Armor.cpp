/*
 * Keeps gear as base values plus level, enchantment and rarity, and derives its stats, prices and
 * texts from them. CalculateMainModifiers fills dynamicMainModifiers, the scaled list that the
 * stats, descriptions and reforging view read, so it has to run again whenever one of its inputs
 * changes. The gem container is built by Complete for new armour, by OnAfterDeserialize for loaded
 * armour and by the copy constructor for copies. The stat and tooltip methods dereference it
 * without a check, so one of these has to come first.
 */
#include "game/legacy_items/Armor.h"

#include <algorithm>
#include <cmath>

#include "engine/content/Describe.h"
#include "game/characters/stats/Formulas.h"
#include "game/characters/stats/StatName.h"
#include "game/core/Localization.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemFiles.h"
#include "game/items/equipment/FixedStatName.h"
#include "game/items/kinds/GemItem.h"
#include "game/items/kinds/ResourceItem.h"

namespace game {

ENGINE_CLASS(Armor);

namespace {

float LevelValue(int lvl) { return static_cast<float>(lvl) * 0.1f + 1; }
double EnchantmentValue(int enchantment) { return std::pow(1.1, enchantment); }

std::string DescribeModifiers(const std::string& header, const Armor::Modifiers& modifiers) {
  if (modifiers.empty()) return "";
  std::string text = "<size=75%><color=#626778>" + Localize(header) +
                     "\n</color><line-height=50%><size=100%><line-height=100%>";
  for (const StatModifier& each : modifiers) text += ToString(each, true, true) + "\n";
  return text;
}

}  // namespace

Armor::Armor(const std::string& ownName, int ownRarity, EquipmentTypeEnum type, int ownLvl,
             Modifiers main, Modifiers special, bool isUnique, int durability)
    : ArmorType(type),
      lvl(ownLvl),
      baseMainModifiers(std::move(main)),
      specialModifiers(std::move(special)),
      maxDurability(durability) {
  // These members are inherited, so the initializer list can't set them. They must be set before
  // Complete, which needs the rarity for both the durability and the main stats.
  name = ownName;
  rarity = ownRarity;
  Unique = isUnique;
  Complete();
}

// Also copies the sockets and the gems in them.
Armor::Armor(const Armor& other)
    : SavableKind(other),
      IEquipable(other),
      IMeltable(other),
      IReforgeable(other),
      ILevelable(other),
      IEnchantable(other),
      IReapirable(other),
      IDurable(other),
      IHasGemContainer(other),
      ArmorType(other.ArmorType),
      lvl(other.lvl),
      enchantment(other.enchantment),
      baseMainModifiers(other.baseMainModifiers),
      specialModifiers(other.specialModifiers),
      maxDurability(other.maxDurability),
      currentDurability(other.currentDurability),
      gemSlotsData(other.GetGemSlots()) {
  // The container isn't copied, since its price function and event handler are bound to the armour
  // that made it. The copy builds its own from the slot data instead. Armour without a container
  // gives a copy that has neither a container nor scaled modifiers.
  if (!other.gemContainer) return;
  MakeGemContainer();
  CalculateMainModifiers();
}

// dynamicMainModifiers is left out because it is rebuilt from the other fields. The last three
// entries let records of older layouts be read, after which UpdateObsolete converts their
// contents.
void Armor::Describe(engine::Description<Armor>& d) {
  d.Base<SavableItem>()
      .Field("ArmorType", &Armor::ArmorType)
      .Field("lvl", &Armor::lvl)
      .Field("enchantment", &Armor::enchantment)
      .Field("baseMainModifiers", &Armor::baseMainModifiers)
      .Field("specialModifiers", &Armor::specialModifiers)
      .Field("maxDurability", &Armor::maxDurability)
      .Field("currentDurability", &Armor::currentDurability)
      .Property("gemSlotsData", &Armor::GetGemSlots, &Armor::SetGemSlots)
      .Field("Stats", &Armor::Stats)
      .Field("mainModifiers", &Armor::mainModifiers)
      .Field("gemSlots", &Armor::gemSlots);
}

void Armor::Complete() {
  // With a durability of 0, rarity 2 gives 2 * 20 + 80 = 120. The next step discards any wear, so
  // this method suits new armour and not loaded armour.
  if (maxDurability == 0) maxDurability = rarity * 20 + 80;
  currentDurability = maxDurability;
  // The content files (JSON) give no range for values that aren't random. In this case, the range
  // consists of the value itself.
  for (Modifiers* list : {&baseMainModifiers, &specialModifiers}) {
    for (StatModifier& each : *list) {
      if (each.MinValue == 0 && each.MaxValue == 0) each.MinValue = each.MaxValue = each.Value;
    }
  }
  MakeGemContainer();
  CalculateMainModifiers();
}

void Armor::OnAfterDeserialize() {
  SavableKind::OnAfterDeserialize();
  // These steps follow the base call so that they pick up any change it makes to the saved fields.
  MakeGemContainer();
  CalculateMainModifiers();
}

void Armor::MakeGemContainer() {
  // An earlier container is destroyed here. The price function captures this armour's address, so
  // the container must stay with this object.
  gemContainer.emplace(EquipmentType(), [this](int count) { return GetNextSocketPrice(count); });
  if (!gemSlotsData.empty()) gemContainer->SetData(gemSlotsData);
  // The handler is added after SetData, so filling in the saved gems doesn't reach CallChanged
  // through it.
  gemContainer->ChangedEvent.Add(static_cast<Item*>(this), &Item::CallChanged);
}

std::vector<GemSlotData> Armor::GetGemSlots() const {
  return gemContainer ? gemContainer->GetData() : gemSlotsData;
}

// Each of the three sockets costs five times the one before. At level 10 and rarity 3, the prices
// are 10 * 3 * 3 = 90, then 450, then 2250.
int Armor::GetNextSocketPrice(int nextSocketCount) const {
  const double first = static_cast<double>(lvl) * rarity * rarity;
  switch (nextSocketCount) {
    case 1:
      return ToInt(first);
    case 2:
      return ToInt(first * 5);
    case 3:
      return ToInt(first * 25);
    default:
      return 1;
  }
}

// Rebuilds the scaled list from the untouched base values, so repeated calls don't compound. With
// a formula result of 1, a base value of 2 at level 10 and rarity 3 becomes 2 * 2 * 1 * 3 = 12.
void Armor::CalculateMainModifiers() {
  const float growth = ItemFiles::Instance()->EnchantmentStatFormula->Evaluate(enchantment);
  dynamicMainModifiers.clear();
  for (const StatModifier& each : baseMainModifiers) {
    dynamicMainModifiers.push_back(each * (LevelValue(lvl) * growth * static_cast<float>(rarity)));
  }
}

void Armor::OnGrown() {
  // The stats are renewed before listeners are told, so that they read the new values.
  CalculateMainModifiers();
  CallChanged();
}

const game::EquipmentType& Armor::EquipmentType() const {
  return ItemFiles::Instance()->GetEquipmentTypeAsset(ArmorType);
}

Armor::Modifiers Armor::GetStatModifiers() const {
  // Broken armour also loses the bonuses of its gems, and its gear score is computed from an empty
  // list.
  if (IsBroken()) return {};
  Modifiers all = Merge(dynamicMainModifiers, specialModifiers);
  for (const FixedStatModifier& each : gemContainer->GetStatModifiers()) all.push_back(each);
  return all;
}

float Armor::GetTotalGearScore() const { return static_cast<float>(GetScore(GetStatModifiers())); }

std::string Armor::GetLocalizedItemType() const { return Localize("Equipment"); }

std::string Armor::GetDescription() const {
  constexpr const char* half = "<line-height=50%>\n<line-height=100%>";
  std::string text;
  if (!dynamicMainModifiers.empty()) {
    text += DescribeModifiers("Main(Stats)", dynamicMainModifiers) + half;
  }
  if (!specialModifiers.empty()) {
    text += DescribeModifiers("Special(Stats)", specialModifiers) + half;
  }
  return text + "<line-height=75%><color=red>!</color><color=#FFCC00> " +
         Localize("LegacyItemWarning") + " </color><line-height=100%>";
}

ItemInspectionData Armor::GetInspectableData(const Player* viewer) const {
  ItemInspectionData data = SavableKind::GetInspectableData(viewer);
  data.SetEnchantmentText(enchantment);
  data.AddLevelData(lvl);
  data.AddDurabilityData(*this);
  // Both scores come from the same calculation for this class, so the tooltip shows one plain
  // number.
  data.AddEquipmentData(GetItemGearScore(), GetTotalGearScore());
  const std::string sockets = gemContainer->GetDescription();
  if (!sockets.empty()) data.AddDescription({sockets});
  return data;
}

int Armor::GetPrice(CurrencyType currency) const {
  // The price uses a fixed factor of 1.1 for each enchantment step, whereas the stats follow
  // EnchantmentStatFormula. Changing that formula leaves the prices as they are.
  double price = FourfoldByRarity(rarity, Unique ? 10 : 1) * EnchantmentValue(enchantment);
  if (currency == CurrencyType::Crystals) price *= 2;
  // Only prices in gold depend on the level: at level 10, the factor is 2 * 10 = 20.
  if (currency == CurrencyType::Gold) price *= LevelValue(lvl) * 10;
  return ToInt(price);
}

ItemAssetInfo Armor::GetMeltResource() const { return MeltOldEquipment(rarity); }

bool Armor::IsBoundOrContainsBoundElements() const {
  return Bound() || gemContainer->ContainsBoundItems();
}

void Armor::SetLvl(int newLvl) {
  lvl = newLvl;
  OnGrown();
}

ItemAssetInfo Armor::GetLevelIncreasementPrice(int) const {
  return {ItemFiles::Instance()->MagicSubstanceAsset.Get(), 1};
}

std::vector<VisualStatModifier> Armor::GetReforgeableModifiers() const {
  std::vector<VisualStatModifier> shown;
  for (const StatModifier& each : dynamicMainModifiers) {
    shown.push_back(GetVisualStatModifier(each));
  }
  return shown;
}

float Armor::EnchantChance() const {
  // Enchantment 3 gives 70 percent. From 10 upwards, the chance stays at 1 percent instead of
  // reaching zero.
  return std::clamp(100 - 10 * static_cast<float>(enchantment), 1.0f, 100.0f);
}

float Armor::DisenchantPrice() const {
  return static_cast<float>(rarity) * static_cast<float>(lvl) * 50;
}

int Armor::GetEnchantPrice(int step) const {
  // Steps outside 1 to 20 are priced like the nearest valid one. Step 1 costs 1 * 5 * 5 = 25 and
  // step 2 costs 1.3 * 10 * 5 = 65.
  step = std::clamp(step, 1, MaxEnchantment());
  return ToInt(std::pow(1.3f, static_cast<float>(step - 1)) * static_cast<float>(step * 5) * 5);
}

void Armor::SetEnchant(int newEnchantment) {
  enchantment = newEnchantment;
  OnGrown();
}

int Armor::AlmostBrokenDurability() const { return ToInt(maxDurability * 0.2); }

void Armor::DealDamage(int amount) {
  // Further hits on broken armour must not lower the maximum durability again.
  if (IsBroken()) return;
  // The sign of the amount doesn't matter, and the subtraction in double can't overflow. The inner
  // max keeps the upper bound from falling below 0, which std::clamp requires.
  currentDurability = std::clamp(ToInt(currentDurability - std::abs(static_cast<double>(amount))),
                                 0, std::max(maxDurability, 0));
  ForgetSavedText();
  // CallChanged is reserved for the hit that breaks the armour; other hits stop here.
  if (currentDurability > 0) return;
  constexpr int least = 10;
  maxDurability = std::max(maxDurability - engine::SharedRandom().Range(1, 6), least);
  CallChanged();
}

void Armor::RepairPartially(int amount) {
  currentDurability = ToInt(currentDurability + std::abs(static_cast<double>(amount)));
  CallChanged();
}

void Armor::Repair() {
  currentDurability = maxDurability;
  CallChanged();
}

float Armor::GetRepairPrice() const {
  static constexpr std::array<int, 7> byRarity{1, 4, 16, 64, 128, 256, 512};
  const int* value = TryGetOfRarity(byRarity, rarity);
  // The price follows the missing share of durability: 30 of 120 gives 0.75, and full durability
  // makes the repair free. With a table value of 16, level 10 and no enchantment, the result is 16
  // * 2 * 1 * 0.75 * 5 = 120.
  const double damaged = 1 - static_cast<double>(currentDurability) / maxDurability;
  return static_cast<float>((value ? *value : 1) * LevelValue(lvl) * EnchantmentValue(enchantment) *
                            damaged * 5);
}

}  // namespace game
