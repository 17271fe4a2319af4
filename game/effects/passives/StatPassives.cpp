// Passive skills that change stats of their owner.
#include <algorithm>

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/StatName.h"
#include "game/characters/stats/StatTexts.h"
#include "game/core/Localization.h"
#include "game/effects/passives/PassiveSkill.h"
#include "game/foundation/Texts.h"

namespace game {
namespace {

// Changes stats by fixed values.
class StatsPassive : public PassiveKind<StatsPassive> {
 public:
  std::string GetDescription() const override { return ListModifiers(true); }
  std::string GetDescriptionNoColor() const override { return ListModifiers(false); }

  static void Describe(engine::Description<StatsPassive>& d) {
    d.Needed("modifiers", &StatsPassive::modifiers)
        .Field("descriptionKey", &StatsPassive::descriptionKey)
        .NamesText();
  }

 protected:
  void OnInitialize() override { SetModifiers(modifiers); }

 private:
  // A text from descriptionKey replaces the whole list. Otherwise each modifier gets one line,
  // with line breaks only between the lines, so a single modifier gives a text without any.
  std::string ListModifiers(bool color) const {
    if (!descriptionKey.empty()) return Localize(descriptionKey);
    std::string text;
    for (const StatModifier& each : modifiers) {
      if (!text.empty()) text += "\n";
      text += ToString(StatLine{each.name, each.Value, each.ModifierType}, false, color);
    }
    return text;
  }

  std::vector<StatModifier> modifiers;
  // The key of a text that is shown instead of the list of modifiers. Usually empty.
  std::string descriptionKey;
};
ENGINE_CLASS(StatsPassive);

// Changes stats by values that grow with the level of the player's hero.
class StatsForLvl : public PassiveKind<StatsForLvl> {
 public:
  // Lists the values for the present level, not those in the JSON. This also works for a copy that
  // doesn't run, because ModifiersNow doesn't need the owner. The tags at the end set size and
  // line height back to 100% after the small note.
  std::string GetDescription() const override {
    std::string text;
    for (const StatModifier& each : ModifiersNow()) text += ToString(each) + "\n";
    return text + "<size=75%>*" + Localize("StatValuesIncreaseWithLevel") +
           "\n<line-height=50%><size=100%><line-height=100%>";
  }

  // Changes the unscaled values, so 10 becomes 20, and 40 after a second call. A passive skill
  // that is running gives the new values from the next UpdateLogic on.
  void MultiplyModifiersBy2() {
    for (StatModifier& each : modifiers) each.MultiplyBy(2);
  }

  static void Describe(engine::Description<StatsForLvl>& d) {
    d.Needed("modifiers", &StatsForLvl::modifiers)
        .Method("MultiplyModifiersBy2", &StatsForLvl::MultiplyModifiersBy2);
  }

 protected:
  // The event reports only later changes of the level, so the first modifiers are set here.
  void OnInitialize() override {
    Listen(Owner().Stats().levels.LvlChanged, &StatsForLvl::UpdateLogic);
    UpdateLogic();
  }

 private:
  void UpdateLogic() { SetModifiers(ModifiersNow()); }

  // Scales a fresh copy each time, so that the factors of successive levels don't multiply each
  // other. A modifier of 10 becomes 15 at a factor of 1.5, and 20 at a later factor of 2, not 30.
  // The factor is at least 1, and exactly 1 while there is no player.
  std::vector<StatModifier> ModifiersNow() const {
    const Player* player = Player::Current();
    float factor = player ? std::max(1.0f, LevelStat(player->Lvl())) : 1;
    std::vector<StatModifier> scaled = modifiers;
    for (StatModifier& each : scaled) each.MultiplyBy(factor);
    return scaled;
  }

  std::vector<StatModifier> modifiers;
};
ENGINE_CLASS(StatsForLvl);

// Adds a share of one stat to another.
class StatsForStats : public PassiveKind<StatsForStats> {
 public:
  // No field is called "value", so this placeholder is filled in here. A Percent of 10 is shown as
  // "10%".
  std::string GetDescription() const override {
    return Replace(PassiveKind::GetDescription(), "{value}", Format("{0}%", Percent));
  }

  static void Describe(engine::Description<StatsForStats>& d) {
    d.Field("TargetStat", &StatsForStats::TargetStat)
        .Field("ContributorStat", &StatsForStats::ContributorStat)
        .Field("Percent", &StatsForStats::Percent)
        .AfterReading(&StatsForStats::CheckStats);
  }

 protected:
  void OnInitialize() override {
    Stats& stats = Owner().Stats();
    // GetStat is dereferenced without a check in the next step, so the owner must have the stat by
    // then.
    stats.TryAddStat(ContributorStat);
    Stat& contributor = *stats.GetStat(ContributorStat);
    Listen(contributor.ValueChanged, &StatsForStats::UpdateStats);
    UpdateStats(contributor.Value());
  }

 private:
  // With the same stat on both sides, the modifier would change the very stat whose changes cause
  // it to be calculated again.
  void CheckStats(const engine::Reader& reader) {
    if (TargetStat == ContributorStat) reader.Complain("the two stats must be different");
  }
  // The result is a flat bonus: with a Percent of 10 and a contributor of 250, the target gets 25.
  // SetModifiers replaces the previous bonus, so the bonuses don't add up when the contributor
  // changes again.
  void UpdateStats(float value) {
    SetModifiers({{TargetStat, Percent / 100 * value, ModifierType::Flat}});
  }

  StatName TargetStat = StatName::Undefined;
  StatName ContributorStat = StatName::Health;
  float Percent = 10;
};
ENGINE_CLASS(StatsForStats);

// Changes stats while health is low. The health is checked whenever it changes, but not when the
// passive skill starts.
class StatsOnLowHealthPassive : public PassiveKind<StatsOnLowHealthPassive> {
 public:
  static void Describe(engine::Description<StatsOnLowHealthPassive>& d) {
    d.Field("threshold", &StatsOnLowHealthPassive::threshold)
        .Needed("modifiers", &StatsOnLowHealthPassive::modifiers);
  }

 protected:
  void OnInitialize() override {
    Listen(Owner().Stats().health.DynamicValueChanged, &StatsOnLowHealthPassive::Check);
  }

 private:
  // HasModifiers serves as the memory of the previous state, so the modifiers change only when
  // health crosses the threshold. With a threshold of 30, a fall from 35 to 29 percent sets them,
  // a further fall to 20 does nothing, and a return to exactly 30 removes them.
  void Check() {
    bool low = GetCurrentPer(Owner().Stats().health) < threshold;
    if (low != HasModifiers()) SetModifiers(low ? modifiers : std::vector<StatModifier>());
  }

  float threshold = 0;  // in percent of the maximum health
  std::vector<StatModifier> modifiers;
};
ENGINE_CLASS(StatsOnLowHealthPassive);

}  // namespace
}  // namespace game
