/*
 * Checks how a homing missile steers and what ends its flight. A helper launches it with a fixed
 * speed and a sight box that the test chooses: a wide one lets it find an enemy, a tiny one keeps
 * it on its course. The reference to the missile turns false once it is gone.
 */
#include "game/skills/deprecated/HomingProjectile.h"
#include "tests/game/skills/CasterTest.h"

namespace game {

class HomingProjectileTest : public CasterTest {
 protected:
  HomingProjectile& Launch(float rotation, const std::string& sees) {
    HomingProjectile::Builder builder(engine::TemplateOf<HomingProjectile>(&MakeTemplate(
        R"({'name': 'missile', 'layer': 10, 'components': {
        'CircleCollider': {'radius': 4, 'trigger': true},
        'Body': {'gravityScale': 0, 'fixedRotation': false},
        'OverlapBoxTrigger': {'size': )" +
        sees + R"(},
        'HomingProjectile': {'body': '.', 'targetTrigger': '.'}}})")));
    builder.position = {0, 100};
    builder.rotation = rotation;
    builder.speed = 200;
    builder.rotateSpeed = 400;
    builder.hitData = {&caster, 1, AttackType::Range, DamageType::Physic};
    return builder.Build();
  }

  Character& caster = MakeFighter({0, 20}, Side::Ruvira);
};

TEST_F(HomingProjectileTest, SteersTowardsAnEnemy) {
  MakeGround({0, -50}, {4000, 100});
  auto& enemy = MakeFighter({200, 20}, Side::Wild);
  world.Frames(1);
  // Rotation 40 points up and to the right, but the enemy is below the start, so a hit proves that
  // the missile has turned.
  engine::Ref<HomingProjectile> missile = &Launch(40, "[800, 400]");
  world.Run(3);
  EXPECT_NEAR(LostHealth(enemy), 100, 1);
  EXPECT_FALSE(missile);
}

TEST_F(HomingProjectileTest, FliesThroughPlatformsAndEndsAtTheGround) {
  MakeTemplate("{'layer': 7, 'components': {'BoxCollider': {}, 'PracticeTarget': {}}}")
      .CreateAt({0, 150});
  MakeGround({0, 200}, {100, 10}).SetOneWay(true);
  MakeGround({0, 300}, {100, 10});
  engine::Ref<HomingProjectile> missile = &Launch(90, "[1, 1]");
  world.Run(0.8);
  ASSERT_TRUE(missile);
  // At speed 200, the missile climbs 160 in 0.8 seconds, from 100 to about 260: past the platform
  // at 200, short of the ground at 300.
  EXPECT_GT(missile->Object().Position().y, 240);
  world.Run(0.5);
  EXPECT_FALSE(missile);
}

}  // namespace game
