/*
 * Lets fighters enter, leave and fall into trigger zones of water, and checks their air, the
 * splashes and the waves. Gravity is switched off for most of them, so that they stay where a test
 * puts them. After each move the world must run, because contact with the water is noticed only in
 * a frame.
 */
#include "game/characters/actors/Head.h"
#include "game/characters/stats/StatName.h"
#include "game/world/WaterSurface.h"
#include "tests/game/ArenaTest.h"

namespace game {

class Waters : public ArenaTest {
 protected:
  void MakeWater(engine::Vector2 center) {
    MakeTemplate(R"({'layer': 4, 'components': {
        'BoxCollider': {'size': [200, 100], 'trigger': true}, 'Water': {}}})")
        .CreateAt(center);
  }
  // Creates a character that hangs in the air. Its head is 15 units above its middle.
  Character& MakeDiver(engine::Vector2 position) {
    auto& diver = MakeFighter(position, Side::Ruvira, R"({'name': 'Head', 'layer': 5,
        'position': [0, 15], 'components': {
          'BoxCollider': {'size': [2, 2], 'trigger': true}, 'Head': {'owner': '..'}}})");
    diver.Walk()->Body().SetGravityScale(0);
    diver.Stats().AddModifier(StatName::Oxygen, 100, ModifierType::Flat);
    return diver;
  }
};

TEST_F(Waters, MayOverlap) {
  struct Changes : engine::Tracked {
    std::vector<bool> all;
    void Note(bool inWater) { all.push_back(inWater); }
  } changes;
  MakeWater({0, 0});
  MakeWater({150, 0});
  auto& swimmer = MakeFighter({-300, 0});
  swimmer.Walk()->Body().SetGravityScale(0);
  swimmer.Object().Get<Waterable>()->Changed.Add(&changes, &Changes::Note);
  // The waters reach from -100 to 100 and from 50 to 250, so the stops lie in the first, in both
  // and in the second. Going from one to the other must not raise Changed again.
  for (float x : {0.0f, 80.0f, 200.0f}) {
    swimmer.Object().SetPosition({x, 0});
    world.Frames(2);
    EXPECT_TRUE(swimmer.Walk()->InWater());
    EXPECT_EQ(changes.all, std::vector{true}) << x;
  }
  swimmer.Object().SetPosition({400, 0});
  world.Frames(2);
  EXPECT_FALSE(swimmer.Walk()->InWater());
}

TEST_F(Waters, TakeTheAirOfDivers) {
  MakeWater({0, 0});
  auto& diver = MakeDiver({0, 50});  // in the water up to the chest
  Head& head = *diver.Object().GetInChildren<Head>();
  world.Run(1);
  EXPECT_TRUE(diver.Walk()->InWater());
  EXPECT_EQ(head.CurrentAir(), 100);

  diver.Object().SetPosition({0, 0});
  // The head is now under water and loses 10 air per second.
  world.Run(5);
  EXPECT_NEAR(head.CurrentAir(), 50, 1);
  // A higher maximum keeps the share of air: 50 of 100 becomes 75 of 150.
  diver.Stats().AddModifier(StatName::Oxygen, 50, ModifierType::Flat);
  EXPECT_NEAR(head.CurrentAir(), 75, 1.5);
  EXPECT_EQ(head.MaxAir(), 150);
  // 75 air last 7.5 seconds, so the air has just run out and no health is lost yet.
  world.Run(7.7);
  EXPECT_EQ(head.CurrentAir(), 0);
  EXPECT_EQ(LostHealth(diver), 0);
  world.Run(2.1);
  EXPECT_NEAR(LostHealth(diver), 200, 1) << "a tenth of the health each second";

  diver.Object().SetPosition({0, 200});
  world.Run(1);
  EXPECT_NEAR(head.CurrentAir(), 52.5, 2);
  world.Run(3);
  EXPECT_EQ(head.CurrentAir(), 150);

  diver.Object().SetPosition({0, 0});
  // Uses up all 150 air before the death. Without new air, the 5 seconds after the resurrection
  // would cost health.
  world.Run(15);
  diver.Stats().health.AbsoluteKill();
  diver.Stats().health.Resurrect();
  world.Run(5);
  EXPECT_EQ(LostHealth(diver), 0) << "a character that is resurrected under water has air";
}

TEST_F(Waters, SplashOneAfterTheOther) {
  auto& zone = MakeTemplate(R"({'layer': 4, 'scale': [3, 1], 'components': {
      'BoxCollider': {'size': [100, 20], 'trigger': true},
      'WaterSplashZone': {'splashes': ['A', 'B']}},
      'children': [{'name': 'A', 'active': false}, {'name': 'B', 'active': false}]})")
                   .CreateAt({0, 0});
  world.Frames(1);
  // The splashes take turns, so the third stone gets A again, moved to its own x. The zone is
  // stretched threefold, but a splash must keep the scale 1.
  for (const auto& [name, x] : {std::pair{"A", 10.0f}, {"B", 40.0f}, {"A", 70.0f}}) {
    auto& stone = MakeFighter({x, 0});
    world.Frames(1);
    engine::SceneObject& splash = *zone.Find(name);
    EXPECT_TRUE(splash.IsActive());
    EXPECT_EQ(splash.Position().x, x);
    EXPECT_EQ(splash.Scale(), (engine::Vector2{1, 1}));
    stone.Object().Destroy();
    world.Frames(1);
  }
}

TEST_F(Waters, MakeWavesThatCalmDown) {
  auto& bone = MakeTemplate(R"({'layer': 4, 'components': {
      'BoxCollider': {'size': [20, 4], 'trigger': true}, 'Body': {'gravityScale': 0, 'drag': 3},
      'WaterBone': {'collider': '.', 'body': '.', 'touchVelocity': [0, 40]}}})")
                   .CreateAt({0, 0});
  // Looks at the bone after each of the 50 frames per second, since it may have swung back up by
  // the end.
  auto lowestIn = [&](double seconds) {
    float lowest = 0;
    for (int i = 0; i < seconds * 50; ++i) {
      world.Frames(1);
      lowest = std::min(lowest, bone.Position().y);
    }
    return lowest;
  };
  auto& resting = MakeFighter({0, 21});
  resting.Walk()->Body().SetGravityScale(0);
  EXPECT_EQ(lowestIn(0.5), 0) << "a body that doesn't move makes no waves";
  resting.Object().Destroy();
  // This fighter keeps its gravity and falls onto the bone, unlike the resting one.
  MakeFighter({0, 60});
  EXPECT_LT(lowestIn(1), -2);
  world.Run(4);
  EXPECT_NEAR(bone.Position().y, 0, 0.5);
}

}  // namespace game
