/*
 * Creates random legacy items of a given rarity, and defines savable placeholder items that turn
 * into such an item on request. For armour, a random base stat leads to the main modifiers, these
 * supply candidates for the special ones, and both go into the Armor constructor. The placeholders
 * hold little more than a rarity and, for most, a level; their GetItem calls the matching
 * ItemBuilder method and rolls anew each time. Skill books differ in that they also need a player,
 * whose skills decide which books are possible.
 */
#include "game/legacy_items/ItemBuilder.h"

#include <algorithm>
#include <map>

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/StatName.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/foundation/collections/Lists.h"
#include "game/skills/Skill.h"
#include "game/skills/manager/ActiveSkillsManager.h"

namespace game {
namespace {

using StatNames = std::vector<StatName>;
using Type = EquipmentTypeEnum;

// Worn pieces take their three main stats straight from this table. It needs an entry for each
// base stat that GetArmor can pick, since the lookup throws on an unknown key.
const std::map<StatName, StatNames> armorMainStatNames = {
    {StatName::Strength, {StatName::Defense, StatName::Damage, StatName::ArmorPenetration}},
    {StatName::Stamina, {StatName::Defense, StatName::Health, StatName::HealthRegen}},
    {StatName::Dexterity, {StatName::Defense, StatName::OLD_BlockRating, StatName::OLD_CritRating}},
    {StatName::Intelligence, {StatName::Defense, StatName::EnergyShield, StatName::Damage}}};
const StatNames armorDefensiveMainStatNames = {StatName::Health, StatName::EnergyShield,
                                               StatName::OLD_BlockRating, StatName::Defense,
                                               StatName::HealthRegen};
const StatNames armorOffensiveMainStatNames = {StatName::Damage, StatName::ArmorPenetration,
                                               StatName::OLD_CritRating};
// This list is the union of the defensive and offensive ones. A stat added to either of them has
// to be added here as well to become possible as a third stat.
const StatNames armorAllMainStatNames = {StatName::Damage,          StatName::Health,
                                         StatName::EnergyShield,    StatName::ArmorPenetration,
                                         StatName::OLD_BlockRating, StatName::OLD_CritRating,
                                         StatName::Defense,         StatName::HealthRegen};

// The value starts at the minimum and is only a placeholder: GetPossibleSecondaryModifiers rolls
// it after picking the modifier.
StatModifier Range(StatName stat, float min, float max) {
  return {stat, min, min, max, ModifierType::Flat};
}

// Adds candidates that suit the kind of item, on top of those derived from its main stats.
// Movement speed comes only from boots, for example. A kind without a case adds nothing, which
// leaves just the candidates from the main stats.
Armor::Modifiers GetAdditionalSpecialModifiers(EquipmentTypeEnum type) {
  switch (type) {
    case Type::Helmet:
      return {Range(StatName::RechargeSpeed, 5, 10), Range(StatName::DamageReflection, 5, 10),
              Range(StatName::Mana, 25, 50), Range(StatName::ManaRegen, 2.5f, 5)};
    case Type::Torso:
    case Type::Pants:
    case Type::Pauldrons:
      return {Range(StatName::DamageReflection, 5, 10)};
    case Type::Boots:
      return {Range(StatName::MovementSpeed, 10, 20)};
    case Type::Gauntlets:
    case Type::Staff:
    case Type::Sword:
    case Type::Bow:
      return {Range(StatName::AttackSpeed, 10, 20)};
    case Type::Orb:
    case Type::Shield:
    case Type::Quiver:
      return {Range(StatName::RechargeSpeed, 5, 10), Range(StatName::AttackSpeed, 10, 20),
              Range(StatName::Mana, 25, 50), Range(StatName::ManaRegen, 2.5f, 5)};
    default:
      return {};
  }
}

// Depends on the order of the enumerators in EquipmentTypeEnum: whatever is declared between Staff
// and Quiver counts as held. Reordering the enum changes which stats and which names items get.
bool IsHeld(EquipmentTypeEnum type) { return type >= Type::Staff && type <= Type::Quiver; }

template <class E>
E GetRandomValue() {
  // Picks from the registered names of the enum and returns the value paired with the name, so a
  // newly registered value can turn up without a change here.
  return GetRandomElement(engine::NamesOf<E>()).first;
}

}  // namespace

std::shared_ptr<Armor> ItemBuilder::GetArmor(int rarity, int level) {
  static constexpr EquipmentTypeEnum possibleArmorTypes[] = {
      Type::Helmet, Type::Torso, Type::Pants, Type::Gauntlets, Type::Pauldrons, Type::Boots,
      Type::Staff,  Type::Sword, Type::Orb,   Type::Shield,    Type::Bow,       Type::Quiver};
  return GetArmor(GetRandomElement(possibleArmorTypes), rarity, level);
}

std::shared_ptr<Armor> ItemBuilder::GetArmor(EquipmentTypeEnum type, int rarity, int level) {
  static constexpr StatName armorBaseStats[] = {StatName::Strength, StatName::Stamina,
                                                StatName::Dexterity, StatName::Intelligence};
  const StatName baseStat = GetRandomElement(armorBaseStats);
  // The main modifiers have to exist first, because the special ones are partly drawn from the
  // same stats.
  const Armor::Modifiers main = GetBaseMainModifiers(baseStat, type);
  Armor::Modifiers special = GetPossibleSecondaryModifiers(type, rarity, main);
  Sort(special);
  // The final 0 makes Armor::Complete choose the durability from the rarity. At rarity 3, that is
  // 3 * 20 + 80 = 140.
  return std::make_shared<Armor>(GetName(baseStat, type, level), rarity, type, level, main, special,
                                 false, 0);
}

// Worn pieces get the fixed stats of their base stat. Held ones ignore the base stat: their first
// stat depends on the kind, the second is drawn from the defensive list for shields and the
// offensive list otherwise, and the third from all stats. The draws don't exclude earlier picks,
// so a shield can have Defense more than once.
std::vector<StatName> ItemBuilder::GetArmorStatNames(StatName baseStat, EquipmentTypeEnum type) {
  if (!IsHeld(type)) return armorMainStatNames.at(baseStat);
  const StatName first = type == Type::Shield   ? StatName::Defense
                         : type == Type::Quiver ? StatName::OLD_CritRating
                                                : StatName::Damage;
  const StatNames& second =
      type == Type::Shield ? armorDefensiveMainStatNames : armorOffensiveMainStatNames;
  const StatName picked = GetRandomElement(second);
  return {first, picked, GetRandomElement(armorAllMainStatNames)};
}

// Each modifier is worth 1 to 2 points of gear score.
Armor::Modifiers ItemBuilder::GetBaseMainModifiers(StatName baseStat, EquipmentTypeEnum type) {
  Armor::Modifiers modifiers;
  for (StatName stat : GetArmorStatNames(baseStat, type)) {
    // Dividing by the score of one point evens out stats of different worth. If a point scores
    // 0.5, the range is 2 to 4, which is worth 1 to 2. The score must not be 0.
    const float max = 2 / GetScore(stat);
    modifiers.push_back(StatModifier::Rolled(stat, max * 0.5f, max, ModifierType::Flat));
  }
  return modifiers;
}

Armor::Modifiers ItemBuilder::GetPossibleSecondaryModifiers(EquipmentTypeEnum type, int rarity,
                                                            const Armor::Modifiers& main) {
  // Main stats return here as percentages of 5 to 10, next to the extras for the kind of item. The
  // list can't be empty as long as there is a main modifier to derive a candidate from.
  Armor::Modifiers candidates;
  for (const StatModifier& each : main) {
    candidates.push_back(StatModifier::Rolled(each.name, 5, 10, ModifierType::Percent));
  }
  candidates = Merge(std::move(candidates), GetAdditionalSpecialModifiers(type));
  Armor::Modifiers picked;
  // The loop starts at 1, so rarity 1 gives no special modifiers and rarity 4 gives three.
  // Candidates stay in the list after a pick, so the same stat can occur twice.
  for (int i = 1; i < rarity; ++i) {
    picked.push_back(GetRandomElement(candidates));
    // Rolling the picked copy gives repeated picks values of their own and leaves the candidate
    // unchanged.
    picked.back().RollValue();
  }
  return picked;
}

std::string ItemBuilder::GetName(StatName baseStat, EquipmentTypeEnum type, int level) {
  static const std::map<StatName, std::string> prefixes = {{StatName::Strength, "str"},
                                                           {StatName::Stamina, "sta"},
                                                           {StatName::Dexterity, "dex"},
                                                           {StatName::Intelligence, "int"}};
  std::string typeName(engine::NameOf(type));
  typeName = FirstCharToLowerCase(typeName);
  // Levels are grouped in tens, and the group is limited to 0 to 9, so level 100 and above share
  // the names of levels 90 to 99. With Strength, a helmet of level 57 is named "str_5_helmet",
  // while a sword is just "5_sword".
  const std::string ending = std::to_string(std::clamp(level / 10, 0, 9)) + "_" + typeName;
  if (IsHeld(type)) return ending;
  const std::string* prefix = TryGetValue(prefixes, baseStat);
  return (prefix ? *prefix : "") + "_" + ending;
}

std::shared_ptr<Gem> ItemBuilder::GetGem(GemType type, int rarity, int amount) {
  return std::make_shared<Gem>(type, rarity, amount);
}

std::shared_ptr<Gem> ItemBuilder::GetRandomGem(int rarity, int amount) {
  return GetGem(GetRandomValue<GemType>(), rarity, amount);
}

std::shared_ptr<Potion> ItemBuilder::GetPotion(int rarity, int amount) {
  static const std::pair<const char*, StatModifier> possible[] = {
      {"FruitOfFurry", {StatName::Damage, 10, ModifierType::Percent}},
      {"PainkillerMushroom", {StatName::Defense, 10, ModifierType::Percent}},
      {"MixtureOfRage", {StatName::AttackSpeed, 10, ModifierType::Flat}},
      {"FruitOfHaste", {StatName::MovementSpeed, 10, ModifierType::Flat}},
      {"FiretreeLeaf", {StatName::DamageReflection, 10, ModifierType::Flat}}};
  // The effect and this duration are the same for each rarity here; the rarity is only handed on
  // to Potion.
  constexpr int baseDuration = 300;
  const auto& [name, stat] = GetRandomElement(possible);
  return std::make_shared<Potion>(name, rarity, stat, baseDuration, amount);
}

std::shared_ptr<Artifact> ItemBuilder::GetRandomArt(int rarity) {
  return std::make_shared<Artifact>(GetRandomValue<ArtType>(), rarity);
}

std::shared_ptr<SkillBook> ItemBuilder::GetSkillBookFor(Player& player, int rarity) {
  const auto& skills = player.ActiveSkillsManager()->AllSkills();
  // The player must have at least one active skill to pick from. The book stores the name of that
  // skill, not the skill itself.
  return std::make_shared<SkillBook>(rarity, GetRandomElement(skills)->SkillName());
}

std::shared_ptr<SkillBook> ItemBuilder::GetSkillBookForCurrentChar(int rarity) {
  // There has to be a current player, because the pointer is dereferenced at once.
  return GetSkillBookFor(*Player::Current(), rarity);
}

void RandomItem::Describe(engine::Description<RandomItem>& d) { d.Base<SavableItem>(); }
void RandomItemWithLevel::Describe(engine::Description<RandomItemWithLevel>& d) {
  d.Base<RandomItem>();
}

std::string RandomItem::GetDescription() const {
  const FixedRarity& known = *Rarity();
  // The localization key is the item's name with "Description" appended, so each placeholder needs
  // a text under that key. The rarity name, in its own colour, fills the placeholder in that text.
  return Format(Localize(name + "Description"), ColorString(Localize(known.Name()), known.Color()));
}

namespace {

class RandomArmor : public SavableKind<RandomArmor, RandomItemWithLevel> {
 public:
  // Level 10 is the starting value for a new object; GetItem uses whatever lvl holds when it is
  // called. At level 10, the generated names contain the group number 1.
  RandomArmor() { lvl = 10; }
  std::shared_ptr<Item> GetItem() const override { return ItemBuilder::GetArmor(rarity, lvl); }
};
ENGINE_CLASS(RandomArmor);

class RandomArtifact : public SavableKind<RandomArtifact, RandomItemWithLevel> {
 public:
  // Only the rarity matters for the result. The inherited level isn't passed on, and the same goes
  // for potions and gems.
  std::shared_ptr<Item> GetItem() const override { return ItemBuilder::GetRandomArt(rarity); }
};
ENGINE_CLASS(RandomArtifact);

class RandomPotion : public SavableKind<RandomPotion, RandomItemWithLevel> {
 public:
  std::shared_ptr<Item> GetItem() const override { return ItemBuilder::GetPotion(rarity); }
};
ENGINE_CLASS(RandomPotion);

class RandomGem : public SavableKind<RandomGem, RandomItemWithLevel> {
 public:
  std::shared_ptr<Item> GetItem() const override { return ItemBuilder::GetRandomGem(rarity); }
};
ENGINE_CLASS(RandomGem);

class RandomSkillBook : public SavableKind<RandomSkillBook, RandomItem> {
 public:
  std::shared_ptr<Item> GetItem() const override {
    // The book depends on who is playing when the item is turned into a book, not on who received
    // the placeholder. It therefore must not be called before a player exists.
    return ItemBuilder::GetSkillBookForCurrentChar(rarity);
  }
};
ENGINE_CLASS(RandomSkillBook);

}  // namespace
}  // namespace game
