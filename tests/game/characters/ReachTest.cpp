// What stands between two who fight: walls stop blows, and the edge of a ditch stops no shot.
#include "engine/picture/Camera.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/damage/Reach.h"
#include "game/characters/movement/Walk.h"
#include "game/characters/stats/StatName.h"
#include "game/skills/SkillCaster.h"
#include "tests/Templates.h"
#include "tests/game/ArenaTest.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

class Reaches : public ArenaTest {};

// Puts one obstacle at a time near two fighters and asks CanReach in both directions, since the
// answer must not depend on who strikes.
TEST_F(Reaches, EndAtWhatIsClosed) {
  using enum Side;
  // The wall is given by its centre and size. With isBoard it becomes a one-way platform, the sole
  // difference between the board overhead and the ceiling.
  struct Case {
    const char* what;
    engine::Vector2 foe;
    engine::Vector2 wall, size;
    bool isBoard, reaches;
  };
  // Both are 40 high; the first one stands at (0, 20).
  const Case cases[] = {
      {"a thin wall", {30, 20}, {15, 60}, {2, 120}, false, false},
      {"a thick one", {44, 20}, {22, 60}, {24, 120}, false, false},
      {"the wall behind", {30, 20}, {45, 60}, {10, 120}, false, true},
      {"an edge two cells higher", {24, 52}, {40, 16}, {56, 32}, false, true},
      {"an edge far above", {24, 100}, {40, 40}, {56, 80}, false, false},
      {"a low wall that both look over", {30, 20}, {15, 15}, {6, 30}, false, true},
      {"a beam before the head", {30, 20}, {15, 60}, {6, 60}, false, true},
      {"a board overhead", {5, 65}, {0, 43}, {100, 4}, true, true},
      {"a ceiling", {5, 65}, {0, 43}, {100, 4}, false, false},
  };
  // Some cases in numbers: the edge two cells higher has its top at 16 + 16 = 32, below the first
  // fighter's head at 40, so he reaches over it. The edge far above ends at 80, out of reach. The
  // beam hangs from 30 to 90 and leaves a gap at the feet.
  for (const Case& each : cases) {
    engine::BoxCollider& wall = MakeGround(each.wall, each.size);
    wall.SetOneWay(each.isBoard);
    Character& one = MakeFighter({0, 20}, Wild);
    Character& other = MakeFighter(each.foe, Ruvira);
    EXPECT_EQ(CanReach(one, *other.Collider()), each.reaches) << each.what;
    EXPECT_EQ(CanReach(other, *one.Collider()), each.reaches)
        << each.what << ", from the other side";
    for (Character* character : {&one, &other}) character->Object().Destroy();
    wall.Object().Destroy();
    world.Frame(0.02);
  }
}

class Between : public RealHeroTest {
 protected:
  explicit Between(const std::string& characterClass = "warrior") : RealHeroTest(characterClass) {
    // Without move input the hero stays where a test puts it.
    player->Walk()->SetMoveInput(nullptr);
    // The huge reserves keep the hero alive through long fights and pay for repeated casts. Damage
    // is therefore read through Lost, as the gap to the maximum.
    player->Stats().AddModifier(StatName::Health, 1e6f, ModifierType::Flat);
    player->Stats().AddModifier(StatName::Mana, 1e6f, ModifierType::Flat);
  }
  // To the right of a ditch.
  void MakeBank(float height) {
    auto& ground = app.world.scene.Create("bank");
    // The left face of the bank is at 120 - 100 = 20 and its top at the given height. The tests
    // below place fighters relative to these two.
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

// Those who strike, leap and charge on one side, the hero's sword on the other.
TEST_F(Between, NobodyStrikesThroughAThicket) {
  Skill& stroke = *player->Object().Find("BaseStrike")->Get<Skill>();
  for (const char* kind : {"goblin", "skeleton", "orc", "troll", "wolf", "blot"}) {
    auto& thicket = assets.Get<engine::Template>("locations/things/thicket")->CreateAt({30, 0});
    // The open round is the control: the same fighters at the same places must hurt each other
    // once the thicket is inactive. Otherwise the closed round would also pass if nobody attacked
    // at all.
    for (bool isClosed : {true, false}) {
      thicket.SetActive(isClosed);
      player->Object().SetPosition({8, 20});
      player->Walk()->LookRight();
      MobCharacter& foe = Bring(kind, {52, 24});
      Run(0.1);
      foe.SetTargetIfAggressive(*player);
      // The hero lives on through all rounds and keeps its losses, so they are compared with this
      // value. The foe is new in each round and can be compared with 0.
      const float before = Lost(*player);
      // 250 steps of 0.02 make 5 seconds. The result of TryCast is ignored, because a cast may be
      // refused while the previous one is still going on.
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

TEST_F(Between, NoThrownSwordHitsThroughAThicket) {
  auto& thicket = assets.Get<engine::Template>("locations/things/thicket")->CreateAt({30, 0});
  Skill& skill = *player->Object().Find("BladeThrow")->Get<Skill>();
  skill.SetRank(1);
  MobCharacter& foe = Bring("goblin", {60, 20});
  // Without its Mind the goblin doesn't act on its own, so it stays as a target behind the
  // thicket.
  foe.Object().Find("Mind")->SetActive(false);
  // The closed round has to come first: the same goblin serves both, and damage from an open round
  // would still show in Lost.
  for (bool isClosed : {true, false}) {
    thicket.SetActive(isClosed);
    player->Object().SetPosition({8, 20});
    player->Walk()->LookRight();
    Run(0.2);
    // Gives the skill a charge for this throw, whatever the previous round used up.
    skill.SetCurrentCharges(1);
    ASSERT_TRUE(player->SkillCaster().TryCast(skill));
    Run(1.5);
    EXPECT_EQ(Lost(foe) > 0, !isClosed);
  }
}

// Also those that are evaded.
struct Hits : engine::Tracked {
  int count = 0;
  void Add(const HitResult&) { ++count; }
};

// One set of parameters for Ditch: the hero's class, which also names the test instance, and the
// skills that this hero tries out.
struct Shooter {
  const char* characterClass;
  std::vector<const char*> skills;
};

class Ditch : public Between, public testing::WithParamInterface<Shooter> {
 protected:
  static constexpr float depth = 32;
  // GetParam is static in GoogleTest, so it can be called here before the base classes are
  // constructed.
  Ditch() : Between(GetParam().characterClass) { MakeBank(depth); }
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
    // Distances from the face of the bank at x = 20: the hero stands at x = 12 or 0 on the low
    // ground, and the goblin at x = 26 or 55 on top of the bank.
    for (float fromTheWall : {8.0f, 20.0f}) {
      for (float behindTheEdge : {6.0f, 35.0f}) {
        player->Object().SetPosition({20 - fromTheWall, 20});
        player->Walk()->LookRight();
        MobCharacter& foe = Bring("goblin", {20 + behindTheEdge, depth + 20});
        foe.Object().Find("Mind")->SetActive(false);
        Run(0.2);
        skill.SetCurrentCharges(1);
        ASSERT_TRUE(player->SkillCaster().TryCast(skill)) << name;
        // A new counter for each cast, connected before time moves on, so that it sees the hits of
        // this cast. Lost would not do here, as an evaded shot takes no health though it did clear
        // the edge.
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

// The same for foes who stand below.
TEST_F(Between, FoesShootOverTheEdgeOfADitch) {
  constexpr float depth = 32;
  MakeBank(depth);
  for (const char* kind : {"skeleton_archer", "orc_archer", "cultist"}) {
    // Here the hero stands on the bank at x = 75, and the foe on the low ground at x = 5, which is
    // 15 in front of the face.
    player->Object().SetPosition({75, depth + 20});
    MobCharacter& foe = Bring(kind, {5, 20});
    // The foe keeps its aim but can't walk, so it has to shoot from below and can't look for a
    // better place first.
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
