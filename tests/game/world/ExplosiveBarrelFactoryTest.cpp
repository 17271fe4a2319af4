/*
 * Checks that a factory asset, given a parent and a position, makes a living barrel from the
 * template it names, as a child of that parent and at that position.
 */
#include "game/world/deprecated/Factory.h"
#include "game/world/mechanisms/ExplosiveBarrel.h"
#include "tests/game/ArenaTest.h"

namespace game {

struct ExplosiveBarrelFactoryTest : ArenaTest {};

TEST_F(ExplosiveBarrelFactoryTest, MakesBarrelsOfItsTemplate) {
  AddContent("test/blast", R"({'components': {
      'OverlapBoxTrigger': {}, 'ExplosionV2': {'overlapTrigger': '.'}}})");
  // The path "." points to the object itself, so the keg's own Body serves as its rigidbody.
  AddContent("test/keg", R"({'components': {'BoxCollider': {}, 'Body': {}, 'ExplosiveBarrel': {
      'rigidbody': '.', 'spawnPoint': '.', 'explosionTemplate': 'test/blast'}}})");
  AddContent("test/kegs", "{'$class': 'ExplosiveBarrelFactory', 'template': 'test/keg'}");
  auto& yard = world.scene.Create("yard");
  IRespawnable& made = assets.Get<Factory>("test/kegs")->Get(yard, {300, 30});
  // Get() returns only an IRespawnable. If the object is of another class, this cast throws
  // std::bad_cast and the test fails here.
  auto& barrel = dynamic_cast<ExplosiveBarrel&>(made);
  EXPECT_TRUE(barrel.IsAlive());
  EXPECT_EQ(barrel.Object().Parent(), &yard);
  EXPECT_EQ(barrel.Object().Position(), engine::Vector2(300, 30));
}

}  // namespace game
