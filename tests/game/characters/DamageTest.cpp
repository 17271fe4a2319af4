/*
 * Fires pooled projectiles, explosions and burning areas at fighters that float in place, then
 * counts the hits from the health they lost. Objects come from the Pooler, get their settings
 * through chained calls and start with Spawn, so settings must come before Spawn. Because the pool
 * hands out used objects again, several tests check that nothing from an earlier use remains.
 */
#include "game/characters/damage/AffectedArea.h"
#include "game/characters/damage/Explosion.h"
#include "game/characters/damage/Projectile.h"
#include "game/foundation/Pools.h"
#include "tests/game/ArenaTest.h"

namespace game {

// Tests what skills put into the world to hurt enemies: projectiles, explosions and burning ground.
// No hit is evaded, and each takes 10 health.
class Damage : public ArenaTest {
 protected:
  Damage() { world.Make<Pooler>("pool"); }

  // There is no ground in this fixture, so without this change to gravity the targets would fall
  // out of the line of fire.
  Character& MakeTarget(engine::Vector2 position, Side side = Side::Wild) {
    Character& target = MakeFighter(position, side);
    target.Walk()->Body().SetGravityScale(0);
    return target;
  }
  HitData MakeHit() { return HitData(10, DamageType::Physic, &shooter); }
  // Works only while each hit costs 10 health: a loss of 20 counts as 2 hits. Rounding absorbs
  // small errors of floating-point numbers.
  int HitsOn(const Character& target) {
    return static_cast<int>(std::lround(LostHealth(target) / 10));
  }

  Character& shooter = MakeTarget({-500, 0}, Side::Ruvira);
  engine::TemplateOf<Projectile> arrow{&MakeTemplate(arrowText)};
  engine::TemplateOf<Explosion> blast{&MakeTemplate(R"({'name': 'blast', 'layer': 10,
    'components': {
      'CircleCollider': {'radius': 30, 'trigger': true},
      'Explosion': {'collider': '.', 'soundKey': ''}}})")};
  engine::TemplateOf<AffectedArea> fire{&MakeTemplate(R"({'name': 'fire', 'components': {
      'OverlapBoxTrigger': {'size': [60, 60]},
      'AffectedArea': {'overlapTrigger': '.'}}})")};
};

// Piercing 1 lets the arrow pass one enemy and end at the next. The dead fighter at 70 and the
// friend at 90 use up nothing, so the arrow ends at 110. In 0.5 seconds it could fly 250 units, so
// only being used up keeps it from the enemy at 130.
TEST_F(Damage, ProjectilesPierceUntilTheyAreUsedUp) {
  auto& first = MakeTarget({50, 0});
  auto& dead = MakeTarget({70, 0});
  auto& friendly = MakeTarget({90, 0}, Side::Ruvira);
  auto& second = MakeTarget({110, 0});
  auto& third = MakeTarget({130, 0});
  world.Frames(1);
  dead.Damageable()->AbsoluteKill();
  auto& flying = Pooler::GetObject(arrow);
  flying.SetDamageable().SetPiercing(1).Spawn(MakeHit(), {0, 0}, {500, 0});
  EXPECT_FLOAT_EQ(Projectile::GetAutoLifeTime({200, 0}), 1.875f);
  world.Run(0.5);
  EXPECT_EQ(HitsOn(first), 1);
  EXPECT_EQ(HitsOn(friendly), 0);
  EXPECT_EQ(HitsOn(second), 1);
  EXPECT_EQ(HitsOn(third), 0);
  EXPECT_FALSE(flying.Object().IsActive());

  // The pool reuses the arrow of the first shot. The settings of that shot, such as SetPiercing,
  // must be gone, so the ground stops the arrow. After SetGhost(true), the arrow flies through
  // everything.
  MakeGround({0, 200}, {20, 40});
  auto& again = Pooler::GetObject(arrow);
  EXPECT_EQ(&again, &flying);
  again.SetDamageable().Spawn(MakeHit(), {-50, 200}, {500, 0});
  world.Run(0.3);
  EXPECT_FALSE(again.InUse());
  // The arrow went back to the pool when it hit the ground. The test reuses it directly instead of
  // asking the pool, so it has to activate the object itself.
  again.Object().SetActive(true);
  again.SetDamageable().SetGhost(true).Spawn(MakeHit(), {-50, 200}, {500, 0});
  world.Run(0.3);
  EXPECT_TRUE(again.InUse());
}

TEST_F(Damage, ProjectilesRiseThroughPlatformsAndFallOntoThem) {
  MakeGround({0, 50}, {200, 16}).SetOneWay(true);
  for (const float speed : {200.0f, 450.0f, 500.0f, 550.0f}) {
    auto& rising = Pooler::GetObject(arrow);
    auto& falling = Pooler::GetObject(arrow);
    rising.SetDamageable().Spawn(MakeHit(), {0, 0}, {0, speed}, 1.0f);
    falling.SetDamageable().Spawn(MakeHit(), {50, 100}, {0, -speed}, 1.0f);
    world.Run(0.5);
    EXPECT_TRUE(rising.InUse()) << speed;
    EXPECT_FALSE(falling.InUse()) << speed;
    // The falling arrow has already ended by itself, but this one is still flying and must be
    // given back by hand.
    rising.EndPool();
  }
}

TEST_F(Damage, ProjectilesAreThrownComeBackAndAim) {
  auto& thrown = Pooler::GetObject(arrow);
  thrown.SetDamageable().SetScatter().Spawn(MakeHit(), {0, 300}, {100, 100});
  world.Run(1);
  EXPECT_LT(thrown.Object().Position().y, 290);
  EXPECT_LT(thrown.Object().Rotation(), -45) << "a thrown projectile turns along its arc";
  thrown.EndPool();

  engine::Vector2 end;
  auto& returning = Pooler::GetObject(arrow);
  returning.SetDamageable()
      .SetReturnable(true, 0.5f)
      .SetDespawnCallback([&end](engine::Vector2 tip) { end = tip; })
      .Spawn(MakeHit(), shooter.Object().Position(), {200, 0});
  world.Run(0.7);
  // The shooter moves while the arrow is under way. The arrow must return to where he is now, not
  // to where it was fired.
  shooter.Object().SetPosition({-400, 100});
  world.Run(3);
  EXPECT_FALSE(returning.InUse());
  EXPECT_LT(Distance(end, {-400, 100}), 8);

  auto& target = MakeTarget({200, 100});
  auto& aiming = Pooler::GetObject(arrow);
  // The target is 100 units above the line of the shot, so the arrow can hit only if it turns
  // towards it.
  aiming.SetDamageable().WithAiming(200, 400).Spawn(MakeHit(), {50, 0}, {200, 0}, 5.0f);
  world.Run(3);
  EXPECT_EQ(HitsOn(target), 1);
}

// An arrow that flies left is turned by 180 degrees, which would show its picture upside down. A
// vertical scale of -1 corrects that. Straight down doesn't count as left.
TEST_F(Damage, ProjectilesMirrorTheirSpriteWhenTheyFlyLeft) {
  struct {
    engine::Vector2 velocity;
    float scaleY;
  } cases[] = {{{-100, 0}, -1}, {{0, -100}, 1}, {{100, 0}, 1}};
  for (auto [velocity, scaleY] : cases) {
    auto& flying = Pooler::GetObject(arrow);
    flying.SetDamageable().SetFlipOnRotation().Spawn(MakeHit(), {0, 900}, velocity);
    EXPECT_EQ(flying.Object().LocalScale().y, scaleY);
    flying.EndPool();
    // The mirroring must end with the flight, or the next user of this pooled arrow would inherit
    // it.
    EXPECT_EQ(flying.Object().LocalScale().y, 1);
  }
}

TEST_F(Damage, ExplosionsThatShareAnIgnoreListHitOnce) {
  auto& enemy = MakeTarget({0, 0});
  auto& late = MakeTarget({100, 0});
  auto& friendly = MakeTarget({0, 0}, Side::Ruvira);
  world.Frames(1);
  auto& single = Pooler::GetObject(blast);
  single.Spawn(MakeHit(), {0, 0});
  world.Frames(2);
  enemy.Walk()->Flip();
  world.Run(0.4);
  // This fighter was outside the radius of 30 during the blast and enters it only now.
  late.Object().SetPosition({0, 0});
  world.Run(0.2);
  EXPECT_EQ(HitsOn(enemy), 1) << "turning round inside is no second contact";
  EXPECT_EQ(HitsOn(late), 0) << "only the animation is left";
  EXPECT_EQ(HitsOn(friendly), 0);
  EXPECT_TRUE(single.Object().IsActive());
  world.Run(0.5);
  EXPECT_FALSE(single.Object().IsActive());

  IgnoreList list = std::make_shared<IgnoreList::element_type>();
  for (int i = 0; i < 2; ++i) {
    Pooler::GetObject(blast).SetIgnoreList(list).Spawn(MakeHit(), {0, 0});
  }
  world.Run(0.2);
  // One hit is from the single explosion above. The two with the common list add only one more,
  // where separate lists would give 3.
  EXPECT_EQ(HitsOn(enemy), 2);
}

TEST_F(Damage, BurningGroundHitsEnemiesAgainAndAgain) {
  auto& enemy = MakeTarget({0, 0});
  auto& friendly = MakeTarget({0, 0}, Side::Ruvira);
  world.Frames(1);
  auto& area = Pooler::GetObject(fire);
  area.SetPosition({0, 0}).Spawn(MakeHit(), 0.5f, 2);
  // Frames of 0.125 seconds are exact in binary, so the times add up without rounding and the
  // frame numbers below are reliable.
  world.Frames(3, 0.125);
  EXPECT_EQ(HitsOn(enemy), 0);
  std::vector<int> hitOn;
  int before = 0;
  for (int frame = 1; frame <= 20; ++frame) {
    world.Frames(1, 0.125);
    if (HitsOn(enemy) > before) hitOn.push_back(frame);
    before = HitsOn(enemy);
  }
  // Counted from the spawn, the first hit falls in the fourth frame, after 0.5 seconds, and the
  // others follow five frames apart.
  EXPECT_EQ(hitOn, (std::vector{1, 6, 11, 16}));
  EXPECT_EQ(HitsOn(friendly), 0);
  world.Run(0.6);
  EXPECT_FALSE(area.Object().IsActive());
}

// A dead attacker still exists as an object, while a destroyed one is gone. The fire has to notice
// both.
TEST_F(Damage, BurningGroundEndsWhenItsAttackerDies) {
  for (bool destroyed : {false, true}) {
    auto& enemy = MakeTarget({0, 0});
    auto& arsonist = MakeTarget({-500, 0}, Side::Ruvira);
    world.Frames(1);
    auto& area = Pooler::GetObject(fire);
    area.Spawn(HitData(10, DamageType::Physic, &arsonist), 0.2f, 5);
    world.Run(0.6);
    EXPECT_EQ(HitsOn(enemy), 1);
    destroyed ? arsonist.Object().Destroy() : arsonist.Damageable()->AbsoluteKill();
    world.Run(0.6);
    EXPECT_EQ(HitsOn(enemy), 1);
    EXPECT_FALSE(area.Object().IsActive());
    // The enemies of both rounds stand at the same place, so this one must go before the next is
    // made.
    enemy.Object().Destroy();
  }
  // The fire above ends with its attacker. But the fire of a trap never had an attacker, so it must
  // go on burning.
  auto& enemy = MakeTarget({0, 0});
  Pooler::GetObject(fire).Spawn(HitData(10, DamageType::Physic, nullptr), 0.2f, 5);
  world.Run(0.9);
  EXPECT_EQ(HitsOn(enemy), 2);
}

TEST_F(Damage, BurningGroundThatEndsEarlyForgetsItsIgnoreList) {
  auto& enemy = MakeTarget({0, 0});
  world.Frames(1);
  IgnoreList spared = std::make_shared<IgnoreList::element_type>();
  spared->push_back(enemy.Damageable());
  auto& area = Pooler::GetObject(fire);
  area.SetIgnoreList(spared).Spawn(MakeHit(), 0.5f, 2);
  world.Run(0.8);
  EXPECT_EQ(HitsOn(enemy), 0);
  // Switching the object off ends the fire before its time is up. The list must be dropped on this
  // path too, or the second fire would spare the enemy as well.
  area.Object().SetActive(false);
  area.Spawn(MakeHit(), 0.5f, 2);
  world.Run(0.8);
  EXPECT_EQ(HitsOn(enemy), 1);
}

// The archer is destroyed right after the shot, so the arrow can't ask him for his side when it
// meets somebody. It must still pass the friend at 100 and hit the enemy at 150. Being returnable,
// it also loses the one it would fly back to.
TEST_F(Damage, ArrowsKeepTheSideOfAnArcherWhoIsGone) {
  auto& friendly = MakeTarget({100, 0}, Side::Ruvira);
  auto& enemy = MakeTarget({150, 0});
  world.Frames(1);
  auto& flying = Pooler::GetObject(arrow);
  flying.SetDamageable().SetReturnable(true, 1).Spawn(MakeHit(), {0, 0}, {300, 0});
  shooter.Object().Destroy();
  world.Run(1);
  EXPECT_EQ(HitsOn(friendly), 0);
  EXPECT_EQ(HitsOn(enemy), 1);
}

}  // namespace game
