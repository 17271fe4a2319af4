// Tests objects that skills send out or leave behind.
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/SpriteRenderer.h"
#include "game/characters/damage/AsyncAffectedArea.h"
#include "game/characters/damage/ExplosionV2.h"
#include "game/characters/damage/ZoneMarker.h"
#include "game/effects/status/Effect.h"
#include "game/effects/status/Effectable.h"
#include "game/skills/objects/ArrowRain.h"
#include "game/skills/objects/ChainLightning.h"
#include "game/skills/objects/CompositeProjectile.h"
#include "game/skills/objects/FlyingSpark.h"
#include "game/skills/objects/GuidedProjectile.h"
#include "game/skills/objects/ManualScatterProjectile.h"
#include "game/skills/objects/Rain.h"
#include "game/skills/objects/ReturnableBlade.h"
#include "tests/game/skills/CasterTest.h"

namespace game {

// The fixture's ground has its top edge at y = 0 and reaches from x = -2000 to 2000. Fighters are
// therefore placed at y = 20, and something dropped at x = 5000 finds nothing to land on.
class SkillObjects : public CasterTest {
 protected:
  SkillObjects() {
    world.Make<Pooler>("pool");
    MakeGround({0, -50}, {4000, 100});
  }

  // Builds the template text of an inactive flying object. Its body is kinematic, so gravity does
  // not pull it down. The components are pasted in before the closing braces and must be a list
  // without a trailing comma.
  static std::string Flying(const std::string& name, const std::string& components) {
    return "{'name': '" + name + "', 'active': false, 'layer': 10, 'components': {" +
           "'CircleCollider': {'radius': 5, 'trigger': true}, "
           "'Body': {'kind': 'Kinematic', 'fixedRotation': false}, " +
           components + "}}";
  }
  // The text must contain the component T. The object comes from a pool, so tests ask Released()
  // for its end and may still read it afterwards.
  template <class T>
  T& Take(const std::string& text) {
    return PoolerV3::GetObject(engine::TemplateOf<T>(&MakeTemplate(text)));
  }
  HitData Hit(EffectFactory effects = {}) {
    return {&caster, 1, AttackType::Range, DamageType::Physic, std::move(effects)};
  }
  // Runs one frame after placing the fighters, so that they have been through an update before the
  // test uses them.
  std::vector<Character*> Enemies(std::initializer_list<float> places) {
    std::vector<Character*> enemies;
    for (float x : places) enemies.push_back(&MakeFighter({x, 20}, Side::Wild));
    world.Frames(1);
    return enemies;
  }
  // A hit of strength 1 costs about 100 health. Rounding to the nearest hundred absorbs small
  // deviations: a loss of 199 counts as 2 hits.
  static int Hits(const Character& character) {
    return static_cast<int>(std::lround(LostHealth(character) / 100));
  }

  engine::RenderSystem& pictures = world.Add<engine::RenderSystem>();
  // Members are initialized before the constructor's body runs, so the caster exists before the
  // pool and the ground do.
  Character& caster = MakeFighter({0, 20}, Side::Ruvira);
};

TEST_F(SkillObjects, ABladeComesBackToItsOwner) {
  auto enemies = Enemies({30, 160});
  auto& blade =
      Take<ReturnableBlade>(Flying("blade", "'ReturnableBlade': {'body': '.', 'collider': '.'}"));
  blade.SetSpeed(300);
  blade.SetFlyDistance(100);
  int told = 0;
  blade.SetHitCallback([&told] { ++told; });
  blade.Spawn({0, 20}, caster, 1, {});
  float farthest = 0;
  // The limit of 150 frames makes a blade that never returns fail the checks below instead of
  // looping forever.
  for (int i = 0; i < 150 && !blade.Released(); ++i) {
    world.Frames(1);
    farthest = std::max(farthest, blade.Object().Position().x);
  }
  EXPECT_NEAR(farthest, 66, 8) << "the blade slows down";
  EXPECT_TRUE(blade.Released());
  EXPECT_EQ(Hits(*enemies[0]), 2) << "once on each way";
  EXPECT_EQ(Hits(*enemies[1]), 0);
  EXPECT_EQ(told, 2);

  // The blade must also disappear if the character who has thrown it is gone.
  blade.SetSpeed(300);
  auto& second =
      Take<ReturnableBlade>(Flying("blade", "'ReturnableBlade': {'body': '.', 'collider': '.'}"));
  second.SetSpeed(300);
  second.SetFlyDistance(100);
  second.Spawn({0, 20}, caster, 1, {});
  world.Run(0.1);
  // The thrower vanishes 0.1 seconds after the throw, while the blade is still on its way and has
  // an owner to return to.
  caster.Object().Destroy();
  world.Run(1);
  EXPECT_TRUE(second.Released());
}

TEST_F(SkillObjects, AProjectileIsPutTogetherFromParts) {
  auto enemies = Enemies({30, 60, 90});
  auto& arrow =
      Take<CompositeProjectile>(Flying("arrow",
                                       "'CompositeProjectile': {'collider': '.', 'body': '.'}, "
                                       "'DealDamage': {}, 'Piercing': {'times': 1}"));
  int told = 0;
  arrow.SetHitCallback([&told] { ++told; });
  // One piercing lets the arrow pass the first enemy and end at the second. In 0.6 seconds at
  // speed 300 it could cover 180, so the third enemy at 90 is spared by the piercing limit, not by
  // the range.
  arrow.Spawn(Hit(), {0, 20}, {300, 0});
  world.Run(0.6);
  EXPECT_EQ(Hits(*enemies[0]) + Hits(*enemies[1]), 2);
  EXPECT_EQ(Hits(*enemies[2]), 0);
  EXPECT_EQ(told, 2) << "the callback is also called for the hit that ends the flight";
  EXPECT_TRUE(arrow.Released());
}

TEST_F(SkillObjects, AThrowEndsAtItsGoal) {
  engine::Vector2 velocity = ManualScatterProjectile::CalculateVelocity({0, 0}, {100, 0}, 1);
  // A throw at 45 degrees reaches v * v / g. With g = 9.81, a distance of 100 needs v = sqrt(981)
  // = 31.3, which is 22.1 along each axis.
  EXPECT_NEAR(velocity.x, 22.1f, 0.1f);
  EXPECT_NEAR(velocity.y, 22.1f, 0.1f);
  // If the start is the goal, the result must be exactly zero; a NaN from dividing by the distance
  // would fail the comparison.
  velocity = ManualScatterProjectile::CalculateVelocity({5, 5}, {5, 5}, 50);
  EXPECT_EQ(velocity, engine::Vector2());
}

TEST_F(SkillObjects, ASparkReportsItsLandingOnce) {
  const char* text = R"({'name': 'spark', 'active': false, 'layer': 10, 'components': {
      'CircleCollider': {'radius': 2}, 'Body': {'gravityScale': 30}, 'FlyingSpark': {'body': '.'}}})";
  std::vector<engine::Vector2> landed;
  auto note = [&landed](engine::Vector2 place) { landed.push_back(place); };
  Take<FlyingSpark>(text).SetPosition({100, 40}).Initialize({50, 50}, note);
  world.Run(3);
  ASSERT_EQ(landed.size(), 1u);
  EXPECT_NEAR(landed[0].y, 2, 2);
  // This spark starts beyond the end of the ground, so it falls without landing. It must be
  // released within 11 seconds and must not call the callback.
  auto& lost = Take<FlyingSpark>(text).SetPosition({5000, 40});
  lost.Initialize({50, 50}, note);
  world.Run(11);
  EXPECT_TRUE(lost.Released()) << "a spark that never lands disappears";
  EXPECT_EQ(landed.size(), 1u);

  auto& boards = world.scene.Create("boards");
  boards.SetPosition({100, 40});
  boards.Add<engine::BoxCollider>([](auto& box) {
    box.SetSize({60, 5});
    box.SetOneWay(true);
  });
  // The platform spans y = 37.5 to 42.5 and the spark starts below it, moving up. It must fall
  // back and land on the ground, where its centre rests at about its radius, 2.
  Take<FlyingSpark>(text).SetPosition({100, 28}).Initialize({0, 80}, note);
  world.Run(3);
  ASSERT_EQ(landed.size(), 2u);
  EXPECT_NEAR(landed[1].y, 2, 2) << "not on a platform that the spark touched from below";
}

TEST_F(SkillObjects, ExplosionsWithOneIgnoreListHitEachEnemyOnce) {
  auto enemies = Enemies({30, 50});
  const char* text = R"({'name': 'blast', 'components': {
      'OverlapBoxTrigger': {'size': [60, 60]}, 'ExplosionV2': {'overlapTrigger': '.'}}})";
  auto shared = std::make_shared<IgnoreList::element_type>();
  std::vector<ExplosionV2*> blasts;
  // The boxes are 60 wide and cover x = -10 to 50 and 10 to 70, so both reach the enemies at 30
  // and 50. Without the shared list, these would be hit twice.
  for (float x : {20.0f, 40.0f}) {
    auto& blast = Take<ExplosionV2>(text);
    blast.SetIgnoreList(shared).Spawn(Hit(), {x, 20});
    blasts.push_back(&blast);
  }
  world.Frames(10);
  // This enemy appears inside both boxes after 10 frames. It shows that a blast keeps hitting
  // newcomers for a while, and that the list also covers them.
  auto* late = &MakeFighter({45, 20}, Side::Wild);
  world.Run(0.5);
  for (Character* each : {enemies[0], enemies[1], late}) EXPECT_EQ(Hits(*each), 1);
  EXPECT_EQ(LostHealth(caster), 0);
  EXPECT_TRUE(blasts[0]->Released());
  EXPECT_EQ(shared->size(), 3u) << "the list belongs to the caller";
}

TEST_F(SkillObjects, AStormHitsEachEnemyAtADifferentMoment) {
  auto enemies = Enemies({20, 40});
  auto& storm = *MakeTemplate(R"({'name': 'storm', 'active': false, 'layer': 10, 'components': {
      'BoxCollider': {'size': [200, 200], 'trigger': true}, 'Body': {'kind': 'Kinematic'},
      'AsyncAffectedArea': {}}})")
                     .CreateAt({0, 0})
                     .Get<AsyncAffectedArea>();
  storm.Spawn(Hit(), 1, 4);
  // Holds the frame of each enemy's first hit. Steps count from 1 so that 0 can mean "not hit
  // yet"; if neither enemy is hit, both stay 0 and the comparison below fails.
  std::vector<int> first(2, 0);
  for (int step = 1; step <= 300; ++step) {
    world.Frames(1);
    for (std::size_t i = 0; i < 2; ++i) {
      if (!first[i] && LostHealth(*enemies[i]) > 0) first[i] = step;
    }
  }
  EXPECT_NE(first[0], first[1]);
  for (Character* enemy : enemies) EXPECT_NEAR(Hits(*enemy), 4, 1);
  EXPECT_FALSE(storm.Object().IsActive());
}

TEST_F(SkillObjects, RainHitsAnEnemyUnderTwoPartsOnce) {
  auto enemies = Enemies({20});
  Rain::Settings settings;
  settings.duration = 1;
  settings.hitFrequency = 0.5f;
  settings.visualsDuration = 0.5f;
  // The parts are 16 wide and cover x = 6 to 22 and 18 to 34, so the enemy at 20 stands under
  // both. One hit every 0.5 seconds for 1 second makes 2; counting the parts separately would make
  // 4.
  settings.positions = {{14, 20}, {26, 20}};
  settings.partTemplate = engine::TemplateOf<RainPart>(
      &MakeTemplate("{'components': {'OverlapBoxTrigger': {'size': [16, 60]}, "
                    "'RainPart': {'overlapTrigger': '.'}}}"));
  auto& rain =
      Take<Rain>("{'components': {'CombinedOverlapTrigger': {}, 'Rain': {'overlapTrigger': '.'}}}");
  rain.Spawn(settings, Hit());
  world.Run(1.2);
  EXPECT_EQ(Hits(*enemies[0]), 2);
  EXPECT_TRUE(rain.Released());
}

TEST_F(SkillObjects, ArrowsStopFallingWhenTheirArcherDies) {
  auto enemies = Enemies({20});
  auto& rain = *MakeTemplate(
                    "{'components': {'OverlapBoxTrigger': {'size': [60, 60]}, "
                    "'RainOfArrows': {'overlapTrigger': '.'}}}")
                    .Create()
                    .Get<RainOfArrows>();
  rain.Spawn({20, 20}, caster, 1, 5, 0.2f, {});
  world.Run(1);
  // The count must be above 0 before the archer dies, or the limit below would also hold for a
  // rain that never hit anything.
  const int before = Hits(*enemies[0]);
  EXPECT_GT(before, 0);
  caster.Damageable()->AbsoluteKill();
  world.Run(2);
  EXPECT_LE(Hits(*enemies[0]), before + 3) << "only the arrows in the air still land";
  EXPECT_FALSE(rain.Object().IsActive());
}

TEST_F(SkillObjects, AChainStrikesEachEnemyOnce) {
  auto enemies = Enemies({40, 80, 120, 160});
  // This object is nearer than the enemies, but the lightning must ignore it, because it is no
  // character.
  MakeTemplate("{'layer': 7, 'components': {'BoxCollider': {}, 'PracticeTarget': {}}}")
      .CreateAt({20, 20});
  engine::Template& bolt = MakeTemplate(R"({'name': 'bolt', 'components': {'SpriteRenderer': {},
      'Stretcher': {'spriteRenderer': '.'}, 'OverlapBoxTrigger': {'size': [100, 40]},
      'ChainLightning': {'stretcher': '.', 'overlapTrigger': '.'}}})");
  auto& first = Pooler::GetObject(engine::TemplateOf<ChainLightning>(&bolt));
  first.Object().SetPosition({0, 20});
  // The 2 is the number of jumps after the first strike: the lightning hits the enemy at 40, jumps
  // to 80 and 120, and spares the one at 160. The chain carries the template from which further
  // bolts are made.
  ChainLightning::Chain chain{engine::TemplateOf<ChainLightning>(&bolt), Hit(), 2};
  first.Initialize(chain, caster.Object().Position());
  world.Run(2);
  EXPECT_EQ(Hits(*enemies[0]), 1);
  EXPECT_EQ(Hits(*enemies[1]), 1);
  EXPECT_EQ(Hits(*enemies[2]), 1);
  EXPECT_EQ(Hits(*enemies[3]), 0);
}

TEST_F(SkillObjects, EffectsOfAZoneEndWithTheZone) {
  auto enemies = Enemies({30});
  // The zone is a child of its owner, and its position is relative: -500 + 530 puts it at x = 30,
  // on the enemy, while the owner stays far away.
  auto& owner = MakeFighter({-500, 20}, Side::Ruvira,
                            R"({'name': 'Zone', 'layer': 10, 'position': [530, 0], 'components': {
      'BoxCollider': {'size': [60, 60], 'trigger': true}, 'ZoneEffector': {'owner': '..'}}})");
  float speed = enemies[0]->Stats().movementSpeed.Value();
  world.Run(3.5);
  EXPECT_NEAR(enemies[0]->Stats().movementSpeed.Value(), speed * 0.35f, 0.1f);
  EXPECT_EQ(enemies[0]->Effectable().ActiveEffects().size(), 3u);
  // Switching the zone off must restore the speed within two frames, without waiting for the
  // effects to run out.
  owner.Object().Find("Zone")->SetActive(false);
  world.Frames(2);
  EXPECT_NEAR(enemies[0]->Stats().movementSpeed.Value(), speed, 0.1f);
}

TEST_F(SkillObjects, AWebStaysWhereItWasSpunUntilItsOwnerDies) {
  auto enemies = Enemies({60});
  auto& owner = MakeFighter({0, 20}, Side::Ruvira,
                            R"({'name': 'Web', 'layer': 11, 'position': [60, 0], 'components': {
      'BoxCollider': {'offset': [0, 8], 'size': [60, 14], 'trigger': true},
      'ZoneEffector': {'owner': '..'}, 'SpunWeb': {'owner': '..'}}})");
  const float speed = enemies[0]->Stats().movementSpeed.Value();
  world.Run(0.2);
  // A child normally moves with its parent, which would take the web to x = -340. The enemy at 60
  // must still be slowed a second later, so the web has to hold its own place.
  owner.Object().SetPosition({-400, 20});
  world.Run(1);
  EXPECT_NEAR(enemies[0]->Stats().movementSpeed.Value(), speed * 0.35f, 0.1f);
  owner.Damageable()->AbsoluteKill();
  world.Run(0.2);
  EXPECT_NEAR(enemies[0]->Stats().movementSpeed.Value(), speed, 0.1f);
}

TEST_F(SkillObjects, AMeteorReportsItsArrival) {
  auto& meteor = Take<GuidedProjectile>(
      "{'active': false, 'components': {'GuidedProjectile': {'disableObjectIn': 0.5}}}");
  int arrived = 0;
  // Falling 500 at speed 500 takes 1 second, so the callback is due between the checks at 0.9 and
  // 1.1. The object then stays for another 0.5 seconds and must be released by 1.7.
  meteor.Spawn({0, 500}, {0, 0}, 500, [&arrived] { ++arrived; });
  EXPECT_NEAR(meteor.Object().Rotation(), -90, 0.1);
  world.Run(0.9);
  EXPECT_EQ(arrived, 0);
  world.Run(0.2);
  EXPECT_EQ(arrived, 1);
  world.Run(0.6);
  EXPECT_TRUE(meteor.Released());
}

TEST_F(SkillObjects, AMarkerFadesInAndOut) {
  auto& marker = Take<ZoneMarker>(
      "{'active': false, 'components': {'SpriteRenderer': {}, 'ZoneMarker': {'spriteRenderer': "
      "'.'}}}");
  // This is a reference into the renderer, so each check below reads the current value.
  auto& alpha = marker.Object().Get<engine::SpriteRenderer>()->color.a;
  marker.Initialize({100, 8}, {0, 0}, nullptr, {1, 1}, {0, 0, 1, 0.5f});
  EXPECT_EQ(alpha, 0);
  world.Run(0.3);
  EXPECT_EQ(alpha, 1);
  marker.Despawn();
  world.Run(0.1);
  // Half of the opacity is gone after 0.1 seconds, so the whole fade takes about 0.2. The
  // tolerance leaves room for a frame more or less.
  EXPECT_NEAR(alpha, 0.5f, 0.11f);
  world.Run(0.2);
  EXPECT_TRUE(marker.Released());
}

}  // namespace game
