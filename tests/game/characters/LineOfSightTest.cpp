// Tests what happens when something stands between two characters who fight. Walls stop attacks,
// but the edge of a ditch must not stop shots.
#include "engine/graphics/Camera.h"
#include "game/characters/LineOfSight.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/ai/Targeter.h"
#include "game/characters/damage/Projectile.h"
#include "game/characters/movement/Walk.h"
#include "game/characters/stats/StatName.h"
#include "game/foundation/Pools.h"
#include "game/skills/SkillCaster.h"
#include "game/skills/objects/CompositeProjectile.h"
#include "game/skills/objects/ManualScatterProjectile.h"
#include "tests/Templates.h"
#include "tests/game/ArenaTest.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

class AttackReach : public ArenaTest {};

TEST_F(AttackReach, EndsAtWallsAndCeilings) {
  using enum Side;
  struct Case {
    const char* what;
    engine::Vector2 foe;
    engine::Vector2 wall, size;
    bool isBoard, reaches, lobs;
  };
  // Both characters are 40 units high. The first one stands on the ground, so its middle is at (0,
  // 20).
  const Case cases[] = {
      {"a thin wall", {30, 20}, {15, 60}, {2, 120}, false, false, false},
      {"a thick one", {44, 20}, {22, 60}, {24, 120}, false, false, false},
      {"the wall behind", {30, 20}, {45, 60}, {10, 120}, false, true, true},
      {"an edge two cells higher", {24, 52}, {40, 16}, {56, 32}, false, true, true},
      {"an edge far above", {24, 100}, {40, 40}, {56, 80}, false, false, true},
      {"a low wall that both look over", {30, 20}, {15, 15}, {6, 30}, false, true, true},
      {"a beam before the head", {30, 20}, {15, 60}, {6, 60}, false, true, true},
      {"a board overhead", {5, 65}, {0, 43}, {100, 4}, true, true, true},
      {"a ceiling", {5, 65}, {0, 43}, {100, 4}, false, false, false},
  };
  for (const Case& each : cases) {
    engine::BoxCollider& wall = MakeGround(each.wall, each.size);
    wall.SetOneWay(each.isBoard);
    Character& one = MakeFighter({0, 20}, Wild);
    Character& other = MakeFighter(each.foe, Ruvira);
    EXPECT_EQ(CanReach(one, *other.Collider()), each.reaches) << each.what;
    EXPECT_EQ(CanReach(other, *one.Collider()), each.reaches)
        << each.what << ", from the other side";
    EXPECT_EQ(CanLob(one, *other.Collider()), each.lobs) << each.what;
    EXPECT_EQ(CanLob(other, *one.Collider()), each.lobs) << each.what << ", from the other side";
    for (Character* character : {&one, &other}) character->Object().Destroy();
    wall.Object().Destroy();
    world.Frame(0.02);
  }
}

class LinesOfSight : public RealHeroTest {
 protected:
  explicit LinesOfSight(const std::string& characterClass = "warrior")
      : RealHeroTest(characterClass) {
    player->Walk()->SetMoveInput(nullptr);
    player->Stats().AddModifier(StatName::Health, 1e6f, ModifierType::Flat);
    player->Stats().AddModifier(StatName::Mana, 1e6f, ModifierType::Flat);
  }
  // Raises the ground to this height from x = 20 to x = 220. So the space to the left is like a
  // ditch.
  void MakeBank(float height) {
    auto& ground = app.world.scene.Create("bank");
    ground.SetPosition({120, height / 2});
    ground.Add<engine::BoxCollider>([=](auto& box) { box.SetSize({200, height}); });
  }
  static float Lost(const Character& character) {
    const Health& health = character.Stats().health;
    return health.MaxValue() - health.CurrentValue();
  }
  MobCharacter& Bring(const std::string& kind, engine::Vector2 place) {
    auto& foe = *assets.Get<engine::Template>("characters/monsters/" + kind)
                     ->CreateAt(place)
                     .Get<MobCharacter>();
    foe.Stats().AddModifier(StatName::Health, 1e6f, ModifierType::Flat);
    return foe;
  }
};

// The hero and a monster attack each other with a thicket between them. Among the monsters are some
// that strike, some that leap and some that charge. Nobody may be hurt until the thicket is gone.
TEST_F(LinesOfSight, NobodyStrikesThroughAThicket) {
  Skill& stroke = *player->Object().Find("BaseStrike")->Get<Skill>();
  for (const char* kind : {"goblin", "skeleton", "orc", "troll", "wolf", "blot"}) {
    auto& thicket = assets.Get<engine::Template>("locations/things/thicket")->CreateAt({30, 0});
    for (bool isClosed : {true, false}) {
      thicket.SetActive(isClosed);
      player->Object().SetPosition({8, 20});
      player->Walk()->LookRight();
      MobCharacter& foe = Bring(kind, {52, 24});
      Run(0.1);
      foe.SetTargetIfAggressive(*player);
      const float before = Lost(*player);
      for (int i = 0; i < 250; ++i) {
        player->SkillCaster().TryCast(stroke);
        Run(0.02);
      }
      EXPECT_EQ(Lost(foe) > 0, !isClosed) << kind;
      EXPECT_EQ(Lost(*player) > before, !isClosed) << kind;
      foe.Object().Destroy();
      Run(0.02);
    }
    thicket.Destroy();
    Run(0.02);
  }
}

TEST_F(LinesOfSight, NoThrownSwordHitsThroughAThicket) {
  auto& thicket = assets.Get<engine::Template>("locations/things/thicket")->CreateAt({30, 0});
  Skill& skill = *player->Object().Find("BladeThrow")->Get<Skill>();
  skill.SetRank(1);
  MobCharacter& foe = Bring("goblin", {60, 20});
  foe.Object().Find("Mind")->SetActive(false);
  for (bool isClosed : {true, false}) {
    thicket.SetActive(isClosed);
    player->Object().SetPosition({8, 20});
    player->Walk()->LookRight();
    Run(0.2);
    skill.SetCurrentCharges(1);
    ASSERT_TRUE(player->SkillCaster().TryCast(skill));
    Run(1.5);
    EXPECT_EQ(Lost(foe) > 0, !isClosed);
  }
}

// Boards (one-way platforms) fill only the upper half of their cells. Projectiles can pass through
// the lower half.
TEST_F(LinesOfSight, PlatformsStopProjectilesFromAboveAndAtTheirEnds) {
  // The boards reach from x = 96 to x = 192. Their surface is at y = 80.
  const auto boards = engine::MakeTemplate(R"({"components": {"GroundCollider": {"oneWay": true},
      "Tilemap": {"map": {"legend": {"=": "locations/tiles/boards"}, "rows": ["======"], "at": [6, 4]}}}})");
  boards.Create();
  struct {
    const char* what;
    engine::Vector2 from, velocity;
    bool stops;
  } cases[] = {
      {"level, below the wood", {40, 68}, {500, 0}, false},
      {"the same, slowly", {85, 68}, {250, 0}, false},
      {"into their end", {40, 76}, {500, 0}, true},
      {"falling, below them", {40, 72}, {450, -60}, false},
      {"rising through them", {110, 40}, {150, 450}, false},
      {"onto them", {60, 150}, {400, -220}, true},
      {"onto them, so fast that it is below after a step", {150, 393.5f}, {0, -700}, true}};
  const HitData hit(player, 1, AttackType::Range, DamageType::Physic);
  const engine::TemplateOf<Projectile> arrow(
      assets.Get<engine::Template>("skills/projectiles/arrow"));
  const engine::TemplateOf<CompositeProjectile> knife(
      assets.Get<engine::Template>("skills/objects/knife"));
  for (const auto& [what, from, velocity, stops] : cases) {
    Projectile& shot = Pooler::GetObject(arrow).SetDamageable();
    shot.Spawn(hit, from, velocity);
    CompositeProjectile& thrown = PoolerV3::GetObject(knife);
    thrown.Spawn(hit, from, velocity);
    Run(0.5);
    EXPECT_EQ(shot.InUse(), !stops) << "an arrow, " << what;
    EXPECT_EQ(!thrown.Released(), !stops) << "a knife, " << what;
    shot.EndPool();
    thrown.Despawn();
  }

  auto& bottle = PoolerV3::GetObject(engine::TemplateOf<ManualScatterProjectile>(
      assets.Get<engine::Template>("skills/objects/bottle")));
  engine::Vector2 broken;
  bottle.Spawn({120, 20}, {140, 110}, 50, 2, Side::Ruvira, [&](auto&, engine::Vector2 where) {
    broken = where;
    bottle.Release();
  });
  Run(1.5);
  EXPECT_GT(broken.y, 76) << "a bottle rises through them, and breaks on them";
}

// If shooters aimed at the foot of a thing, their shots would end in the grass in front of it.
TEST_F(LinesOfSight, ShootersAimAtTheMiddleOfTheirTarget) {
  constexpr engine::Vector2 from{0, 40};
  for (const std::string kind : {"crate", "barrel", "practice_target"}) {
    auto& thing = assets.Get<engine::Template>("locations/things/" + kind)->CreateAt({100, 0});
    Run(0.1);
    engine::Vector2 velocity{500, 0};
    Targeter(*player).TryAutoTarget(velocity, from, 200, PhysicalSizes::ArrowSize,
                                    PhysicalSizes::BaseCheckAreaSize);
    const engine::Vector2 middle = thing.Get<engine::Collider>()->Bounds().Center();
    EXPECT_NEAR(from.y + velocity.y / velocity.x * middle.x, middle.y, 0.1) << kind;
    thing.Destroy();
    Run(0.1);
  }
}

TEST_F(LinesOfSight, NobodyAimsAcrossAnEdgeAtWhichTheShotWouldEnd) {
  assets.Get<engine::Template>("locations/things/crate")->CreateAt({100, 0});
  auto& step = app.world.scene.Create("step");
  step.SetPosition({35, 11.5f});
  step.Add<engine::BoxCollider>([](auto& box) { box.SetSize({30, 23}); });
  Run(0.1);
  for (const auto& [thickness, aims] : {std::pair{1.0f, true}, {16.0f, false}}) {
    engine::Vector2 velocity{500, 0};
    Targeter(*player).TryAutoTarget(velocity, {0, 40}, 200, {10, thickness},
                                    PhysicalSizes::BaseCheckAreaSize);
    EXPECT_EQ(velocity.y < 0, aims) << thickness;
  }
}

// Monsters that stand at the same position are drawn side by side. Beside a wall or an edge, that
// must not move them into the wall or beyond the edge.
TEST_F(LinesOfSight, NobodyIsDrawnInsideAWallOrOffAnEdge) {
  MakeBank(100);
  constexpr float edge = 20;
  for (engine::Vector2 place : {engine::Vector2{10, 20}, {22, 120}}) {
    float left = 1000;
    float right = -1000;
    std::vector<MobCharacter*> foes{&Bring("troll", place), &Bring("troll", place)};
    for (MobCharacter* foe : foes) foe->Object().Find("Mind")->SetActive(false);
    Run(1);
    for (MobCharacter* foe : foes) {
      const float drawnAt = foe->Object().Find("Figure")->Position().x;
      left = std::min(left, drawnAt);
      right = std::max(right, drawnAt);
    }
    EXPECT_GT(right - left, 5) << place.x;
    EXPECT_TRUE(right < edge || left > edge) << left << " to " << right;
  }
}

struct Hits : engine::Tracked {
  int count = 0;
  void Add(const HitResult&) { ++count; }
};

struct Shooter {
  const char* characterClass;
  std::vector<const char*> skills;
};

class Ditch : public LinesOfSight, public testing::WithParamInterface<Shooter> {
 protected:
  static constexpr float depth = 32;
  Ditch() : LinesOfSight(GetParam().characterClass) { MakeBank(depth); }
};
INSTANTIATE_TEST_SUITE_P(
    Of, Ditch,
    testing::Values(Shooter{"archer",
                            {"BaseShot", "Multishot", "ToxicArrow", "ShotAndJump", "ExplosiveArrow",
                             "Barrage"}},
                    Shooter{"mage", {"BaseShot", "Fireball", "IceShot", "BallLightning"}},
                    Shooter{"rogue", {"KnifeThrow", "PoisonedKnives", "SpinningBlade"}},
                    Shooter{"warrior", {"BladeThrow", "AirDissection"}},
                    Shooter{"vagrant", {"KnockingBall"}}),
    [](const auto& of) { return std::string(of.param.characterClass); });

TEST_P(Ditch, LetsShotsOverItsEdge) {
  for (const char* name : GetParam().skills) {
    Skill& skill = *player->Object().Find(name)->Get<Skill>();
    skill.SetRank(1);
    for (float fromTheWall : {8.0f, 20.0f}) {
      for (float behindTheEdge : {6.0f, 35.0f}) {
        player->Object().SetPosition({20 - fromTheWall, 20});
        player->Walk()->LookRight();
        MobCharacter& foe = Bring("goblin", {20 + behindTheEdge, depth + 20});
        foe.Object().Find("Mind")->SetActive(false);
        Run(0.2);
        skill.SetCurrentCharges(1);
        ASSERT_TRUE(player->SkillCaster().TryCast(skill)) << name;
        Hits hits;
        foe.Stats().health.DamageTakenEvent.Add(&hits, &Hits::Add);
        Run(1.5);
        EXPECT_GT(hits.count, 0) << name << " from " << fromTheWall << " at " << behindTheEdge;
        foe.Object().Destroy();
        Run(0.5);
      }
    }
  }
}

class Step : public LinesOfSight, public testing::WithParamInterface<const char*> {
 protected:
  Step() : LinesOfSight(GetParam()) {}
};
INSTANTIATE_TEST_SUITE_P(Of, Step, testing::Values("archer", "mage"));

// The hero aims at a monster that stands on a step. A shot that flies straight at the monster's
// feet would hit the edge of the step, so the hero has to aim higher.
TEST_P(Step, HidesNobodyWhoStandsOnIt) {
  Skill& shot = *player->Object().Find("BaseShot")->Get<Skill>();
  for (float height : {16.0f, 20.0f, 24.0f}) {
    auto& step = app.world.scene.Create("step");
    step.SetPosition({230, height / 2});
    step.Add<engine::BoxCollider>([=](auto& box) { box.SetSize({200, height}); });
    MobCharacter& foe = Bring("goblin", {150, height + 20});
    foe.Object().Find("Mind")->SetActive(false);
    Run(0.3);
    Hits hits;
    foe.Stats().health.DamageTakenEvent.Add(&hits, &Hits::Add);
    for (int i = 0; i < 10; ++i) {
      ASSERT_TRUE(player->SkillCaster().TryCast(shot));
      Run(1.2);
    }
    EXPECT_EQ(hits.count, 10) << height;
    foe.Object().Destroy();
    step.Destroy();
    Run(0.1);
  }
}

class Bank : public LinesOfSight, public testing::WithParamInterface<const char*> {
 protected:
  static constexpr float height = 32;
  Bank() : LinesOfSight(GetParam()) { MakeBank(height); }
};
INSTANTIATE_TEST_SUITE_P(Of, Bank, testing::Values("archer", "mage"));

// A monster at the foot of a bank can attack heroes on the bank. So heroes on the bank must be able
// to hit it, too.
TEST_P(Bank, HidesNobodyAtItsFoot) {
  Skill& shot = *player->Object().Find("BaseShot")->Get<Skill>();
  // Put another monster farther away. The hero must still hit the nearer one.
  Bring("goblin", {-60, 20}).Object().Find("Mind")->SetActive(false);
  for (float behindTheEdge : {2.0f, 12.0f, 18.0f}) {
    player->Object().SetPosition({20 + behindTheEdge, height + 20});
    player->Walk()->LookLeft();
    MobCharacter& foe = Bring("goblin", {12, 20});
    foe.Object().Find("Mind")->SetActive(false);
    Hits hits;
    foe.Stats().health.DamageTakenEvent.Add(&hits, &Hits::Add);
    Run(0.2);
    ASSERT_TRUE(player->SkillCaster().TryCast(shot));
    Run(1.5);
    EXPECT_GT(hits.count, 0) << behindTheEdge;
    foe.Object().Destroy();
    Run(0.5);
  }
}

// Monsters in a ditch must be able to shoot over its edge, as heroes can.
TEST_F(LinesOfSight, FoesShootOverTheEdgeOfADitch) {
  constexpr float depth = 32;
  MakeBank(depth);
  for (const char* kind : {"skeleton_archer", "orc_archer", "cultist"}) {
    player->Object().SetPosition({75, depth + 20});
    MobCharacter& foe = Bring(kind, {5, 20});
    foe.Walk()->SetMoveInput(nullptr);
    foe.Walk()->LookRight();
    Run(0.1);
    foe.SetTargetIfAggressive(*player);
    const float before = Lost(*player);
    Run(6);
    EXPECT_GT(Lost(*player), before) << kind;
    foe.Object().Destroy();
    Run(0.5);
  }
}

}  // namespace
}  // namespace game
