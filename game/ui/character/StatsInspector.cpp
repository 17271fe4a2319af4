/*
 * Builds the list of the hero's stats in titled groups and explains single stats in a window. Each
 * line it adds holds functions for its value and, where needed, its hint and hiding, not finished
 * texts. Awake creates groups and lines once; OnEnable then updates the groups, which update their
 * lines, so the numbers are read anew. A click on a hint goes through Explain to
 * ShowStatDescription. All of this reads Player::Current() without a check, so a player must exist
 * before the list is built.
 */
#include "game/ui/character/StatsInspector.h"

#include <algorithm>

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/StatName.h"
#include "game/core/Localization.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"

namespace game {

ENGINE_CLASS(StatTranslation);
ENGINE_CLASS(StatGroup);
ENGINE_CLASS(StatsInspector);

namespace {

using Value = std::function<std::string()>;

// Asks for the current player on every call, so the functions built below never hold on to a
// player that has since been replaced.
const Stats& Own() { return Player::Current()->Stats(); }
int Lvl() { return Player::Current()->Lvl(); }

Value Whole(StatName name) {
  return [name] { return ShowAsInt(Own().GetStatValue(name)); };
}
// The factor is applied before formatting: with 100, a stat value of 0.8 reaches ShowAsPer as 80,
// and with the default of 1 it stays 0.8.
Value Percent(StatName name, float factor = 1) {
  return [=] { return ShowAsPer(Own().GetStatValue(name) * factor); };
}
Value PerSecond(StatName name) {
  return [name] {
    return ShowAsInt(Own().GetStatValue(name)) + "/" + Localize("sec", LetterCase::Lower);
  };
}
// Returns a function that shows a combat value in percent, such as the chance of a critical hit,
// against enemies of the hero's level.
Value Against(float (*percent)(int lvl)) {
  return [percent] { return ShowAsPer(percent(Lvl())); };
}

// These wrappers give the combat formulas one plain signature, because Against and Rating::Part
// store simple function pointers, which can't carry a Stats object.
float DamageReduction(int lvl) { return Own().GetResistPer(lvl, DamageType::Physic, 1); }
float DefenseIgnored(int lvl) { return Own().GetDefenseIgnoredPer(lvl); }
float BlockChance(int lvl) { return Own().GetBlockChance(lvl); }
float BlockStrength(int lvl) { return Own().GetBlockStrength(lvl); }
float CritChance(int lvl) { return Own().GetCritChance(lvl); }
float CritDamage(int lvl) { return Own().GetCritDamage(lvl); }

// A stat that is explained with a table. The table shows what the stat means in percent against
// enemies of different levels.
struct Rating {
  struct Part {
    // Shown only if the rating has more than one part, so a single part may leave it empty.
    const char* nameKey;
    float (*percent)(int lvl);
  };
  const char* tableKey;
  std::vector<Part> parts;
};

// Fills the description's placeholders first: {0} is the hero's level, {1} the first part's
// percentage against enemies of that level, {2} the second's. Then it appends one table row for
// each distance that leads to a positive level. A hero of level 8 gets rows for the levels 3, 13,
// 18, 28 and 58.
std::string Describe(const Rating& rating, const std::string& descriptionKey) {
  constexpr int distances[] = {-50, -20, -10, -5, 5, 10, 20, 50};
  std::string text = Localize(descriptionKey);
  text = Replace(text, "{0}", std::to_string(Lvl()));
  for (std::size_t i = 0; i < rating.parts.size(); ++i) {
    text =
        Replace(text, "{" + std::to_string(i + 1) + "}", ShowAsPer(rating.parts[i].percent(Lvl())));
  }
  text += "\n\n" + Localize(rating.tableKey) + " " +
          Localize("AgainstEnemiesOfOtherLvls", LetterCase::Lower) + ":\n";
  for (int distance : distances) {
    const int lvl = Lvl() + distance;
    if (lvl <= 0) continue;
    text += Localize("Lvl") + " " + std::to_string(lvl) + ":";
    for (const Rating::Part& part : rating.parts) {
      // The first part follows a space, the later ones a comma. Comparing addresses works only
      // because the loop takes the parts by reference, not as copies.
      text += &part == &rating.parts.front() ? " " : ", ";
      if (rating.parts.size() > 1) text += Localize(part.nameKey) + " ";
      text += "<color=white>" + ShowAsPer(part.percent(lvl)) + "</color>";
    }
    text += "\n";
  }
  return text;
}

}  // namespace

void StatTranslation::Describe(engine::Description<StatTranslation>& d) {
  d.Needed("NameText", &StatTranslation::NameText)
      .Needed("ValueText", &StatTranslation::ValueText)
      .Field("hintButton", &StatTranslation::hintButton)
      .Method("OnClickHint", &StatTranslation::OnClickHint);
}

// The value function must not be empty, since UpdateUI calls it at once. Without a hint the button
// is hidden, because OnClickHint calls the hint without checking it.
void StatTranslation::SetTranslation(Content newContent) {
  content = std::move(newContent);
  const std::string icon = content.icon.empty() ? "" : "<sprite name=" + content.icon + "> ";
  NameText->SetText(icon + Localize(content.nameKey));
  if (hintButton) hintButton->SetActive(bool(content.hint));
  UpdateUI();
}

void StatTranslation::SetTranslation(const std::string& name, const std::string& value) {
  // The other overload writes the translation of an empty key into NameText, so the real name must
  // be set after it. The lambda keeps its own copy of the value, so later updates show the same
  // text.
  SetTranslation({"", "", [value] { return value; }});
  NameText->SetText(name);
}

void StatTranslation::SetNameColor(engine::Color color) { NameText->SetColor(color); }
void StatTranslation::SetValueColor(engine::Color color) { ValueText->SetColor(color); }

void StatTranslation::UpdateUI() {
  ValueText->SetText(content.value());
  // A line without isHidden is shown. The first test also keeps an empty std::function from being
  // called, which would throw an exception.
  Object().SetActive(!content.isHidden || !content.isHidden());
}

void StatGroup::Describe(engine::Description<StatGroup>& d) {
  d.Needed("nameLabel", &StatGroup::nameLabel).Needed("content", &StatGroup::content);
}

void StatGroup::Initialize(const std::string& nameKey) { nameLabel->SetText(Localize(nameKey)); }

StatTranslation& StatGroup::Add(const engine::TemplateOf<StatTranslation>& line) {
  children.push_back(&line.Create(content.Get()));
  return *children.back();
}

// The lines go first, because each sets its own active state and the group's visibility is derived
// from those states. A group without lines is hidden, as any_of returns false for an empty list.
void StatGroup::UpdateUI() {
  for (StatTranslation* child : children) child->UpdateUI();
  Object().SetActive(std::ranges::any_of(
      children, [](const StatTranslation* child) { return child->Object().ActiveSelf(); }));
}

void StatsInspector::Describe(engine::Description<StatsInspector>& d) {
  d.Needed("content", &StatsInspector::content)
      .Needed("statGroupTemplate", &StatsInspector::statGroupTemplate)
      .Needed("translationTemplate", &StatsInspector::translationTemplate)
      .Needed("childTemplate", &StatsInspector::childTemplate)
      .Method("ShowStatDescription", &StatsInspector::ShowStatDescription);
}

void StatsInspector::Awake() {
  AddGeneral();
  AddOffensive();
  AddDefensive();
  AddSpecial();
}

// Awake fills in the values only once, so they are read again whenever the list is enabled. This
// class doesn't refresh them while the list stays open.
void StatsInspector::OnEnable() {
  for (StatGroup* group : groups) group->UpdateUI();
}

StatGroup& StatsInspector::AddGroup(const std::string& nameKey) {
  StatGroup& group = statGroupTemplate.Create(content.Get());
  group.Initialize(nameKey);
  groups.push_back(&group);
  return group;
}

void StatsInspector::AddGeneral() {
  StatGroup& group = AddGroup("General");
  for (StatName stat :
       {StatName::Strength, StatName::Stamina, StatName::Dexterity, StatName::Intelligence}) {
    // The same text serves as sprite name and localization key, so renaming one of these stats
    // also changes which icon and translation are looked up.
    const std::string name(engine::NameOf(stat));
    // Tested again at each update, so the line appears at the first update after the stat is no
    // longer zero.
    const auto isUnused = [stat] { return Own().GetStatValue(stat) == 0; };
    group.Add(translationTemplate)
        .SetTranslation({name, name, Whole(stat), Explain(stat), isUnused});
  }
}

void StatsInspector::AddOffensive() {
  StatGroup& group = AddGroup("Offensive");
  auto add = [&](StatTranslation::Content line) {
    group.Add(translationTemplate).SetTranslation(std::move(line));
  };
  auto addChild = [&](const char* nameKey, Value value) {
    group.Add(childTemplate).SetTranslation({"", nameKey, std::move(value)});
  };
  add({"Damage", "Damage",
       [] { return ShowAsInt(Own().minDamage) + " - " + ShowAsInt(Own().maxDamage); },
       Explain(StatName::Damage)});
  add({"AttackSpeed", "AttackSpeed", Percent(StatName::AttackSpeed),
       Explain(StatName::AttackSpeed)});
  add({"SkillRecovery", "RechargeSpeed", Percent(StatName::RechargeSpeed)});
  add({"ArmorPenetration", "ArmorPenetration", Whole(StatName::ArmorPenetration),
       Explain(StatName::ArmorPenetration)});
  addChild("DefenseIgnored", Against(&DefenseIgnored));
  // Value and hint use different names on purpose: ShowStatDescription has a case for
  // OLD_CritRating but none for CriticalRate, so a hint with the latter would do nothing. The
  // block rate below follows the same pattern.
  add({"CriticalRate", "CriticalRate", Whole(StatName::CriticalRate),
       Explain(StatName::OLD_CritRating)});
  addChild("CriticalChance", Against(&CritChance));
  add({"CriticalSeverity", "CriticalDamage", Against(&CritDamage)});
  add({"Stamina", "ControlPower", Whole(StatName::ControlPower)});
  addChild("IncreasedControlDuration", Percent(StatName::IncreasedControlDuration));
}

void StatsInspector::AddDefensive() {
  StatGroup& group = AddGroup("Defensive");
  auto add = [&](StatTranslation::Content line) {
    group.Add(translationTemplate).SetTranslation(std::move(line));
  };
  auto addChild = [&](const char* nameKey, Value value) {
    group.Add(childTemplate).SetTranslation({"", nameKey, std::move(value)});
  };
  add({"Health", "Health", Whole(StatName::Health), Explain(StatName::Health)});
  add({"EnergyShield", "EnergyShield", Whole(StatName::EnergyShield)});
  add({"HealthRegen", "HealthRegen", PerSecond(StatName::HealthRegen)});
  // The empty braces stand for the missing hint, so that the lambda becomes isHidden. The line is
  // hidden while the hero heals nothing on a block.
  add({"HealthRegen", "HealOnBlock", Whole(StatName::HealOnBlock), {}, [] {
         return Own().GetStatValue(StatName::HealOnBlock) == 0;
       }});
  add({"Defense", "Defense", Whole(StatName::Defense), Explain(StatName::Defense)});
  addChild("DamageReduction", Against(&DamageReduction));
  add({"BlockRate", "BlockRate", Whole(StatName::BlockRate), Explain(StatName::OLD_BlockRating)});
  addChild("BlockChance", Against(&BlockChance));
  add({"BlockSeverity", "BlockSeverity", Whole(StatName::BlockSeverity)});
  addChild("BlockedDamage", Against(&BlockStrength));
  add({"ControlResistance", "ControlResistance", Whole(StatName::ControlResistance)});
  // Multiplied by 100 before it is formatted, unlike IncreasedControlDuration, which is passed on
  // as it is.
  addChild("EnemyControlDuration", Percent(StatName::EnemyControlDuration, 100));
}

void StatsInspector::AddSpecial() {
  StatGroup& group = AddGroup("Special");
  auto add = [&](const char* icon, const char* nameKey, Value value) {
    group.Add(translationTemplate).SetTranslation({icon, nameKey, std::move(value)});
  };
  add("Mana", "Mana", Whole(StatName::Mana));
  add("ManaRegen", "ManaRegen", PerSecond(StatName::ManaRegen));
  add("Mana", "Energy", Whole(StatName::Energy));
  add("ManaRegen", "EnergyRegen", PerSecond(StatName::EnergyRegen));
  add("MovementSpeed", "MovementSpeed", Percent(StatName::MovementSpeed));
  add("ExpGain", "ExpGain", Percent(StatName::ExpGain));
}

void StatsInspector::ShowStatDescription(StatName name) {
  const std::string key(engine::NameOf(name));
  std::string heading = key, text;
  switch (name) {
    case StatName::Strength:
    case StatName::Stamina:
    case StatName::Dexterity:
    case StatName::Intelligence:
    case StatName::Health:
    case StatName::Damage:
      text = Localize(key + "Description");
      break;
    case StatName::AttackSpeed:
      text = Format(Localize("AttackSpeedDescription"), ShowAsPer(Own().attackSpeed),
                    ShowAsCoef(Own().attackSpeed));
      break;
    case StatName::Defense:
      heading = "Armor";
      // The namespace must be written out, because inside this class the plain name finds the
      // static member StatsInspector::Describe first.
      text = game::Describe({"DamageReduction", {{"", &DamageReduction}}}, "DefenseDescription");
      break;
    case StatName::ArmorPenetration:
      text = game::Describe({"DefenseIgnored", {{"", &DefenseIgnored}}},
                            "ArmorPenetrationDescription");
      break;
    case StatName::OLD_CritRating:
      heading = "CritRating";
      // The order of the parts must match the translated text: {1} is replaced with the chance and
      // {2} with the damage.
      text =
          game::Describe({"CritRating", {{"CritChance", &CritChance}, {"CritDamage", &CritDamage}}},
                         "CritRatingDescription");
      break;
    case StatName::OLD_BlockRating:
      heading = "BlockRating";
      text = game::Describe(
          {"BlockRating", {{"BlockChance", &BlockChance}, {"BlockStrength", &BlockStrength}}},
          "BlockRatingDescription");
      break;
    default:
      // Leaves before the window is opened, so a stat without an explanation doesn't bring up an
      // empty one.
      return;
  }
  // At high levels, a text with a table has fifteen lines, so it needs a smaller font.
  const float fontSize = text.find('\n') == std::string::npos ? 16 : 12;
  UserInterface::GenericWindows().GetDefaultWindow().Open(Localize(heading), text, Localize("Okay"),
                                                          {}, {}, fontSize);
}

}  // namespace game
