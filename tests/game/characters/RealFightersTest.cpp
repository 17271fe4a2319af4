// Tests all monsters and heroes as the game's own content files define them.
#include <algorithm>
#include <filesystem>

#include "engine/App.h"
#include "engine/content/Assets.h"
#include "engine/content/Template.h"
#include "engine/device/Random.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "engine/graphics/text/TextSettings.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsLayers.h"
#include "game/Program.h"
#include "game/characters/actors/Player.h"
#include "game/characters/ai/EnemyAttackManager.h"
#include "game/characters/ai/TargetSeeker.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/movement/MoveInput.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/characters/movement/Walk.h"
#include "game/characters/stats/StatName.h"
#include "game/core/GameSettings.h"
#include "game/core/SaveSystem.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/effects/passives/PassiveSkillsHolder.h"
#include "game/effects/status/Effectable.h"
#include "game/effects/visuals/WorldEffect.h"
#include "game/skills/SkillCaster.h"
#include "game/skills/bases/AttackSkill.h"
#include "tests/TempFolder.h"
#include "tests/Templates.h"
#include "tests/game/RealContent.h"

namespace game {
namespace {

class ToTheRight : public MoveInput {
 public:
  engine::Vector2 GetInput() override { return {1, 0}; }
};

class Thumbs : public MoveInput {
 public:
  engine::Vector2 input;
  engine::Vector2 GetInput() override { return input; }
};

class RealFighters : public RealContentTest {
 protected:
  RealFighters() { PrepareFight(); }
  // The keys of the templates of all monsters and heroes.
  static std::vector<std::string> Fighters() {
    std::vector<std::string> keys;
    for (const char* kind : {"monsters", "players"}) {
      auto folder = std::filesystem::path(SOURCE_FOLDER) / "content" / "characters" / kind;
      for (const auto& file : std::filesystem::directory_iterator(folder)) {
        keys.push_back("characters/" + std::string(kind) + "/" + file.path().stem().string());
      }
    }
    std::ranges::sort(keys);
    return keys;
  }

  void Run(double seconds) {
    for (int i = 0; i < std::lround(seconds * 50); ++i) app.Frame(0.02, false);
  }

  // Creates a character that does nothing by itself.
  Character& MakeFighter(engine::Template& kind, engine::Vector2 position) {
    auto& fighter = *kind.CreateAt(position).Get<Character>();
    if (auto* mind = fighter.Object().GetInChildren<EnemyAttackManager>()) mind->SetEnabled(false);
    fighter.Walk()->SetMoveInput(nullptr);
    Run(0.3);  // until the character stands on the ground
    return fighter;
  }

  // Lists what an interrupted cast has left behind. Empty if everything is as it was before the
  // cast.
  std::string WhatIsLeft(Character& fighter, float gravity) {
    std::string left;
    if (fighter.Casting()) left += " still casts;";
    for (Skill* skill : fighter.Skills()) left += skill->InUse() ? " a skill is in use;" : "";
    if (fighter.Object().Layer() != static_cast<int>(PhysicalLayer::Character))
      left += " wrong layer;";
    if (fighter.Walk()->Body().GravityScale() != gravity) left += " wrong gravity;";
    Run(0.04);
    for (const auto& effect : fighter.Effectable().ActiveEffects()) {
      if (effect->DurationType() == DurationType::Manual) left += " an effect never ends;";
    }
    fighter.Walk()->SetMoveInput(&fighter.Object().GetOrAdd<ToTheRight>());
    Run(0.06);
    float speed = fighter.Walk()->Velocity().x;
    if (std::abs(speed - fighter.Walk()->Speed()) > 5) left += " it can't move;";
    if (!fighter.Walk()->FacingRight()) left += " it can't turn;";
    fighter.Walk()->SetMoveInput(nullptr);
    return left;
  }
};

// Monsters off the screen are deactivated in the middle of whatever they do, and activated again
// later. Nothing of an interrupted cast may remain then. The parameter is the number of frames
// between the beginning of the cast and the deactivation.
class DeactivatedFighters : public RealFighters, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(After, DeactivatedFighters, testing::Values(0, 3, 6, 9, 12, 18, 24, 30));

TEST_P(DeactivatedFighters, KeepNothingOfTheirInterruptedCast) {
  const int frames = GetParam();
  auto victim = assets.Get<engine::Template>("characters/monsters/goblin");
  int casts = 0;
  float place = 0;
  for (const std::string& key : Fighters()) {
    auto kind = assets.Get<engine::Template>(key);
    if (!kind || !kind->Has<Character>()) continue;
    auto& fighter = MakeFighter(*kind, {place, 20});
    float gravity = fighter.Walk()->Body().GravityScale();
    // Of each hero, test only the first skill here. AllSkillsTest.cpp tests all skills of the
    // heroes.
    auto skills = fighter.Skills();
    if (fighter.Class() != Class::None) skills.resize(1);
    for (Skill* skill : skills) {
      Stats& stats = fighter.Stats();
      stats.mana.Regenerate(1000);
      stats.energy.ChangeDynamicValue(1000);
      skill->SetCurrentCharges(skill->MaxCharges());
      fighter.Walk()->LookLeft();
      ASSERT_TRUE(fighter.SkillCaster().TryCast(*skill)) << key << ", " << skill->Object().name;
      ++casts;
      Run(frames * 0.02);
      fighter.Object().SetActive(false);
      // Wait until the projectiles of the cast have flown away. Clouds that the cast has left, such
      // as poison, don't move. So continue the test far away from them.
      Run(2);
      place = place > 0 ? -600 : 600;
      fighter.Object().SetPosition({place, 20});
      auto& enemy = MakeFighter(*victim, {place - 15, 20});
      enemy.SetSide(Side::Orion);
      float health = enemy.Stats().health.CurrentValue();

      fighter.Object().SetActive(true);
      std::string left = WhatIsLeft(fighter, gravity);
      Run(0.5);
      if (enemy.Stats().health.CurrentValue() < health) left += " a live weapon;";
      EXPECT_EQ(left, "") << key << ", " << skill->Object().name << ", " << frames;
      enemy.Object().Destroy();
    }
    fighter.Object().Destroy();
    Run(0.02);
  }
  EXPECT_GT(casts, 15);
}

TEST_F(RealFighters, DontFinishAnAttackThatIsBrokenOff) {
  auto victim = assets.Get<engine::Template>("characters/monsters/goblin");
  for (const std::string& key : Fighters()) {
    auto kind = assets.Get<engine::Template>(key);
    // Skip the template that all heroes inherit from.
    if (!kind || !kind->Has<Character>() || key.ends_with("/player")) continue;
    for (bool brokenOff : {false, true}) {
      // Use another position than for the first fighter, whose skills may have left clouds there.
      const float place = brokenOff ? 600 : 0;
      auto& fighter = MakeFighter(*kind, {place, 20});
      auto& enemy = MakeFighter(*victim, {place + 20, 20});
      fighter.SetSide(Side::Orion);
      enemy.SetSide(Side::Wild);
      fighter.Walk()->LookRight();
      const auto skills = fighter.Skills();
      auto attack = std::ranges::find_if(
          skills, [](Skill* skill) { return dynamic_cast<AttackSkill*>(skill) != nullptr; });
      ASSERT_NE(attack, skills.end()) << key;
      ASSERT_TRUE(fighter.SkillCaster().TryCast(**attack)) << key;
      Run(0.02);
      if (brokenOff) fighter.InterruptSkills();
      Run(1.6);
      bool hurt = enemy.Stats().health.CurrentValue() < enemy.Stats().health.MaxValue();
      EXPECT_EQ(hurt, !brokenOff) << key;
      fighter.Object().Destroy();
      enemy.Object().Destroy();
      Run(0.02);
    }
  }
}

TEST_F(RealFighters, StandApartAndAttackInTurnsInACrowd) {
  auto kind = assets.Get<engine::Template>("characters/monsters/troll");
  std::vector<Character*> trolls;
  for (int i = 0; i < 3; ++i) trolls.push_back(&MakeFighter(*kind, {0, 40}));
  Run(1);
  std::vector<float> seen;
  std::vector<float> strikeAfter;
  for (Character* troll : trolls) {
    seen.push_back(troll->Object().Find("Figure")->Position().x);
    auto* blow = troll->Object().Find("Attack")->Get<Skill>();
    ASSERT_TRUE(troll->SkillCaster().TryCast(*blow));
    strikeAfter.push_back(blow->CastDuration());
  }
  std::ranges::sort(seen);
  std::ranges::sort(strikeAfter);
  for (int i = 1; i < 3; ++i) {
    EXPECT_GT(seen[i] - seen[i - 1], 5);
    EXPECT_GT(strikeAfter[i] - strikeAfter[i - 1], 0.15f);
  }
}

TEST_F(RealFighters, AreDrawnInFrontOfOthersWhenTheyAttack) {
  auto& wolf = MakeFighter(*assets.Get<engine::Template>("characters/monsters/wolf"), {0, 20});
  auto* figure = wolf.Object().Find("Figure")->Get<engine::SpriteRenderer>();
  const int usual = figure->SortingOrder();
  wolf.Effectable().TryApplyEffect(MakeEffect(EffectKind::Burning, 5, 0));
  const auto* flames = wolf.Object().GetInChildren<WorldEffect>();
  ASSERT_TRUE(flames);
  auto* blow = wolf.Object().Find("Attack")->Get<Skill>();
  ASSERT_TRUE(wolf.SkillCaster().TryCast(*blow));
  Run(blow->CastDuration() / 2);
  EXPECT_GT(figure->SortingOrder(), usual);
  EXPECT_GT(flames->Object().Get<engine::SpriteRenderer>()->SortingOrder(), figure->SortingOrder());
  Run(2);
  EXPECT_EQ(figure->SortingOrder(), usual);
}

TEST_F(RealFighters, AttackOnlyOnTheGroundAndOnTheScreen) {
  auto kind = assets.Get<engine::Template>("characters/monsters/goblin");
  auto& view = app.world.scene.Create("view");
  view.Add<engine::Camera>();
  auto& victim = MakeFighter(*kind, {0, 400});
  victim.SetSide(Side::Orion);
  auto& monster =
      *kind->CreateAt(victim.Object().Position() + engine::Vector2{15, 0}).Get<Character>();
  monster.Object().GetInChildren<EnemyTargetSeeker>()->SetTarget(victim);
  auto* blow = monster.Object().Find("Attack")->Get<Skill>();
  auto casts = [&](double seconds) {
    bool any = false;
    for (int i = 0; i < seconds * 50; ++i) {
      Run(0.02);
      any |= blow->InUse();
    }
    return any;
  };
  view.SetPosition({0, 400});
  EXPECT_FALSE(casts(0.4)) << "while both fall";
  for (int i = 0; i < 100; ++i) {
    constexpr engine::Vector2 fallOfAStep{0, 8};
    for (Character* each : {&victim, &monster})
      each->Object().Get<engine::Body>()->SetVelocity(fallOfAStep);
    EXPECT_FALSE(casts(0.02)) << "at the top of a jump";
  }
  view.SetPosition({1000, 0});
  EXPECT_FALSE(casts(2)) << "off the screen";
  view.SetPosition({0, 0});
  EXPECT_TRUE(casts(2));
}

TEST_F(RealFighters, ABearStrikesAndBitesByTurns) {
  auto& victim = MakeFighter(*assets.Get<engine::Template>("characters/monsters/troll"), {0, 20});
  victim.SetSide(Side::Orion);
  victim.Stats().AddModifier(StatName::Health, 1e6f, ModifierType::Flat);
  auto& bear = *assets.Get<engine::Template>("characters/monsters/bear")
                    ->CreateAt({30, 20})
                    .Get<Character>();
  bear.Object().GetInChildren<EnemyTargetSeeker>()->SetTarget(victim);
  const auto& figure = *bear.Object().Find("Figure")->Get<engine::Animator>();
  std::string blows;
  for (int i = 0; i < 700; ++i) {
    Run(0.02);
    const char now = figure.IsIn("Attack") ? 's' : figure.IsIn("Attack2") ? 'b' : ' ';
    if (blows.empty() || blows.back() != now) blows += now;
  }
  EXPECT_THAT(blows, testing::HasSubstr("s b s b"));
}

TEST_F(RealFighters, DontWaitAboveTheScreen) {
  auto& view = app.world.scene.Create("view");
  auto& camera = view.Add<engine::Camera>();
  camera.halfHeight = 90;
  view.SetPosition({0, 20});
  auto& victim = MakeFighter(*assets.Get<engine::Template>("characters/monsters/goblin"), {0, 20});
  victim.SetSide(Side::Orion);
  auto& wyvern = *assets.Get<engine::Template>("characters/monsters/wyvern")
                      ->CreateAt({0, 200})
                      .Get<Character>();
  wyvern.Object().GetInChildren<EnemyTargetSeeker>()->SetTarget(victim);
  Run(4);
  EXPECT_LT(wyvern.Object().Position().y, camera.View().max.y);
}

TEST_F(RealFighters, WalkUpSlopesAndJumpOverObstacles) {
  struct {
    const char* upper;
    const char* lower;
    bool jumps;
  } cases[] = {{"              ", "    /#########", false},
               {"              ", "   ab#########", false},
               {"              ", "    ##########", true},
               {"     ##       ", "     ##       ", true}};
  for (const char* key : {"goblin", "spider", "bear"})
    for (const auto& [upper, lower, jumps] : cases) {
      auto kind = assets.Get<engine::Template>("characters/monsters/" + std::string(key));
      engine::Template hill =
          engine::MakeTemplate(R"({"components": {"GroundCollider": {}, "Tilemap": {
        "map": {"legend": {"#": "locations/tiles/earth", "/": "locations/tiles/up",
                           "a": "locations/tiles/up_low", "b": "locations/tiles/up_high"},
                "rows": [")" + std::string(upper) +
                               "\", \"" + lower + "\"]}}}}");
      engine::SceneObject& ground = hill.Create();
      auto& target = MakeFighter(*kind, {200, 60});
      target.SetSide(Side::Orion);
      auto& monster = *kind->CreateAt({10, 20}).Get<Character>();
      // Without this target, the monster would stand still until somebody comes near or attacks it.
      monster.Object().GetInChildren<EnemyTargetSeeker>()->SetTarget(target);
      int count = 0;
      bool rose = false;
      for (int i = 0; i < 300; ++i) {
        Run(0.02);
        bool rises = monster.Walk()->GetVelocityY() > 100;
        if (rises && !rose) ++count;
        rose = rises;
      }
      // The monster must have passed the obstacle, and be near enough to attack.
      EXPECT_GT(monster.Object().Position().x, 115) << key << lower;
      EXPECT_EQ(count > 0, jumps) << key << lower << " jumps: " << count;
      for (auto* each : {&ground, &target.Object(), &monster.Object()}) each->Destroy();
      Run(0.02);
    }
}

// Effects such as flames or streaks of wind must end when their character dies. Otherwise they
// would go on where the body has disappeared.
TEST_F(RealFighters, ShowNoEffectsWhileTheyAreDead) {
  auto& orc =
      *assets.Get<engine::Template>("characters/monsters/orc")->CreateAt({0, 20}).Get<Character>();
  for (const std::string& key : assets.KeysBelow("effects/visuals")) {
    auto* kind = dynamic_cast<engine::Template*>(assets.Get<engine::Asset>(key).Get());
    if (!kind || !kind->Has<WorldEffect>()) continue;
    WorldEffect& effect = PoolerV3::GetObject(engine::TemplateOf<WorldEffect>(kind));
    const auto countSources = [&effect] {
      return std::ranges::count_if(
          effect.Object().GetAllInChildren<engine::ParticleSystem>(),
          [](const auto* each) { return each->loop && each->IsPlaying(); });
    };
    effect.SetTarget(orc);
    const auto alive = countSources();
    orc.Stats().health.AbsoluteKill();
    EXPECT_EQ(countSources(), 0) << key;
    orc.Stats().health.Resurrect();
    EXPECT_EQ(countSources(), alive) << key;
  }
}

// The hero has lit the fuse of a barrel by hitting it. If the monsters attacked the barrel, they
// would push it back towards the hero.
TEST_F(RealFighters, LeaveALitBarrelAlone) {
  for (const char* key : {"skeleton", "skeleton_archer"}) {
    auto make = [this](const std::string& what, engine::Vector2 place) -> engine::SceneObject& {
      return assets.Get<engine::Template>(what)->CreateAt(place);
    };
    auto& hero = make("characters/players/warrior", {0, 20});
    auto& barrel = make("locations/things/barrel", {60, 0});
    auto& monster = make("characters/monsters/" + std::string(key), {130, 20});
    Run(0.1);
    barrel.Get<IDamageable>()->TakeDamage({1, DamageType::Physic, hero.Get<Character>()});
    Run(0.5);
    const float place = barrel.Position().x;
    Run(1.1);
    EXPECT_NEAR(barrel.Position().x, place, 5) << key;
    for (auto* each : {&hero, &barrel, &monster}) each->Destroy();
  }
}

TEST_F(RealFighters, ShootHarderWithAStrongBow) {
  auto& archer = MakeFighter(*assets.Get<engine::Template>("characters/players/archer"), {0, 20});
  const SkillStat* damage = nullptr;
  for (Skill* skill : archer.Skills()) {
    if (!damage) damage = skill->Stats.GetStat("DamageMultip");
  }
  ASSERT_TRUE(damage);
  float before = *damage;
  auto bow = assets.Get<PassiveSkillAsset>("passives/strong_bow")->GetInstance();
  archer.PassiveSkillsHolder().Add(bow);
  EXPECT_NEAR(*damage, before * 1.12f, 0.001f);
  archer.PassiveSkillsHolder().Remove(*bow);
  EXPECT_EQ(*damage, before);
}

// Quivers and good weapons give armor penetration. That would be worth nothing against monsters
// without defense.
TEST_F(RealFighters, AllHaveDefenseIfTheyAreMonsters) {
  for (const std::string& key : Fighters()) {
    if (!key.starts_with("characters/monsters/")) continue;
    Character& foe = MakeFighter(*assets.Get<engine::Template>(key), {0, 20});
    EXPECT_GT(foe.Stats().defense.Value(), 0) << key;
    foe.Object().Destroy();
  }
}

// Tests how the hero's jumps feel to a player who taps or holds the jump button.
class RealJumps : public RealFighters {
 protected:
  static constexpr float highestStep = 48;

  RealJumps() { hero.Walk()->SetMoveInput(&thumbs); }

  float Height() const { return hero.Object().Position().y; }
  // The result of MakeJump: how high the hero got, and how many seconds the jump took.
  struct Jump {
    float height;
    float seconds;
  };
  // Lets the hero jump, with the jump button pressed for "held" seconds.
  Jump MakeJump(float held, float aside = 0) {
    float ground = Height();
    Jump jump{0, 0};
    thumbs.input = {aside, 1};
    for (bool landed = false; !landed && jump.seconds < 3; jump.seconds += 0.02f) {
      if (jump.seconds >= held) thumbs.input.y = 0;
      Run(0.02);
      jump.height = std::max(jump.height, Height() - ground);
      landed = jump.height > 1 && Height() < ground + 0.5f;
    }
    thumbs.input = {};
    Run(0.4);
    return jump;
  }

  Character& hero =
      MakeFighter(*assets.Get<engine::Template>("characters/players/warrior"), {0, 20});
  Thumbs& thumbs = hero.Object().Add<Thumbs>();
};

TEST_F(RealJumps, AreAsHighHoweverShortThePress) {
  float held = MakeJump(0.5f).height;
  EXPECT_GT(held, highestStep + 2);
  EXPECT_NEAR(MakeJump(0.02f).height, held, 1);
}

TEST_F(RealJumps, FollowEachOtherWhileHeld) {
  thumbs.input.y = 1;
  int jumps = 0;
  bool rose = false;
  for (int i = 0; i < 150; ++i) {
    Run(0.02);
    bool rises = hero.Walk()->GetVelocityY() > 0;
    if (rises && !rose) ++jumps;
    rose = rises;
  }
  // A jump takes about 1.3 seconds. So three jumps can begin within three seconds only if the hero
  // doesn't pause on the ground.
  EXPECT_GE(jumps, 3);
}

TEST_F(RealJumps, SlideDownWalls) {
  Jump free = MakeJump(0.1f);
  auto& wall = app.world.scene.Create("wall");
  wall.SetPosition({60, 200});
  wall.Add<engine::BoxCollider>([](auto& box) { box.SetSize({40, 400}); });
  thumbs.input = {1, 0};
  Run(1);
  float place = hero.Object().Position().x;
  EXPECT_NEAR(place, 33, 1);
  Jump pressed = MakeJump(0.1f, 1);
  EXPECT_NEAR(pressed.seconds, free.seconds, 0.05f);
  EXPECT_NEAR(pressed.height, free.height, 1);
  EXPECT_NEAR(hero.Object().Position().x, place, 0.5f);
}

// Dying monsters fall backwards, some by half their length. So a body that dies near an edge could
// hang in the air. The game must prevent that.
TEST_F(RealFighters, DontHangInTheAirBesideEdgesWhenTheyAreDead) {
  engine::Template block =
      engine::MakeTemplate(R"({"components": {"GroundCollider": {}, "Tilemap": {
      "map": {"legend": {"#": "locations/tiles/earth"},
              "rows": ["############", "############", "############"]}}}})");
  const engine::SceneObject& ground = block.Create();
  const engine::Rect top = ground.Get<engine::Collider>()->Bounds();
  // How much of the body's sprite reaches out over an edge, or into the wall below an edge. Returns
  // a fraction of the sprite's width.
  const auto hangs = [&top](const Character& dead) {
    const engine::Rect picture =
        dead.Object().Find("Figure")->Get<engine::SpriteRenderer>()->WorldBounds();
    const bool isAbove = dead.Collider()->Bounds().Center().y > top.max.y;
    const float out = isAbove ? std::max(picture.max.x - top.max.x, top.min.x - picture.min.x)
                              : std::min(picture.max.x - top.min.x, top.max.x - picture.min.x);
    return out / picture.Width();
  };
  for (const std::string& key : Fighters()) {
    auto kind = assets.Get<engine::Template>(key);
    if (!kind->Has<Character>()) continue;
    for (const float inside : {-4.0f, 5.0f, 20.0f}) {
      for (const bool looksRight : {true, false}) {
        Character* both[] = {&MakeFighter(*kind, {top.min.x + inside, top.max.y + 22}),
                             &MakeFighter(*kind, {top.max.x - inside, top.max.y + 22})};
        for (Character* each : both) {
          looksRight ? each->Walk()->LookRight() : each->Walk()->LookLeft();
          each->Stats().health.AbsoluteKill();
        }
        Run(1.4);
        for (Character* each : both) {
          EXPECT_LT(hangs(*each), 0.25f) << key << " at " << each->Object().Position().x
                                         << ", looks " << (looksRight ? "right" : "left");
          each->Object().Destroy();
        }
        Run(0.02);
      }
    }
  }
}

// Dead monsters are deactivated, too, when they are off the screen. When they are activated again,
// they must still lie there, and then fade.
TEST_F(RealFighters, StayDownAndFadeWhenActivatedAgainAfterTheirDeath) {
  engine::Ref<Character> monster =
      &MakeFighter(*assets.Get<engine::Template>("characters/monsters/goblin"), {0, 20});
  monster->Stats().health.AbsoluteKill();
  Run(1);
  monster->Object().SetActive(false);
  Run(1);
  monster->Object().SetActive(true);
  Run(0.02);
  EXPECT_TRUE(monster->Object().GetInChildren<engine::Animator>()->IsIn("Dead"));
  Run(1.5);
  EXPECT_TRUE(monster);
  Run(5);
  EXPECT_FALSE(monster);
}

}  // namespace
}  // namespace game
