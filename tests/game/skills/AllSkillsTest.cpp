// Casts every skill from the content files with a real character. Each cast is ended in every
// possible way and at different moments. New skills are tested automatically.
#include <nlohmann/json.hpp>
#include <random>
#include <set>

#include "engine/App.h"
#include "engine/content/Assets.h"
#include "engine/content/Template.h"
#include "engine/device/Random.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "engine/object/Log.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsLayers.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/AudioSystem.h"
#include "game/Program.h"
#include "game/characters/ILocation.h"
#include "game/characters/actors/Damageable.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/damage/ZoneMarker.h"
#include "game/characters/movement/GroundWalk.h"
#include "game/characters/movement/MoveInput.h"
#include "game/characters/stats/StatName.h"
#include "game/core/GameSettings.h"
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/devtools/TrainingRoom.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/Numbers.h"
#include "game/presentation/animation/PrivateAnimator.h"
#include "game/presentation/sound/SoundPlayers.h"
#include "game/presentation/visuals/SpriteAfterImage.h"
#include "game/skills/SkillCaster.h"
#include "game/skills/bases/ExtendedSkill.h"
#include "game/skills/objects/ReturnableBlade.h"
#include "game/ui/skills/SkillButtons.h"
#include "tests/Rounds.h"
#include "tests/TempFolder.h"
#include "tests/game/RealContent.h"
#include "tests/game/skills/CasterTest.h"

namespace game {
namespace {

struct Complaints : engine::Tracked {
  Complaints() { engine::LogWritten.Add(this, &Complaints::Note); }
  std::string text;
  void Note(engine::LogKind kind, std::string_view message) {
    if (kind != engine::LogKind::Info) text.append(message).append("\n");
  }
};

class SkillsTest : public RealContentTest {
 protected:
  SkillsTest() {
    PrepareFight();
    assets.Get<engine::Template>("presentation/audio_manager")->Create();
  }

  void Run(double seconds) {
    for (double left = seconds; left > 0; left -= frame) app.Frame(frame, false);
  }

  Character& MakeFighter(engine::Vector2 position, Side side) {
    auto& made = fighter.CreateAt(position);
    auto& character = *made.Get<Character>();
    character.SetSide(side);
    character.Walk()->SetMoveInput(&made.Add<TestInput>());
    for (StatName name : {StatName::MovementSpeed, StatName::AttackSpeed, StatName::Mana,
                          StatName::Energy, StatName::MinDamage, StatName::MaxDamage}) {
      character.Stats().AddModifier(name, 100, ModifierType::Flat);
    }
    character.Stats().AddModifier(StatName::Health, 100000, ModifierType::Flat);
    return character;
  }

  Skill& Teach(Character& caster, const std::string& key) {
    auto& skill =
        *assets.Get<engine::Template>(key)->Create(&caster.Object()).GetInChildren<Skill>(true);
    skill.Initialize(caster, 6);
    return skill;
  }

  // Returns what a skill has left behind after its end. The text is empty if the caster obeys the
  // input again and has the usual values.
  std::string WhatIsLeft(Character& caster, const Skill& skill) {
    std::string left;
    auto check = [&left](bool isFine, const char* what) {
      if (!isFine) left += std::string(what) + "; ";
    };
    check(!skill.InUse() && !caster.Casting(), "still in use");
    // Remove effects that the skill has given its caster. They may last longer than the skill.
    caster.Effectable().RemoveEffects([](const Effect&) { return true; });
    Run(0.1);
    check(caster.Object().Layer() == static_cast<int>(PhysicalLayer::Character), "its layer");
    check(caster.Walk()->Body().GravityScale() == gravityScale, "its gravity");
    check(caster.Walk()->Body().Drag() == 1, "its drag");
    check(caster.Stats().GetStatValue(StatName::EnemyControlDuration) == 1, "immunity to control");
    for (float direction : {-1.0f, 1.0f}) {
      caster.Object().Get<TestInput>()->input = {direction, 0};
      Run(0.1);
      check(caster.Walk()->Velocity().x * direction > 50, "no control of its body");
      check(caster.Walk()->FacingRight() == (direction > 0), "no control of its facing");
    }
    caster.Object().Get<TestInput>()->input = {};
    return left;
  }
  // Returns whether an object of this name is visible. A particle system counts only while it has
  // particles.
  bool IsSeen(std::string_view name) const {
    return std::ranges::any_of(app.world.scene.FindAll<engine::Renderer>(), [&](auto* each) {
      const auto* particles = dynamic_cast<const engine::ParticleSystem*>(each);
      return each->Object().name == name && (!particles || particles->Count() > 0);
    });
  }
  bool AnyMarker() const { return app.world.scene.FindFirst<ZoneMarker>() != nullptr; }
  engine::Rect Marks() const {
    std::optional<engine::Rect> all;
    for (auto* each : app.world.scene.FindAll<ZoneMarker>()) {
      const auto size = each->Object().Get<engine::SpriteRenderer>()->size;
      const auto area = each->Object().WorldTransform().Bounds(engine::Rect::FromCenter({}, size));
      all = all ? all->Including(area) : area;
    }
    return all.value_or(engine::Rect{});
  }

  static constexpr double frame = 0.02;
  static constexpr float gravityScale = 40;

  // Loads the sounds of the fighter in advance, as a location does for its characters.
  std::shared_ptr<const engine::Resources> sounds =
      assets.Prepare(*assets.Get<engine::Template>("characters/shared/fighter"));
  engine::Template fighter{engine::Json::parse(R"({
    "from": "characters/shared/fighter",
    "components": {"Character": null, "Caster": {
      "animator": "Figure", "visuals": "Figure", "damageable": ".", "walk": "."}},
    "children": [{"name": "Figure", "components": {"Animator": {"clips": "figures/warrior"}}}]})")};
};

}  // namespace

// The skills are divided among 14 tests that run in parallel. Together with the two tests of
// AllSkillsAtOnce, that makes two tests for each of eight cores. All of them take about equally
// long.
class AllSkills : public SkillsTest, public testing::WithParamInterface<int> {};
constexpr int parts = 14;
INSTANTIATE_TEST_SUITE_P(Part, AllSkills, testing::Range(0, parts));

class AllSkillsAtOnce : public SkillsTest, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Crowd, AllSkillsAtOnce, testing::Values(50, 50));

TEST_P(AllSkills, LeaveNothingBehindHoweverTheyEnd) {
  enum End { Finished, Interrupted, Parked, Killed, Destroyed, SkillDestroyed };
  constexpr const char* names[] = {"finished", "interrupted",      "parked",
                                   "killed",   "caster destroyed", "skill destroyed"};
  MakeFighter({40, 20}, Side::Wild);
  MakeFighter({120, 20}, Side::Wild);
  Complaints complaints;
  std::vector<std::string> keys = KeysOfAllSkills(assets);
  ASSERT_GT(keys.size(), 50u);
  for (std::size_t i = static_cast<std::size_t>(GetParam()); i < keys.size(); i += parts) {
    const std::string& key = keys[i];
    for (End end : {Finished, Interrupted, Parked, Killed, Destroyed, SkillDestroyed}) {
      // These are the moments at which the cast is ended: at its start, during the action, and
      // after it.
      for (double after : {0.0, 0.1, 0.22, 0.4, 0.7, 1.5}) {
        if (end == Finished && after > 0) continue;
        std::string place = key + ", " + names[end] + " after " + std::to_string(after);
        auto& caster = MakeFighter({0, 20}, Side::Ruvira);
        engine::Ref<Character> lives = &caster;
        engine::Ref<Skill> skill = &Teach(caster, key);
        Run(0.1);
        EXPECT_TRUE(caster.SkillCaster().TryCast(*skill)) << place;
        Run(after);
        if (end == Finished) {
          Run(1);
          skill->OnStop();
          Run(12);
        }
        if (end == Interrupted) skill->TryInterrupt();
        if (end == Killed) caster.Damageable()->AbsoluteKill();
        if (end == Destroyed) caster.Object().Destroy();
        if (end == SkillDestroyed) skill->Object().Destroy();
        if (end == Parked) {
          caster.Object().SetActive(false);
          Run(0.1);
          caster.Object().SetActive(true);
        }
        Run(end == Interrupted && !skill->Interruptable() ? 12 : 0.5);
        if (end == Killed) {
          caster.Effectable().RemoveEffects([](const Effect&) { return true; });
          Run(0.1);
          EXPECT_FALSE(caster.Stats().GetStatValue(StatName::EnemyControlDuration) == 0) << place;
        } else if (lives && skill) {
          EXPECT_EQ(WhatIsLeft(caster, *skill), "") << place;
        } else if (lives) {
          caster.Object().Get<TestInput>()->input = {1, 0};
          Run(0.1);
          EXPECT_GT(caster.Walk()->Velocity().x, 50) << place;
        }
        if (lives) caster.Object().Destroy();
        if (HasFailure()) return;
      }
    }
    // All objects that the skill has sent out must disappear by themselves.
    Run(15);
    EXPECT_FALSE(AnyMarker()) << key;
  }
  EXPECT_EQ(complaints.text, "");
}

// A hit from close by halts the caster's animation for a moment, and sounds as if a weapon struck
// the enemy. That would be wrong for hits that come after the cast, such as each arrow of a rain of
// arrows. So these must not count as hits from close by.
TEST_F(SkillsTest, HitFromCloseByOnlyDuringTheirCast) {
  struct Strokes : engine::Tracked {
    const Skill* skill = nullptr;
    int late = 0;
    void Count(const HitResult& hit) {
      late += !hit.isIndirect && hit.FromCloseBy() && !skill->InUse();
    }
  };
  for (const std::string& key : KeysOfAllSkills(assets)) {
    auto& enemy = MakeFighter({40, 20}, Side::Wild);
    auto& caster = MakeFighter({0, 20}, Side::Ruvira);
    Strokes strokes;
    Skill& skill = Teach(caster, key);
    strokes.skill = &skill;
    caster.AttackedSomeoneEvent.Add(&strokes, &Strokes::Count);
    Run(0.1);
    ASSERT_TRUE(caster.SkillCaster().TryCast(skill)) << key;
    Run(4);
    // Up to two late hits are allowed, such as those of a blade that comes back or of two arrows.
    EXPECT_LE(strokes.late, 2) << key;
    caster.Object().Destroy();
    enemy.Object().Destroy();
  }
}

// Players pay for each rank, so each rank must improve the skill. At most one rank of a skill may
// have no effect, and its text must say that it only leads on to the next rank.
TEST_F(SkillsTest, OfHeroesGetBetterWithTheirRanks) {
  assets.Get<Localization>("core/localization")->Initialize();
  auto& hero = MakeFighter({0, 20}, Side::Ruvira);
  int seen = 0;
  for (const std::string& key : KeysOfAllSkills(assets)) {
    if (key.starts_with("skills/monsters/") || key.starts_with("skills/all/")) continue;
    Skill& skill = Teach(hero, key);
    std::vector<int> empty;
    for (int rank = 2; rank <= skill.MaxRank(); ++rank) {
      if (!skill.GetRankText(rank).empty()) continue;
      empty.push_back(rank);
      EXPECT_EQ(skill.DescribeRank(rank), "Leads on to rank " + ToRoman(rank + 1));
    }
    if (empty.size() > 1 || (!empty.empty() && empty[0] == skill.MaxRank())) {
      ADD_FAILURE() << key << ": nothing gets better with rank " << testing::PrintToString(empty)
                    << ". Only a single rank may improve nothing, and not the last";
    }
    ++seen;
  }
  EXPECT_GE(seen, 50);
}

// The description of a rank must not include what later ranks improve. Otherwise the list of ranks
// would count that twice: "Stun: 2 sec", and below it "Stun: +1 sec".
TEST_F(SkillsTest, DescribeARankWithoutLaterRanks) {
  assets.Get<Localization>("core/localization")->Initialize();
  auto& hero = MakeFighter({0, 20}, Side::Ruvira);
  for (const std::string& key : KeysOfAllSkills(assets)) {
    if (key.starts_with("skills/monsters/") || key.starts_with("skills/all/")) continue;
    Skill& skill = Teach(hero, key);
    for (int rank = 1; rank <= skill.MaxRank(); ++rank) {
      skill.SetRank(rank);
      const std::string then = skill.DescribeRank(rank);
      skill.SetRank(skill.MaxRank());
      const std::string whole = skill.GetDescription();
      EXPECT_EQ(skill.DescribeRank(rank), then) << key << ", rank " << rank;
      EXPECT_EQ(skill.GetDescription(), whole) << key << " has changed by being described";
    }
  }
}

TEST_F(SkillsTest, ADashWithoutEnergyDoesntHoldUpAnAttack) {
  auto& caster = MakeFighter({0, 20}, Side::Ruvira);
  Skill& blow = Teach(caster, "skills/vagrant/strike");
  Skill& dash = Teach(caster, "skills/all/shift");
  auto tap = [&](Skill& skill) {
    auto& button = app.world.scene.Create("button").Add<SimpleSkillSlotUI>();
    button.Initialize(&skill);
    button.OnPointerDown({});
    button.OnPointerUp({});
  };
  for (float energy : {100.0f, 50.0f}) {
    caster.Stats().energy.Regenerate(1000);
    caster.Stats().energy.TryWaste(100 - energy);
    tap(dash);
    Run(0.1);
    ASSERT_TRUE(dash.InUse());
    tap(blow);
    tap(dash);
    Run(0.2);
    EXPECT_EQ(dash.InUse(), energy > 70);
    EXPECT_EQ(blow.InUse(), energy < 70);
    Run(1);
  }
}

TEST_F(SkillsTest, ADashDuringASpellGoesWhereThePlayerSteers) {
  auto& mage = MakeFighter({0, 20}, Side::Ruvira);
  Skill& spell = Teach(mage, "skills/mage/ice_spikes");
  Skill& dash = Teach(mage, "skills/all/shift");
  for (bool dontFlip : {false, true}) {
    mage.Walk()->SetDontFlipOnCast(dontFlip);
    mage.Walk()->LookRight();
    Run(0.1);
    spell.SetCurrentCharges(1);
    ASSERT_TRUE(mage.SkillCaster().TryCast(spell));
    Run(0.3);
    mage.Object().Get<TestInput>()->input = {-1, 0};
    Run(0.1);
    ASSERT_TRUE(mage.Walk()->FacingRight()) << "the spell keeps the hero from turning";
    const float from = mage.Object().Position().x;
    ASSERT_TRUE(mage.SkillCaster().TryCast(dash));
    Run(0.2);
    EXPECT_LT(mage.Object().Position().x, from - 50) << dontFlip;
    mage.Object().Get<TestInput>()->input = {};
    Run(1);
  }
}

// A dash interrupts a leap. The routine of the leap still runs until the leap would have ended, but
// the hero must be able to turn before that.
TEST_F(SkillsTest, TheHeroCanTurnAfterADashDuringALeap) {
  auto& archer = MakeFighter({0, 20}, Side::Ruvira);
  archer.Walk()->SetDontFlipOnCast(true);
  Skill& leap = Teach(archer, "skills/archer/shot_and_jump");
  Skill& dash = Teach(archer, "skills/all/shift");
  Run(0.1);
  ASSERT_TRUE(archer.SkillCaster().TryCast(leap));
  Run(0.14);
  ASSERT_TRUE(archer.SkillCaster().TryCast(dash));
  while (dash.InUse()) Run(frame);
  EXPECT_FALSE(archer.Casting());
  archer.Object().Get<TestInput>()->input = {-1, 0};
  Run(0.06);
  EXPECT_FALSE(archer.Walk()->FacingRight());
}

// DontFlipOnCast is a setting for players who shoot at enemies while running away from them. With
// this setting, an attack must keep its direction while the player holds the attack button.
TEST_F(SkillsTest, HeldAttacksKeepTheirDirectionWithDontFlipOnCast) {
  auto& archer = MakeFighter({0, 20}, Side::Ruvira);
  Skill& dash = Teach(archer, "skills/all/shift");
  auto& button = app.world.scene.Create("button").Add<SimpleSkillSlotUI>();
  button.Initialize(&Teach(archer, "skills/archer/shot"));
  for (bool dontFlip : {false, true}) {
    archer.Walk()->SetDontFlipOnCast(dontFlip);
    archer.Walk()->LookRight();
    button.OnPointerDown({});
    Run(0.1);
    archer.Object().Get<TestInput>()->input = {-1, 0};
    Run(2);
    EXPECT_EQ(archer.Walk()->FacingRight(), dontFlip);
    const float from = archer.Object().Position().x;
    ASSERT_TRUE(archer.SkillCaster().TryCast(dash));
    Run(0.2);
    EXPECT_LT(archer.Object().Position().x, from - 50)
        << "a dash still goes where the player steers";
    Run(1);
    EXPECT_EQ(archer.Walk()->FacingRight(), dontFlip) << "after the dash, too";
    button.OnPointerUp({});
    Run(1);
    EXPECT_FALSE(archer.Walk()->FacingRight());
    archer.Object().Get<TestInput>()->input = {};
  }
}

// A dash must end neither a lasting skill nor the trail that this skill leaves behind the hero.
TEST_F(SkillsTest, ADashDoesntEndLastingSkills) {
  for (const char* key : {"skills/warrior/berserker_mode", "skills/rogue/shadow_cover",
                          "skills/rogue/invisibility", "skills/archer/primal_instinct"}) {
    auto& hero = MakeFighter({0, 20}, Side::Ruvira);
    auto& trail = hero.Object().Add<SpriteAfterImage>();
    trail.SetEnabled(false);
    Skill& lasting = Teach(hero, key);
    Skill& dash = Teach(hero, "skills/all/shift");
    Run(0.1);
    ASSERT_TRUE(hero.SkillCaster().TryCast(lasting));
    Run(0.5);
    const bool leavesTrail = trail.Enabled();
    const auto effects = hero.Effectable().ActiveEffects().size();
    ASSERT_GT(effects, 0u) << key;
    ASSERT_TRUE(hero.SkillCaster().TryCast(dash));
    Run(0.1);
    EXPECT_TRUE(trail.Enabled());
    Run(0.5);
    EXPECT_FALSE(dash.InUse());
    EXPECT_TRUE(lasting.InUse()) << key;
    EXPECT_EQ(hero.Effectable().ActiveEffects().size(), effects) << key;
    EXPECT_EQ(trail.Enabled(), leavesTrail) << key;
    EXPECT_EQ(lasting.CurrentCharges(), 1) << key;
    hero.Object().Destroy();
  }
}

TEST_F(SkillsTest, ADashDoesntUndoASkillThatHasJustBegun) {
  auto& vagrant = MakeFighter({0, 20}, Side::Ruvira);
  Skill& frenzy = Teach(vagrant, "skills/vagrant/battle_frenzy");
  Skill& dash = Teach(vagrant, "skills/all/shift");
  Run(0.1);
  ASSERT_TRUE(vagrant.SkillCaster().TryCast(frenzy));
  ASSERT_TRUE(vagrant.SkillCaster().TryCast(dash));
  Run(0.1);
  EXPECT_EQ(vagrant.Effectable().ActiveEffects().size(), 1u);
}

// Skills without a cooldown are usually basic attacks, which can't begin during another attack. The
// berserker mode has no cooldown either, but must be able to begin.
TEST_F(SkillsTest, BerserkerModeCanBeginDuringAnAttack) {
  auto& warrior = MakeFighter({0, 20}, Side::Ruvira);
  Skill& rage = Teach(warrior, "skills/warrior/berserker_mode");
  Skill& blow = Teach(warrior, "skills/warrior/strike");
  Run(0.1);
  ASSERT_TRUE(warrior.SkillCaster().TryCast(blow));
  Run(0.1);
  ASSERT_TRUE(blow.InUse());
  EXPECT_TRUE(warrior.SkillCaster().TryCast(rage));
  EXPECT_TRUE(blow.InUse());
}

// The description of a skill must say how long its cast takes. This test skips skills that show a
// duration in place of that, and the skill "sword_block", which lasts as long as its button is
// held.
TEST_F(SkillsTest, DescribeHowLongACastTakes) {
  assets.Get<Localization>("core/localization")->Initialize();
  const std::string before = "Cast: <color=#D8EDFF>";
  for (const std::string& key : KeysOfAllSkills(assets)) {
    if (key.starts_with("skills/monsters/") || key.ends_with("/sword_block")) continue;
    auto& hero = MakeFighter({0, 20}, Side::Ruvira);
    Skill& skill = Teach(hero, key);
    Run(0.1);
    const std::string text = skill.GetDescription();
    if (text.find("Duration: ") == text.npos) {
      ASSERT_TRUE(hero.SkillCaster().TryCast(skill)) << key;
      double busy = 0;
      for (; skill.InUse() && busy < 5; busy += frame) Run(frame);
      EXPECT_NEAR(std::stod(text.substr(text.find(before) + before.size())), busy, 0.2) << key;
    }
    hero.Object().Destroy();
  }
}

// A warrior walks slower while striking. The statistics in the bag must not show this: the player
// may open them during a strike.
TEST_F(SkillsTest, AStrikeSlowsTheHeroButNotTheStatistics) {
  Character& hero = MakeFighter({0, 20}, Side::Ruvira);
  Skill& strike = Teach(hero, "skills/warrior/strike");
  hero.Object().Get<TestInput>()->input = {1, 0};
  Run(0.2);
  const float usual = hero.Walk()->Velocity().x;
  const float shown = hero.Stats().GetStatValue(StatName::MovementSpeed);
  ASSERT_TRUE(hero.SkillCaster().TryCast(strike));
  Run(0.1);
  EXPECT_LT(hero.Walk()->Velocity().x, usual * 0.6f);
  EXPECT_EQ(hero.Stats().GetStatValue(StatName::MovementSpeed), shown);
  Run(2);
  EXPECT_EQ(hero.Walk()->Velocity().x, usual) << "the strike is over";
}

TEST_F(SkillsTest, CastEffectsFollowTheAttackSpeed) {
  Character& caster = MakeFighter({0, 20}, Side::Ruvira);
  Skill& skill = Teach(caster, "skills/mage/chain_lightning");
  caster.Stats().AddModifier(StatName::AttackSpeed, 50, ModifierType::Flat);
  ASSERT_TRUE(caster.SkillCaster().TryCast(skill));
  auto& flash = *skill.Object().GetInChildren<AnimatorSpriteRenderer>();
  EXPECT_TRUE(flash.Object().IsActive());
  EXPECT_FLOAT_EQ(flash.speed, 1.5f);
}

TEST_F(SkillsTest, AHailOfArrowsHitsNearbyEnemies) {
  auto& archer = MakeFighter({0, 20}, Side::Ruvira);
  std::vector<Character*> foes;
  for (float x : {45.0f, 75.0f, 105.0f}) foes.push_back(&MakeFighter({x, 20}, Side::Wild));
  Skill& skill = Teach(archer, "skills/archer/hail_of_arrows");
  Run(0.1);
  ASSERT_TRUE(archer.SkillCaster().TryCast(skill));
  Run(2);
  for (Character* each : foes) {
    const auto& health = each->Stats().health;
    EXPECT_LT(health.CurrentValue(), health.MaxValue()) << each->Object().Position().x;
  }
}

// Enemies are often right beside the hero: monsters come as close as their attacks need, and heroes
// land on top of monsters. Skills must hit them there, too.
TEST_F(SkillsTest, OfHeroesHitEnemiesRightBesideThem) {
  // The skills that aren't tested: they hurt nobody, or only enemies farther ahead.
  const std::set<std::string> others{"all/shift",
                                     "archer/primal_instinct",
                                     "archer/wolves_call",
                                     "mage/heal_wave",
                                     "mage/meteor",
                                     "rogue/invisibility",
                                     "rogue/shadow_cover",
                                     "vagrant/battle_frenzy",
                                     "vagrant/random_heal",
                                     "vagrant/roll",
                                     "warrior/berserker_mode",
                                     "warrior/sword_block"};
  for (const std::string& key : KeysOfAllSkills(assets)) {
    const std::string name = key.substr(std::string("skills/").size());
    if (name.starts_with("monsters/") || others.contains(name)) continue;
    for (const float away : {0.0f, 12.0f, 18.0f, 24.0f, 30.0f}) {
      auto& caster = MakeFighter({0, 20}, Side::Ruvira);
      auto& foe = MakeFighter({away, 20}, Side::Wild);
      Skill& skill = Teach(caster, key);
      skill.SetRank(1);
      Run(0.1);
      ASSERT_TRUE(caster.SkillCaster().TryCast(skill)) << key;
      Run(2);
      const auto& health = foe.Stats().health;
      EXPECT_LT(health.CurrentValue(), health.MaxValue()) << key << " at " << away;
      for (auto* each : {&caster.Object(), &foe.Object()}) each->Destroy();
      Run(0.5);
    }
  }
}

// A thrown blade turns back when CanReach finds no free line between the blade and its thrower. The
// blade's collider must be low enough for that: otherwise a line over the edge of a step would stay
// free, and the blade would fly on inside the ground.
TEST_F(SkillsTest, BladesTurnBackAtAStep) {
  constexpr float edge = 60, height = 32;
  auto& step = app.world.scene.Create("step");
  step.SetPosition({edge + 200, height / 2});
  step.Add<engine::BoxCollider>([](auto& box) { box.SetSize({400, height}); });
  for (const char* key : {"skills/warrior/blade_throw", "skills/rogue/spinning_blade"}) {
    auto& caster = MakeFighter({0, 20}, Side::Ruvira);
    Run(0.1);
    ASSERT_TRUE(caster.SkillCaster().TryCast(Teach(caster, key)));
    float farthest = 0;
    for (double time = 0; time < 1; time += frame) {
      Run(frame);
      for (auto* blade : app.world.scene.FindAll<ReturnableBlade>()) {
        farthest = std::max(farthest, blade->Object().Position().x);
      }
    }
    EXPECT_GT(farthest, edge - 20) << key;
    EXPECT_LT(farthest, edge + 20) << key;
    caster.Object().Destroy();
  }
}

TEST_F(SkillsTest, AMineExplodesForEnemiesButNotForCrates) {
  assets.Get<engine::Template>("locations/things/crate")->CreateAt({30, 0});
  auto& archer = MakeFighter({0, 20}, Side::Ruvira);
  ASSERT_TRUE(archer.SkillCaster().TryCast(Teach(archer, "skills/archer/landmine")));
  Run(1);
  const auto& health = MakeFighter({20, 20}, Side::Wild).Stats().health;
  Run(1);
  EXPECT_LT(health.CurrentValue(), health.MaxValue());
}

TEST_F(SkillsTest, AMeteorHitsEnemiesInsideItsMarker) {
  auto& mage = MakeFighter({0, 20}, Side::Ruvira);
  Run(0.1);
  ASSERT_TRUE(mage.SkillCaster().TryCast(Teach(mage, "skills/mage/meteor")));
  Run(frame);
  const engine::Rect mark = Marks();
  constexpr float aStep = 5;
  std::vector<Character*> foes;
  for (float edge : {mark.min.x, mark.max.x}) {
    for (float x : {edge - aStep, edge + aStep}) foes.push_back(&MakeFighter({x, 20}, Side::Wild));
  }
  Run(1.2);
  std::vector<bool> hurt;
  for (Character* each : foes) {
    const auto& health = each->Stats().health;
    hurt.push_back(health.CurrentValue() < health.MaxValue());
  }
  EXPECT_THAT(hurt, testing::ElementsAre(false, true, true, false));
}

TEST_F(SkillsTest, AGustBallHitsEachEnemyOfAGroupOnce) {
  auto& caster = MakeFighter({0, 20}, Side::Ruvira);
  std::vector<Character*> foes;
  for (float x : {40.0f, 50.0f, 60.0f, 250.0f}) foes.push_back(&MakeFighter({x, 20}, Side::Wild));
  Skill& skill = Teach(caster, "skills/vagrant/knocking_ball");
  Run(0.1);
  ASSERT_TRUE(caster.SkillCaster().TryCast(skill));
  Run(2);
  auto lost = [](const Character* foe) {
    return foe->Stats().health.MaxValue() - foe->Stats().health.CurrentValue();
  };
  const float alone = lost(foes.back());
  EXPECT_GT(alone, 0);
  for (Character* each : foes) EXPECT_NEAR(lost(each), alone, alone / 2);
}

TEST_F(SkillsTest, CratesDontDrawShotsAwayFromEnemies) {
  for (const char* key : {"skills/archer/shot", "skills/mage/shot", "skills/rogue/knife_throw",
                          "skills/rogue/molotov"}) {
    auto& caster = MakeFighter({0, 20}, Side::Ruvira);
    auto& foe = MakeFighter({100, 20}, Side::Wild);
    auto& crate = assets.Get<engine::Template>("locations/things/crate")->CreateAt({40, 2});
    Run(0.3);
    ASSERT_TRUE(caster.SkillCaster().TryCast(Teach(caster, key)));
    Run(1.2);
    const auto& health = foe.Stats().health;
    EXPECT_LT(health.CurrentValue(), health.MaxValue()) << key;
    for (auto* each : {&caster.Object(), &foe.Object(), &crate}) each->Destroy();
  }
}

// The bottle flies in an arc. So it reaches an enemy below an edge, whom no straight attack can
// hit.
TEST_F(SkillsTest, AFireBottleFliesOverAnEdge) {
  constexpr float depth = 60;
  for (const float edge : {30.0f, 50.0f}) {
    auto& bank = app.world.scene.Create("bank");
    bank.SetPosition({edge - 200, depth / 2});
    bank.Add<engine::BoxCollider>([](auto& box) { box.SetSize({400, depth}); });
    auto& rogue = MakeFighter({0, depth + 20}, Side::Ruvira);
    auto& foe = MakeFighter({edge + 8, 20}, Side::Wild);
    Run(0.3);
    ASSERT_TRUE(rogue.SkillCaster().TryCast(Teach(rogue, "skills/rogue/molotov")));
    Run(1.2);
    const auto& health = foe.Stats().health;
    EXPECT_LT(health.CurrentValue(), health.MaxValue()) << edge << " before the edge";
    for (auto* each : {&rogue.Object(), &foe.Object(), &bank}) each->Destroy();
    Run(6);  // until the fire has burned out
  }
}

// Creatures and projectiles that a skill has left in one location must not hurt anybody in the next
// one.
TEST_F(SkillsTest, HurtNobodyInTheNextLocation) {
  class Meadow : public engine::Component, public ILocation {
   public:
    engine::SceneObject& Root() const override { return Object(); }
    engine::Vector2 StartPosition() const override { return {}; }
  };
  for (const std::string& key : KeysOfAllSkills(assets)) {
    for (double after : {0.5, 1.0}) {
      auto& meadow = app.world.scene.Create("meadow").Add<Meadow>();
      ILocation::SetCurrent(&meadow);
      auto& caster = MakeFighter({0, 20}, Side::Ruvira);
      Skill& skill = Teach(caster, key);
      Run(0.1);
      caster.SkillCaster().TryCast(skill);
      Run(after);
      // Leave the location as in the game: a hero goes on to the next location, while a monster is
      // removed together with its own.
      if (key.starts_with("skills/monsters/")) {
        caster.Object().SetActive(false);
      } else {
        skill.TryInterrupt();
        caster.Object().SetPosition({5000, 20});
      }
      Pooler::Instance()->DestroyAllObjects();
      PoolerV3::Clear();
      meadow.Object().Destroy();
      ILocation::SetCurrent(nullptr);
      Run(frame);
      std::vector<Character*> others;
      for (float x : {-60.0f, 0.0f, 60.0f}) others.push_back(&MakeFighter({x, 20}, Side::Wild));
      Run(3);
      for (Character* each : others) {
        const auto& health = each->Stats().health;
        EXPECT_EQ(health.CurrentValue(), health.MaxValue()) << key << " after " << after;
        each->Object().Destroy();
      }
      caster.Object().Destroy();
    }
  }
}

// Records whether an attack hits this point.
class Probe : public engine::Component, public IDamageable {
 public:
  game::Side Side() const override { return game::Side::Ruvira; }
  bool TakeDamage(const HitData&) override { return hit = true; }
  bool IsAlive() const override { return true; }
  engine::Event<Character*>& DeathEvent() override { return death; }
  engine::Vector2 Position() const override { return Object().Position(); }

  bool hit = false;

 private:
  engine::Event<Character*> death;
};

// If the caster is slow, the last hit of a skill comes late. Even then it must come before the
// skill's effect disappears from the screen.
TEST_F(SkillsTest, HurtNobodyOnceTheirEffectHasDisappeared) {
  auto& target = app.world.scene.Create("target");
  target.SetLayer(static_cast<int>(PhysicalLayer::Character));
  target.SetPosition({70, 20});
  target.Add<engine::BoxCollider>([](auto& box) { box.SetTrigger(true); });
  auto& probe = target.Add<Probe>();
  for (auto [key, picture] : {std::pair{"skills/monsters/laser", "Beam"},
                              std::pair{"skills/archer/rain_of_arrows", "Arrows"}}) {
    auto& caster = MakeFighter({0, 20}, Side::Wild);
    caster.Stats().AddModifier(StatName::AttackSpeed, -45, ModifierType::Flat);
    Run(0.1);
    ASSERT_TRUE(caster.SkillCaster().TryCast(Teach(caster, key)));
    int hits = 0, unseen = 0;
    for (double time = 0; time < 10; time += frame) {
      const bool isSeen = IsSeen(picture);
      probe.hit = false;
      Run(frame);
      hits += probe.hit;
      unseen += probe.hit && !isSeen;
    }
    EXPECT_GE(hits, 5) << key;
    EXPECT_EQ(unseen, 0) << key;
    caster.Object().Destroy();
  }
}

// The sound of a hit must come from the target. That must also work for a projectile that is reused
// from the pool, and for a hit that kills.
TEST_F(SkillsTest, ArrowsAndKnivesSoundWhereTheyHit) {
  struct Ear : engine::Tracked {
    const SoundGroup* group = nullptr;
    std::vector<float> strikes;
    void Hear(const engine::AudioSource& source, const engine::AudioClip& clip, float) {
      const auto& sounds = group->audioClips;
      if (std::ranges::any_of(sounds, [&](const auto& each) { return each.Get() == &clip; })) {
        strikes.push_back(source.Object().Position().x);
      }
    }
  } ear;
  const auto group = assets.Get<SoundGroup>("skills/sounds/arrow_hit");
  ear.group = group.Get();
  app.world.Get<engine::AudioSystem>().Started.Add(&ear, &Ear::Hear);
  for (const char* key : {"skills/archer/shot", "skills/rogue/knife_throw"}) {
    for (float place : {0.0f, 600.0f, -600.0f}) {
      auto& caster = MakeFighter({place, 20}, Side::Ruvira);
      auto& foe = MakeFighter({place + 60, 20}, Side::Wild);
      Health& health = foe.Stats().health;
      if (place < 0) health.DealAbsoluteDamage(health.CurrentValue() - 1);
      Skill& skill = Teach(caster, key);
      skill.SetRank(1);  // higher ranks pierce their target
      Run(0.1);
      ASSERT_TRUE(caster.SkillCaster().TryCast(skill));
      Run(1);
      EXPECT_EQ(foe.Dead(), place < 0);
      EXPECT_THAT(std::exchange(ear.strikes, {}),
                  testing::AllOf(testing::Not(testing::IsEmpty()),
                                 testing::Each(testing::FloatNear(place + 60, 20))))
          << key;
      for (Character* each : {&caster, &foe}) each->Object().Destroy();
      Run(frame);
    }
  }
}

// Tests the hardest case for a warning: a fast monster attacks a hero who is in mid-air, and then
// tries to turn around during the attack. Both a monster of normal size and a larger one are
// tested.
class Warnings : public SkillsTest, public testing::WithParamInterface<float> {};
INSTANTIATE_TEST_SUITE_P(Size, Warnings, testing::Values(1.0f, 1.25f));

TEST_P(Warnings, ShowInTimeWhereMonstersHit) {
  constexpr float tolerance = 6;
  // On each side, the warning marker is this much wider than the area that the attack hits.
  constexpr float halfABody = 7;
  std::vector<Probe*> probes;
  for (float x = -300; x < 320; x += 3) {
    for (float y = 2; y < 80; y += 4) {
      auto& object = app.world.scene.Create("probe");
      object.SetLayer(static_cast<int>(PhysicalLayer::Character));
      object.SetPosition({x, y});
      object.Add<engine::BoxCollider>([](auto& box) {
        box.SetSize({1, 1});
        box.SetTrigger(true);
      });
      probes.push_back(&object.Add<Probe>());
    }
  }
  int warned = 0;
  for (const std::string& key : KeysOfAllSkills(assets)) {
    if (!key.starts_with("skills/monsters/")) continue;
    SCOPED_TRACE(key);
    for (Probe* each : probes) each->hit = false;
    auto& monster = MakeFighter({0, 40}, Side::Wild);
    monster.Object().SetLocalScale({GetParam(), GetParam()});
    monster.Stats().AddModifier(StatName::AttackSpeed, 50, ModifierType::Flat);
    Run(0.6);  // until the monster stands on the ground
    auto& hero = MakeFighter({80, 60}, Side::Ruvira);
    Skill& skill = Teach(monster, key);
    Run(0.04);
    ASSERT_TRUE(monster.SkillCaster().TryCast(skill));
    Run(frame);
    if (engine::Rect mark = Marks(); mark.Width() > 0) {
      ++warned;
      monster.Walk()->Stopped = true;
      monster.Object().Get<TestInput>()->input = {-1, 0};
      double untilHit = frame;
      while (untilHit < 3 && std::ranges::none_of(probes, &Probe::hit)) {
        // A cloud hurts enemies only once it has spread. Its marker has disappeared by then, so
        // remember where the marker was last.
        if (const engine::Rect now = Marks(); now.Width() > 0) mark = now;
        Run(frame);
        untilHit += frame;
      }
      EXPECT_GE(untilHit, 0.5);
      Run(2);
      std::optional<engine::Rect> hit;
      for (Probe* each : probes) {
        const engine::Vector2 place = each->Position();
        if (each->hit) hit = hit ? hit->Including(place) : engine::Rect{place, place};
      }
      ASSERT_TRUE(hit);
      EXPECT_NEAR(mark.min.x + halfABody, hit->min.x, tolerance);
      EXPECT_NEAR(mark.max.x - halfABody, hit->max.x, tolerance);
      EXPECT_NEAR(mark.max.y, hit->max.y, tolerance);
    }
    monster.Object().Destroy();
    hero.Object().Destroy();
    Run(1);
  }
  EXPECT_GE(warned, 13);
}

// A flying monster marks the place where it will strike. The marker must be on the ground, not on a
// one-way platform above it. Until the monster strikes, it must stay where it is, even if its AI
// wants to fly up.
TEST_F(SkillsTest, FlyingMonstersStrikeWhereTheirMarkerIs) {
  auto& boards = app.world.scene.Create("boards");
  boards.SetPosition({130, 40});
  boards.Add<engine::BoxCollider>([](auto& box) {
    box.SetSize({300, 6});
    box.SetOneWay(true);
  });
  auto& drake = assets.Get<engine::Template>("characters/monsters/blank_drake")->CreateAt({0, 35});
  auto& character = *drake.Get<Character>();
  auto& input = drake.Add<TestInput>();
  character.Walk()->SetMoveInput(&input);
  Run(0.1);
  ASSERT_TRUE(character.SkillCaster().TryCast(*drake.Find("Erase")->Get<Skill>()));
  Run(frame);
  const float height = drake.Position().y;
  input.input = {0, 1};
  Run(1);
  EXPECT_NEAR(drake.Position().y, height, 2);
  EXPECT_LT(Marks().min.y, 10);
}

// Many characters cast random skills at the same time, die, and are deactivated and activated. The
// game must log no errors.
TEST_P(AllSkillsAtOnce, CauseNoErrors) {
  const auto crowd = static_cast<std::size_t>(GetParam());
  // Half the width of the area in which the characters stand.
  const float room = 4.0f * static_cast<float>(crowd);
  constexpr int frames = 1000;
  const auto seed = std::random_device()();
  SCOPED_TRACE("seed " + std::to_string(seed));
  engine::SeedSharedRandom(seed);
  auto& random = engine::SharedRandom();
  Complaints complaints;
  std::vector<std::string> keys = KeysOfAllSkills(assets);
  std::vector<engine::Ref<Character>> casters(crowd);
  for (int frameNumber = 0; frameNumber < engine::Rounds(frames); ++frameNumber) {
    for (auto& caster : casters) {
      // Replace characters that are dead or gone by new characters with three random skills.
      if (!caster || (caster->Dead() && random.Range(0, 50) == 0)) {
        if (caster) caster->Object().Destroy();
        caster = &MakeFighter({random.Range(-room, room), 20},
                              random.Range(0, 2) == 0 ? Side::Ruvira : Side::Wild);
        for (int i = 0; i < 3; ++i) {
          Teach(*caster, keys[static_cast<std::size_t>(random.Range(0, int(keys.size())))]);
        }
      } else if (caster->Object().IsActive() && random.Range(0, 20) == 0) {
        auto skills = caster->Object().GetAllInChildren<Skill>(true);
        Skill& skill = *skills[static_cast<std::size_t>(random.Range(0, int(skills.size())))];
        skill.OnStop();
        caster->SkillCaster().TryCast(skill);
        if (random.Range(0, 30) == 0) caster->Object().SetActive(false);
      } else if (random.Range(0, 20) == 0) {
        caster->Object().SetActive(true);
      }
    }
    app.Frame(frame, false);
  }
  EXPECT_EQ(complaints.text, "");
}

}  // namespace game
