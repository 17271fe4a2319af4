/*
 * Checks the life of a skill from the button to the end of its cooldown. LoudSkill writes a word
 * into its log in each hook, and Listener does the same for events, so a test lets the world run
 * for a chosen time and compares the words. Skills supplies one caster with differently configured
 * skills, and HastyFingers slows its casts down to test which taps are kept until a cast ends.
 * Both logs are emptied when they are taken, so an expectation covers what happened since the last
 * Take. The times in the tests are picked to fall shortly before or after a phase changes.
 */
#include "engine/content/Describe.h"
#include "game/characters/movement/Gravitable.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/status/Effectable.h"
#include "game/skills/Skill.h"
#include "game/skills/bases/ExtendedSkill.h"
#include "game/skills/bases/SkillCallbackReceiver.h"
#include "game/ui/skills/SkillButtons.h"
#include "tests/game/skills/CasterTest.h"

namespace game {
namespace {

using enum SkillUnavailabilityReason;

// A skill that logs what happens during its casts.
class LoudSkill : public ExtendedSkill {
 public:
  std::string log;
  // Length of the long action in seconds. At 0 the routine ends without a pause.
  float longAction = 0;
  bool isNested = false;
  int steps = 0;  // how many pauses of 0.1 s the long action has begun
  // Names the hook that throws, "cast" or "over". Another value lets the cast run normally.
  std::string brokenStep;
  bool holdsFacing = false;
  // The direction read when the cast began. Later turns don't change it.
  bool goesRight = false;

  std::string Take() { return std::exchange(log, ""); }
  void Note(const std::string& text) { log += text + " "; }
  // Note is described here because the content in some tests calls it by name.
  static void Describe(engine::Description<LoudSkill>& d) {
    d.Base<ExtendedSkill>().Method("Note", &LoudSkill::Note);
  }

 protected:
  // The word is logged and the movement is taken over before the exception, so a broken start
  // leaves something behind that the end of the cast has to clean up.
  void OnBeforeCast() override {
    log += "cast ";
    Walk().SetOverrideMovement(*this);
    if (holdsFacing) OverrideBody().Facing();
    goesRight = DirX() > 0;
    if (brokenStep == "cast") throw std::runtime_error("broken");
  }
  void OnBeforeAction() override { log += "act "; }
  void OnAction() override { log += "ACTION "; }
  // Both ways run the same steps. The nested one waits for them inside a second routine, which
  // logs "returned" only if the inner routine came to its normal end.
  engine::Routine OnLongAction() override {
    if (!isNested) return Steps();
    return CallSteps();
  }
  engine::Routine CallSteps() {
    co_yield Steps();
    log += "returned ";
  }
  engine::Routine Steps() {
    for (float left = longAction; left > 0; left -= 0.1f) {
      ++steps;
      co_yield engine::Seconds{0.1};
    }
  }
  void OnAfterAction() override { log += "acted "; }
  // Gives the movement back before it throws. In the other order, the failing case would leave the
  // walk overridden by the test skill itself.
  void OnAfterCast() override {
    log += "over ";
    Walk().ResetOverrideMovement(*this);
    if (brokenStep == "over") throw std::runtime_error("broken");
  }
  void OnInterrupted() override { log += "interrupted "; }
};
ENGINE_CLASS(LoudSkill);

// Writes events as signed words, + for a beginning and - for an end. Reasons for a refusal are
// added without a space, so a test can compare a single one with its bare name.
struct Listener : engine::Tracked {
  std::string log;
  void InUse(bool on) { log += on ? "+use " : "-use "; }
  void Cast(bool on) { log += on ? "+cast " : "-cast "; }
  void Action(bool on) { log += on ? "+act " : "-act "; }
  void Refused(SkillUnavailabilityReason why) { log += engine::NameOf(why); }
  std::string Take() { return std::exchange(log, ""); }
};

}  // namespace

class Skills : public CasterTest {
 protected:
  // Events are followed for one skill, but refusals for the whole caster. So the log also tells
  // why other skills were refused, while their casts leave no words in it.
  Skills() {
    Follow(skill);
    caster.SkillCaster().SkillUnavailableEvent.Add(&listener, &Listener::Refused);
  }

  void Follow(Skill& followed) {
    followed.InUseChangedEvent.Add(&listener, &Listener::InUse);
    followed.CastEvent.Add(&listener, &Listener::Cast);
    followed.ActionEvent.Add(&listener, &Listener::Action);
  }
  bool Cast(Skill& cast) { return caster.SkillCaster().TryCast(cast); }
  // Tells whether the player controls the walk again, by pushing to the right for one frame. The
  // input stays pushed afterwards, so the hero keeps being steered to the right in the rest of the
  // test.
  bool IsSteered() {
    InputOf(caster) = {1, 0};
    world.Frames(1);
    return caster.Walk()->Velocity().x > 50;
  }

  // The skills differ in what the tests need: Loud has all three durations, Other has no cooldown,
  // and Blow has no durations at all. Rage doesn't block others, and neither Rage nor Oath can be
  // interrupted. The caster must be declared before the references below, which are looked up in
  // it.
  Character& caster = MakeCaster(R"(
      {'name': 'Loud', 'components': {'LoudSkill': {'interruptable': true,
        'baseCastDuration': 0.4, 'baseCastEndDuration': 0.2, 'baseCooldownDuration': 10}}},
      {'name': 'Other', 'components': {'LoudSkill': {'baseCastDuration': 0.4}}},
      {'name': 'Third', 'components': {'LoudSkill': {'baseCooldownDuration': 5}}},
      {'name': 'Blow', 'components': {'LoudSkill': {}}},
      {'name': 'Dash', 'components': {'LoudSkill': {'limiterTypes': 2,
        'baseCooldownDuration': 10}}},
      {'name': 'Rage', 'components': {'LoudSkill': {'limiterTypes': 2,
        'blockOtherSkills': false, 'interruptable': false}}},
      {'name': 'Oath', 'components': {'LoudSkill': {'interruptable': false,
        'baseCastDuration': 0.4}}})");
  LoudSkill& skill = *caster.Object().Find("Loud")->Get<LoudSkill>();
  LoudSkill& other = *caster.Object().Find("Other")->Get<LoudSkill>();
  Listener listener;
};

TEST_F(Skills, RunThroughTheirSteps) {
  // Speeds divide durations: 100 attack speed gives 0.4 / (1 + 1.00) = 0.2 and 0.2 / 2 = 0.1, and
  // 25 recharge speed gives 10 / 1.25 = 8.
  caster.Stats().AddModifier(StatName::AttackSpeed, 100, ModifierType::Flat);
  caster.Stats().AddModifier(StatName::RechargeSpeed, 25, ModifierType::Flat);
  EXPECT_FLOAT_EQ(skill.CastDuration(), 0.2f);
  EXPECT_FLOAT_EQ(skill.CastEndDuration(), 0.1f);
  EXPECT_FLOAT_EQ(skill.CooldownDuration(), 8);

  skill.SetBaseManaCost(30);
  ASSERT_TRUE(Cast(skill));
  EXPECT_EQ(skill.Take(), "cast ");
  EXPECT_TRUE(skill.InUse() && caster.Casting());
  // The start takes 0.2 s, so nothing has happened after 0.18 s, while after 0.24 s the action is
  // done and the mana is paid.
  world.Run(0.18);
  EXPECT_EQ(skill.Take(), "");
  world.Run(0.06);
  EXPECT_EQ(skill.Take(), "act ACTION acted ");
  EXPECT_EQ(caster.Stats().mana.CurrentValue(), 70);
  world.Run(0.2);
  EXPECT_EQ(skill.Take(), "over ");
  EXPECT_EQ(listener.Take(), "+use +cast +act -act -cast -use ");
  EXPECT_FALSE(skill.InUse() || caster.Casting());
  EXPECT_EQ(skill.CurrentCharges(), 0);
  // This makes 7.94 s since the cast began, less than the cooldown of 8 s alone. The next run
  // leads to 8.54 s, past the start and the cooldown together.
  world.Run(7.5);
  EXPECT_EQ(skill.CurrentCharges(), 0);
  world.Run(0.6);
  EXPECT_EQ(skill.CurrentCharges(), 1);
}

// Each refusal names one reason, even if several apply. The steps below set up overlapping reasons
// to fix which of them wins.
TEST_F(Skills, SayWhyTheyCannotBeUsed) {
  skill.SetBaseManaCost(500);
  skill.Blocked = true;
  EXPECT_FALSE(Cast(skill));
  EXPECT_EQ(listener.Take(), "None");
  skill.Blocked = false;
  EXPECT_FALSE(Cast(skill));
  EXPECT_EQ(listener.Take(), "NoMana");
  skill.SetBaseManaCost(0);
  ASSERT_TRUE(Cast(other));
  EXPECT_FALSE(Cast(skill));
  EXPECT_EQ(listener.Take(), "Other");
  EXPECT_FALSE(Cast(other));
  EXPECT_EQ(listener.Take(), "InUse");
  // Now the skill is in use, has no charge and costs more than the 100 mana of the caster. The
  // cooldown is named before the other two.
  other.SetCurrentCharges(0);
  other.SetBaseManaCost(500);
  EXPECT_FALSE(Cast(other));
  EXPECT_EQ(listener.Take(), "InCooldown");
}

TEST_F(Skills, ATapDuringAnotherCastCountsBeforeAHeldButton) {
  auto& held = world.Make<SimpleSkillSlotUI>();
  auto& tapped = world.Make<SimpleSkillSlotUI>();
  held.Initialize(&other);
  tapped.Initialize(&skill);
  auto tap = [&tapped] {
    tapped.OnPointerDown({});
    tapped.OnPointerUp({});
  };
  // Other is cast for 0.4 s. The tap comes at 0.2 s, and at 0.5 s the tapped skill has begun,
  // although the held button asks for Other again. Only after that cast of 0.6 s does the held
  // button get its turn.
  held.OnPointerDown({});
  world.Run(0.2);
  tap();
  EXPECT_EQ(skill.Take(), "");
  world.Run(0.3);
  EXPECT_EQ(skill.Take(), "cast ");
  EXPECT_EQ(other.Take(), "cast act ACTION acted over ");
  world.Run(0.6);
  EXPECT_EQ(other.Take(), "cast ") << "the button is still held";
  // A tap on a skill waits for the end of the current cast only if the tapped skill is ready by
  // then. Otherwise the tap is dropped, and doesn't hold up other skills.
  tap();
  held.OnPointerUp({});
  world.Run(0.6);
  skill.SetCurrentCharges(1);
  skill.Take();
  caster.Stats().AddModifier(StatName::AttackSpeed, -60, ModifierType::Flat);
  ASSERT_GT(other.CastDuration(), 0.5f);
  Cast(other);
  tap();
  world.Run(1.5);
  EXPECT_EQ(skill.Take(), "");
}

TEST_F(Skills, ShowAtEachPressWhatTheyLack) {
  Character& angry = MakeCaster(R"(
      {'name': 'Spell', 'components': {'LoudSkill': {'baseCastDuration': 0.1}}},
      {'name': 'Slow', 'components': {'LoudSkill': {'baseCooldownDuration': 10}}},
      {'name': 'Rage', 'components': {'EnergySkill': {'maxEnergyByDefault': false}}})");
  auto& spell = *angry.Object().Find("Spell")->Get<LoudSkill>();
  // The buttons are created below the spell, and their events call Note on it. So the hints land
  // in the log of the spell, even while the button shows a different skill.
  engine::SceneObject& buttons = MakeTemplate(R"({'components': {'SimpleSkillSlotUI': {
      'lackedMana': [{'on': '^LoudSkill', 'call': 'Note', 'value': 'mana'}],
      'lackedRage': [{'on': '^LoudSkill', 'call': 'Note', 'value': 'rage'}]}}})")
                                     .Create(&spell.Object());
  auto& button = *buttons.Get<SimpleSkillSlotUI>();
  auto press = [&] {
    button.OnPointerDown({});
    world.Run(0.5);
    return spell.Take();
  };
  button.Initialize(&spell);
  // One cast leaves about 10 of the 100 mana. The button is still held when the cast ends, so the
  // next attempt fails for lack of mana and gives the first hint.
  spell.SetBaseManaCost(90);
  EXPECT_EQ(press(), "cast act ACTION acted over mana ")
      << "only once, no matter how long the button is held";
  button.OnPointerUp({});
  EXPECT_EQ(press(), "mana ");
  EXPECT_EQ(press(), "mana ") << "with a second finger";
  button.Initialize(angry.Object().Find("Rage")->Get<EnergySkill>());
  EXPECT_EQ(press(), "rage ");
  auto& slow = *angry.Object().Find("Slow")->Get<LoudSkill>();
  // This skill lacks both mana and a charge. The hint about mana must stay away, because the
  // cooldown comes first.
  slow.SetBaseManaCost(900);
  slow.SetCurrentCharges(0);
  button.Initialize(&slow);
  EXPECT_EQ(press(), "") << "a cooldown can be seen anyway";
}

// Tests taps on the buttons of skills while another skill is being cast slowly.
class HastyFingers : public Skills {
 protected:
  // An attack speed of -50 doubles the durations: Other takes 0.4 / 0.5 = 0.8 s, and Loud takes
  // 0.8 s to start and 0.4 s to end. The times in the tests below rest on these numbers.
  HastyFingers() {
    button.Initialize(&skill);
    thirdButton.Initialize(&third);
    caster.Stats().AddModifier(StatName::AttackSpeed, -50, ModifierType::Flat);
    caster.Walk()->TurnsAfterCasts = true;
  }
  static void Tap(SimpleSkillSlotUI& tapped) {
    tapped.OnPointerDown({});
    tapped.OnPointerUp({});
  }
  // Runs whole frames, so the time is rounded to the nearest frame: 0.1 s at a rate of 144 is 14.4
  // and becomes 14 frames, about 0.097 s. Checks need to stay more than a frame away from a change
  // of phase.
  void RunAt(int rate, double seconds) {
    world.Frames(static_cast<int>(std::lround(seconds * rate)), 1.0 / rate);
  }

  LoudSkill& third = *caster.Object().Find("Third")->Get<LoudSkill>();
  SimpleSkillSlotUI& button = world.Make<SimpleSkillSlotUI>();
  SimpleSkillSlotUI& thirdButton = world.Make<SimpleSkillSlotUI>();
};

TEST_F(HastyFingers, ATapWaitsForTheEndOfASlowCast) {
  ASSERT_FLOAT_EQ(other.CastDuration(), 0.8f);
  for (int rate : {30, 60, 144}) {
    SCOPED_TRACE(rate);
    skill.SetCurrentCharges(1);
    Cast(other);
    RunAt(rate, 0.1);
    Tap(button);
    // The tap came at 0.1 s. At 0.7 s the cast of 0.8 s is still running, and at 0.9 s the tapped
    // skill has begun.
    RunAt(rate, 0.6);
    EXPECT_EQ(skill.Take(), "");
    RunAt(rate, 0.2);
    EXPECT_EQ(skill.Take(), "cast ");
    RunAt(rate, 2);
    skill.Take();

    // A tap also waits if its skill is still in cooldown, but will be ready when the current cast
    // ends. If the cooldown lasts longer, the tap is dropped.
    for (auto [cooldownLeft, log] : {std::pair{0.07f, "cast "}, std::pair{0.12f, ""}}) {
      skill.SetMaxCharges(1);
      skill.SetCurrentCharges(0);
      // Leaves the given part of the 10 s: 0.07 means 93 percent are taken off and 0.7 s remain,
      // which is less than the cast of 0.8 s. With 0.12, 1.2 s remain, and the tap must be
      // dropped.
      skill.DecreaseCooldownPer(100 - cooldownLeft * 100);
      ASSERT_NEAR(skill.CurrentCooldownDuration(), cooldownLeft * 10, 0.01f);
      Cast(other);
      RunAt(rate, 0.1);
      Tap(button);
      RunAt(rate, 2.5);
      // Only the first word is compared, because the skill has gone through further steps by now.
      // If the tap was dropped, the log must be empty.
      EXPECT_EQ(skill.Take().substr(0, 5), log) << cooldownLeft;
    }
  }
}

TEST_F(HastyFingers, TheLastTapCounts) {
  Cast(other);
  world.Run(0.1);
  Tap(button);
  Tap(thirdButton);
  world.Run(2);
  EXPECT_EQ(skill.Take(), "");
  EXPECT_EQ(third.Take(), "cast act ACTION acted over ");
  // A dodge interrupts other casts. So a tap on the dodge must work at once or not at all, but
  // never wait for the end of a cast.
  auto& dash = *caster.Object().Find("Dash")->Get<LoudSkill>();
  auto& dashButton = world.Make<SimpleSkillSlotUI>();
  dashButton.Initialize(&dash);
  dash.SetCurrentCharges(0);
  // Leaves 0.6 s of the cooldown, less than the cast of 0.8 s. A tap on an ordinary skill would
  // wait here, so an empty log shows that the dodge is treated differently.
  dash.DecreaseCooldownPer(94);
  Cast(other);
  Tap(dashButton);
  world.Run(2);
  EXPECT_EQ(dash.Take(), "");
  // While one tap waits, the player taps a skill that won't be ready soon. That must not replace
  // the first tap.
  third.SetCurrentCharges(1);
  skill.SetCurrentCharges(0);
  Cast(other);
  Tap(thirdButton);
  Tap(button);
  world.Run(2);
  EXPECT_EQ(third.Take(), "cast act ACTION acted over ");
  // While one tap waits, the player taps a skill whose cooldown ends shortly after the current
  // cast. That must not replace the first tap.
  third.SetCurrentCharges(1);
  skill.SetMaxCharges(1);
  skill.SetCurrentCharges(0);
  // Leaves 0.9 s of the cooldown, so the skill becomes ready 0.1 s after the cast of 0.8 s has
  // ended.
  skill.DecreaseCooldownPer(91);
  Cast(other);
  Tap(thirdButton);
  Tap(button);
  world.Run(2);
  EXPECT_EQ(skill.Take(), "");
  EXPECT_EQ(third.Take(), "cast act ACTION acted over ");
  // While one tap waits, the player taps the skill that is being cast. That must not replace the
  // first tap: the cooldown of this skill follows, so another cast couldn't begin anyway.
  skill.SetCurrentCharges(1);
  third.SetCurrentCharges(1);
  Cast(skill);
  world.Run(0.5);
  Tap(thirdButton);
  Tap(button);
  world.Run(2);
  EXPECT_EQ(third.Take(), "cast act ACTION acted over ");
}

TEST_F(HastyFingers, RepeatedAttacksDontDropATappedSpell) {
  auto& blow = *caster.Object().Find("Blow")->Get<LoudSkill>();
  auto& blowButton = world.Make<SimpleSkillSlotUI>();
  blowButton.Initialize(&blow);
  // Blow has neither a start nor a cooldown, so it can be repeated at once. Tapped or held, it
  // must leave room for the spell that was tapped first. The held one may have begun several times
  // by then, so only its first word is compared.
  for (bool isHeld : {false, true}) {
    third.SetCurrentCharges(1);
    Cast(other);
    world.Run(0.5);
    Tap(thirdButton);
    blowButton.OnPointerDown({});
    if (!isHeld) blowButton.OnPointerUp({});
    world.Run(0.4);
    EXPECT_EQ(third.Take(), "cast act ACTION acted over ") << isHeld;
    EXPECT_EQ(blow.Take().substr(0, 5), "cast ") << isHeld;
    if (isHeld) blowButton.OnPointerUp({});
    world.Run(1);
  }
  // The player taps a spell, and then an attack that could begin at once. The attack must not
  // replace the tap on the spell. First, the spell waits for its cooldown, which is almost over.
  // Then it waits for another cast, which ends right before the tap on the attack.
  third.SetCurrentCharges(0);
  // Leaves 4 percent of 5 s, which is 0.2 s. No other cast is running, so the attack could begin
  // right away.
  third.DecreaseCooldownPer(96);
  Tap(thirdButton);
  Tap(blowButton);
  world.Run(0.5);
  EXPECT_EQ(third.Take(), "cast act ACTION acted over ");
  third.SetCurrentCharges(1);
  Cast(other);
  Tap(thirdButton);
  while (other.InUse()) world.Frames(1, 1.0 / 60);
  blow.Take();
  Tap(blowButton);
  world.Run(0.5);
  EXPECT_EQ(third.Take(), "cast act ACTION acted over ");
  EXPECT_EQ(blow.Take().substr(0, 5), "cast ");
}

// Taps two skills during a cast, with a different number of frames between the two taps. In one of
// the cases, the second tap comes in the very frame in which the first skill begins.
TEST_F(HastyFingers, ATappedAttackAndSpellAreBothCastInAnyFrame) {
  auto& blow = *caster.Object().Find("Blow")->Get<LoudSkill>();
  auto& blowButton = world.Make<SimpleSkillSlotUI>();
  blowButton.Initialize(&blow);
  // Two rounds in a row share a gap of frames / 2 and differ in the order of the taps, so gaps
  // from 0 to 29 frames are tried both ways. The first tap comes 0.3 s, or 18 frames, before the
  // cast ends, so longer gaps put the second tap after that end.
  for (int frames = 0; frames < 60; ++frames) {
    const bool isBlowFirst = frames % 2 == 0;
    third.SetCurrentCharges(1);
    Cast(other);
    RunAt(60, 0.5);
    Tap(isBlowFirst ? blowButton : thirdButton);
    world.Frames(frames / 2, 1.0 / 60);
    Tap(isBlowFirst ? thirdButton : blowButton);
    RunAt(60, 2);
    EXPECT_EQ(third.Take(), "cast act ACTION acted over ") << frames;
    EXPECT_EQ(blow.Take(), "cast act ACTION acted over ") << frames;
  }
}

TEST_F(HastyFingers, ATappedAttackAndARechargingSpellDontDisturbEachOther) {
  auto& blow = *caster.Object().Find("Blow")->Get<LoudSkill>();
  auto& blowButton = world.Make<SimpleSkillSlotUI>();
  blowButton.Initialize(&blow);
  for (bool isFirst : {false, true}) {
    Cast(other);
    RunAt(60, 0.6);
    if (!isFirst) Tap(blowButton);
    third.SetCurrentCharges(0);
    // Leaves 12 percent of 5 s, which is 0.6 s, while the cast has only 0.2 s to go. The spell
    // won't be ready in time, so its tap is dropped in either order, and the attack is still cast.
    third.DecreaseCooldownPer(88);
    Tap(thirdButton);
    if (isFirst) Tap(blowButton);
    RunAt(60, 2);
    EXPECT_EQ(third.Take(), "") << isFirst;
    EXPECT_EQ(blow.Take(), "cast act ACTION acted over ") << isFirst;
  }
  // The player taps a spell that will be ready in a moment, and then an attack. The attack must not
  // drop the tap on the spell.
  third.SetCurrentCharges(0);
  // Leaves 0.3 s of the cooldown, with no cast running. This time the tap on the spell is kept.
  third.DecreaseCooldownPer(94);
  Tap(thirdButton);
  Tap(blowButton);
  RunAt(60, 2);
  EXPECT_EQ(blow.Take(), "cast act ACTION acted over ");
  EXPECT_EQ(third.Take(), "cast act ACTION acted over ");
}

TEST_F(HastyFingers, ASkillThatRunsBesideOthersDropsNoTaps) {
  auto& blow = *caster.Object().Find("Blow")->Get<LoudSkill>();
  auto& rage = *caster.Object().Find("Rage")->Get<LoudSkill>();
  auto& blowButton = world.Make<SimpleSkillSlotUI>();
  auto& rageButton = world.Make<SimpleSkillSlotUI>();
  blowButton.Initialize(&blow);
  rageButton.Initialize(&rage);
  // Keeps the rage in use until the end of the test, far longer than the taps need.
  rage.longAction = 8;
  Cast(other);
  world.Run(0.3);
  Tap(thirdButton);
  Tap(blowButton);
  Tap(rageButton);
  EXPECT_EQ(rage.Take(), "cast act ACTION ") << "at once";
  world.Run(0.6);
  EXPECT_EQ(third.Take(), "cast act ACTION acted over ");
  EXPECT_EQ(blow.Take(), "cast act ACTION acted over ");
  // While the rage lasts, other skills can begin at once. Another tap on the rage itself is
  // dropped.
  Tap(rageButton);
  blowButton.OnPointerDown({});
  world.Run(0.1);
  EXPECT_EQ(blow.Take().substr(0, 5), "cast ");
  EXPECT_EQ(rage.Take(), "");
}

TEST_F(HastyFingers, ATapIsDroppedAfterAStunAPauseOrDeath) {
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"a stun",
       [this] { caster.Effectable().TryApplyEffect(MakeEffect(EffectKind::Stun, 0.7f)); }},
      {"a pause",
       [this] {
         world.clock.SetScale(0);
         world.Run(0.1);
         world.clock.SetScale(1);
       }},
      {"a change of place",
       [this] {
         caster.Object().SetActive(false);
         caster.Object().SetActive(true);
       }},
      {"death", [this] {
         caster.Stats().health.AbsoluteKill();
         world.Run(0.1);
         caster.Stats().health.Resurrect();
       }}};
  for (const auto& [what, happens] : cases) {
    skill.SetCurrentCharges(1);
    Cast(other);
    world.Run(0.2);
    Tap(button);
    // Brings the time to 0.6 s, so that the event strikes while the tap is still waiting for the
    // cast of 0.8 s. Without the event, the skill would begin 0.2 s later.
    world.Run(0.4);
    happens();
    world.Run(3);
    EXPECT_EQ(skill.Take().find("cast"), std::string::npos) << what;
  }
}

// The player turns the hero during a cast. The next skill must go in the new direction, even if no
// physics step lies between the two casts.
TEST_F(HastyFingers, SkillsGoWhereThePlayerHasTurned) {
  // Other keeps its facing while it is cast, so the turn can't take effect before it ends.
  other.holdsFacing = true;
  struct {
    const char* what;
    double letGoAfter;
    bool dontFlip;
    bool goesRight;
  } cases[] = {{"held", 2, false, false},
               {"tapped", 0.1, false, false},
               {"held, and told not to turn in casts", 2, true, false},
               {"tapped, and told not to turn in casts", 0.1, true, true}};
  for (int rate : {30, 60, 144}) {
    for (const auto& each : cases) {
      caster.Walk()->SetDontFlipOnCast(each.dontFlip);
      // Frames of 0 to 15 ms move the casts against the physics steps, so that the casts also
      // follow each other without a step in between.
      for (int shift = 0; shift < 6; ++shift) {
        skill.SetCurrentCharges(1);
        // Starts with the wrong answer, so that the check below can't pass on a value from an
        // earlier round.
        skill.goesRight = !each.goesRight;
        caster.Walk()->LookRight();
        world.Frame(0.003 * shift);
        Cast(other);
        RunAt(rate, 0.2);
        Tap(button);
        InputOf(caster).x = -1;
        // A held direction is cut to 0.7 s here. That leads to 0.9 s, past the end of the cast of
        // 0.8 s, so the input is still there when the next skill begins. A short push ends at 0.3
        // s, in the middle of the cast.
        RunAt(rate, std::min(each.letGoAfter, 0.7));
        if (each.letGoAfter < 0.7) InputOf(caster).x = 0;
        RunAt(rate, 0.8);
        EXPECT_EQ(skill.Take().substr(0, 5), "cast ");
        EXPECT_EQ(skill.goesRight, each.goesRight) << each.what << " at " << rate;
        InputOf(caster).x = 0;
        RunAt(rate, 2);
        skill.Take();
      }
    }
  }
}

TEST_F(Skills, ATapAMomentTooEarlyCounts) {
  auto& button = world.Make<SimpleSkillSlotUI>();
  button.Initialize(&skill);
  // With no cast running, a tap 0.25 s before the end of the cooldown is remembered, and one 1 s
  // before it is forgotten. The log is read 0.1 s after the cooldown ends, when a remembered skill
  // has only begun its start of 0.4 s.
  for (auto [early, cast] : {std::pair{1.0f, ""}, std::pair{0.25f, "cast "}}) {
    skill.SetCurrentCharges(0);
    world.Run(skill.CooldownDuration() - early);
    button.OnPointerDown({});
    button.OnPointerUp({});
    world.Run(early + 0.1f);
    EXPECT_EQ(skill.Take(), cast) << early;
  }
}

// Mana and charge are spent with the action, not when the cast begins. Interrupting after 0.1 of
// 0.4 s leaves both untouched.
TEST_F(Skills, CostNothingWhenTheStartIsInterrupted) {
  skill.SetBaseManaCost(30);
  Cast(skill);
  world.Run(0.1);
  skill.TryInterrupt();
  world.Run(1);
  EXPECT_EQ(skill.Take(), "cast interrupted over ");
  EXPECT_EQ(listener.Take(), "+use +cast -cast ");
  EXPECT_EQ(caster.Stats().mana.CurrentValue(), 100);
  EXPECT_EQ(skill.CurrentCharges(), 1);
}

TEST_F(Skills, EndWithTheDeathOfTheirOwner) {
  auto& oath = *caster.Object().Find("Oath")->Get<LoudSkill>();
  Health& health = caster.Stats().health;
  ASSERT_TRUE(Cast(oath));
  world.Run(0.2);
  health.AbsoluteKill();
  world.Run(1);
  EXPECT_EQ(oath.Take(), "cast over ") << "nothing interrupts this skill, but the dead don't act";

  health.Resurrect();
  skill.longAction = 5;
  ASSERT_TRUE(Cast(skill));
  // The start is over after 0.4 s, so the owner dies within the first pause of the long action.
  // Unlike an interruption, which lets one more step begin, death must stop the steps immediately.
  world.Run(0.45);
  const int steps = skill.steps;
  health.AbsoluteKill();
  world.Run(1);
  EXPECT_EQ(skill.steps, steps) << "the dead owner has struck once more";
}

TEST_F(Skills, LetOthersBeUsedWhenTheyFail) {
  // A broken start skips the action but still reaches the end of the cast, which frees the
  // movement. Otherwise IsSteered() would fail, and the other skill would stay blocked.
  const std::pair<const char*, const char*> cases[] = {{"cast", "cast over "},
                                                       {"over", "cast act ACTION acted over "}};
  for (auto [brokenStep, steps] : cases) {
    skill.brokenStep = brokenStep;
    EXPECT_TRUE(Cast(skill)) << brokenStep;
    world.Run(1);
    EXPECT_EQ(skill.Take(), steps);
    EXPECT_TRUE(IsSteered());
    EXPECT_TRUE(Cast(other));
    world.Run(1);
  }
  EXPECT_TRUE(Cast(skill)) << "also the one that failed";
}

TEST_F(Skills, EndALongActionAfterItsNextStep) {
  skill.longAction = 5;
  Cast(skill);
  world.Run(0.45);
  int steps = skill.steps;
  // The request comes during a pause and takes effect only after the next step has begun. Until
  // then the skill counts as acting, so no closing event has been raised yet.
  skill.TryInterrupt();
  EXPECT_EQ(listener.Take(), "+use +cast +act ");
  world.Run(0.5);
  EXPECT_EQ(skill.steps, steps + 1);
  EXPECT_EQ(listener.Take(), "-act -cast -use ");
  EXPECT_EQ(skill.CurrentCharges(), 0);
}

TEST_F(Skills, AnInterruptionEndsNestedRoutines) {
  skill.isNested = true;
  skill.longAction = 0.3f;
  Cast(skill);
  world.Run(1.2);
  EXPECT_EQ(skill.Take(), "cast act ACTION returned acted over ");
  skill.SetCurrentCharges(1);
  skill.longAction = 5;
  Cast(skill);
  world.Run(0.45);
  int steps = skill.steps;
  skill.TryInterrupt();
  world.Run(1);
  EXPECT_EQ(skill.steps, steps + 1);
  // The word "returned" is missing, because the outer routine is dropped along with the inner one
  // instead of going on after it.
  EXPECT_EQ(skill.Take(), "cast act ACTION interrupted acted over ");

  // When a skill is destroyed, its nested routines must end, too.
  skill.SetCurrentCharges(1);
  Cast(skill);
  world.Run(0.45);
  skill.Object().Destroy();
  world.Run(1);
  EXPECT_TRUE(IsSteered());
}

TEST_F(Skills, OneChargePaysForOneCast) {
  skill.longAction = 5;
  Cast(skill);
  world.Run(0.45);
  // The action has already happened, so the charge stays spent, and an interruption can't be used
  // to cast twice.
  skill.TryInterrupt();
  EXPECT_FALSE(Cast(skill));
  EXPECT_EQ(listener.log.substr(listener.log.size() - 10), "InCooldown");
}

TEST_F(Skills, HaveAWholeCooldownAfterTheirOwnerWasDeactivated) {
  skill.SetCurrentCharges(0);
  world.Run(9);
  caster.Object().SetActive(false);
  caster.Object().SetActive(true);
  // The old cooldown had 1 s left. If it went on running, the charge would come back during the
  // next 9 s, although the new cooldown takes 10 s.
  skill.SetCurrentCharges(0);
  world.Run(9);
  EXPECT_EQ(skill.CurrentCharges(), 0);
}

TEST_F(Skills, AnInterruptedCastDoesNotComeBackWithTheNext) {
  Cast(skill);
  world.Run(0.1);
  skill.TryInterrupt();
  // The first cast must be closed before the second begins, as the order of the words shows. If
  // its routine lived on, a second "act" would follow during the next second.
  ASSERT_TRUE(Cast(skill));
  EXPECT_EQ(skill.Take(), "cast interrupted over cast ");
  world.Run(1);
  EXPECT_EQ(skill.Take(), "act ACTION acted over ");
  EXPECT_FALSE(caster.Casting());
}

TEST_F(Skills, LeaveNothingBehindWhenTheirOwnerIsDeactivated) {
  skill.SetBaseManaCost(30);
  skill.longAction = 0.3f;
  struct {
    double after;
    const char* steps;
  } cases[] = {{0.1, "interrupted over "},
               {0.5, "interrupted acted over "},
               {0.85, "interrupted over "},
               {2, "interrupted "}};
  for (auto [after, steps] : cases) {
    Cast(skill);
    world.Run(after);
    skill.Take();
    listener.Take();
    caster.Object().SetActive(false);
    EXPECT_EQ(skill.Take(), steps) << after;
    EXPECT_EQ(listener.Take(), "") << "no event is raised";
    world.Frames(1);
    caster.Object().SetActive(true);
    // The charge is back although most of these casts had spent it. The next round relies on that,
    // too.
    EXPECT_EQ(skill.CurrentCharges(), 1);
    EXPECT_FALSE(skill.InUse() || caster.Casting());
    EXPECT_TRUE(IsSteered()) << after;
    caster.Stats().mana.Regenerate(100);
  }
}

// Each SkillEvent on the skill's object or on its children is called in its phase of the cast,
// after the skill itself has handled that phase.
TEST_F(Skills, CallTheReceiversInContent) {
  // Returns the inside of an object without its braces, so that the second child can put 'active':
  // false in front. That child's event must be called even though it is inactive.
  auto call = [](const std::string& step) {
    return "'components': {'SkillEvent': {'eventType': '" + step +
           "', 'happened': [{'on': '..:LoudSkill', 'call': 'Note', 'value': '" + step + "'}]}}";
  };
  Character& wired =
      MakeCaster("{'components': {'LoudSkill': {'interruptable': true}}, 'children': [{" +
                 call("OnBeforeCast") + "}, {'active': false, " + call("OnBeforeAction") + "}, {" +
                 call("OnAfterAction") + "}, {" + call("OnAfterCast") + "}]}");
  auto& loud = *wired.Object().GetInChildren<LoudSkill>();
  ASSERT_TRUE(wired.SkillCaster().TryCast(loud));
  EXPECT_EQ(loud.Take(),
            "cast OnBeforeCast act OnBeforeAction ACTION acted OnAfterAction over OnAfterCast ");
}

TEST_F(Skills, WaitForOthersThatContentNames) {
  Character& limited = MakeCaster(R"(
      {'name': 'One', 'components': {'LoudSkill': {'limiterTypes': 0, 'baseCastDuration': 0.1},
        'OtherSkillsInUse': {'otherSkills': ['.', '../Two']}}},
      {'name': 'Two', 'components': {'LoudSkill': {'limiterTypes': 0, 'baseCastDuration': 0.1,
        'blockOtherSkills': false}}})");
  auto& one = *limited.Object().Find("One")->Get<LoudSkill>();
  auto& two = *limited.Object().Find("Two")->Get<LoudSkill>();
  auto cast = [&limited](Skill& which) { return limited.SkillCaster().TryCast(which); };
  ASSERT_TRUE(cast(two));
  EXPECT_FALSE(limited.Casting()) << "this skill doesn't block others";
  EXPECT_FALSE(cast(one));
  world.Run(0.2);
  EXPECT_TRUE(cast(one));
  EXPECT_TRUE(cast(two)) << "only One waits for Two, not the other way round";
}

TEST_F(Skills, MayNeedEnergyThatFightsGive) {
  Character& angry = MakeCaster("{'components': {'EnergySkill': {'maxEnergy': 50}}}");
  auto& rage = *angry.Object().GetInChildren<EnergySkill>();
  EXPECT_EQ(rage.CurrentEnergy, 50);
  // Energy stops at 0 instead of going below it, so adding 49.9 gives 49.9, just short of the 50
  // that are needed.
  rage.ChangeEnergy(-1000);
  EXPECT_EQ(rage.CurrentEnergy, 0);
  rage.ChangeEnergy(49.9f);
  auto reason = None;
  EXPECT_FALSE(rage.CanBeUsed(reason));
  EXPECT_EQ(reason, NoRage);
  rage.UseThreshold = 0.5f;
  EXPECT_TRUE(rage.CanBeUsed(reason));
  rage.SetCurrentCharges(0);
  rage.CurrentEnergy = 0;
  EXPECT_FALSE(rage.CanBeUsed(reason));
  EXPECT_EQ(reason, InCooldown) << "the skill's own reasons come first";
}

TEST_F(Skills, RanksHavePrices) {
  EXPECT_EQ(skill.GetNextRankPrice(), 5);
  // Ranks are limited to the range from -1 to 6. The total of 3905 equals 5 + 25 + 125 + 625 +
  // 3125, and at the highest rank the next price is 0.
  skill.SetRank(10);
  EXPECT_EQ(skill.Rank(), 6);
  EXPECT_EQ(skill.GetPriceForAllRanks(), 3905);
  EXPECT_EQ(skill.GetNextRankPrice(), 0);
  EXPECT_EQ(skill.RankRarity(), Rarity::Mythical);
  skill.SetRank(-5);
  EXPECT_EQ(skill.Rank(), -1);
  EXPECT_EQ(skill.GetPriceForAllRanks(), 0);
}

TEST_F(Skills, GiveBackOneChargeAfterTheOther) {
  skill.SetMaxCharges(2);
  skill.SetCurrentCharges(0);
  world.Run(10.1);
  EXPECT_EQ(skill.CurrentCharges(), 1);
  // More than 100 percent ends the current cooldown, and the next frame gives the charge.
  skill.DecreaseCooldownPer(150);
  world.Frames(1);
  EXPECT_EQ(skill.CurrentCharges(), 2);
  // A cooldown of 0 must not lead to a division by 0.
  other.SetMaxCharges(2);
  other.SetCurrentCharges(0);
  world.Frames(2);
  EXPECT_EQ(other.CurrentCharges(), 2);
}

TEST(SkillValues, AddPercentsAndMultiplyMultipliers) {
  int passive = 0;
  int ranks = 0;
  SkillStat value("Damage", 10);
  // The value is (10 + 2) * 1.5 * 2 = 36, as a multiplier of 100 doubles it, and the override of
  // 99 doesn't show in it. The two integers serve only as the sources of modifiers: without those
  // of passive, 10 * 2 = 20 is left.
  value.AddModifier({2, ModifierType::Flat, &passive});
  value.AddModifier({50, ModifierType::Percent, &passive});
  value.AddModifier({100, ModifierType::Multiplier, &ranks});
  value.AddModifier({99, ModifierType::OverrideBase, &passive});
  EXPECT_FLOAT_EQ(value, 36);
  value.RemoveAllModifiers(&passive);
  EXPECT_FLOAT_EQ(value, 20);

  SkillStat second("Damage", 1);
  SkillStats stats;
  stats.AddStat(value);
  // A second stat of the same name doesn't replace the first. Names are compared with their case.
  stats.AddStat(second);
  EXPECT_EQ(stats.GetStat("Damage"), &value);
  EXPECT_FALSE(stats.HasStat("damage"));
}

}  // namespace game
