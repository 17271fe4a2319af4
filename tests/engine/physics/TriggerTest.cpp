#include "tests/engine/physics/PhysicsTest.h"

namespace engine {

TEST_F(PhysicsTest, TriggersFollowTheirRules) {
  struct Case {
    const char* what;
    std::function<void(BoxCollider& zone, BoxCollider& guest)> act;
    std::string heard;
    std::string heardIfDynamic = "";  // besides
  };
  auto turn = [](BoxCollider&, BoxCollider& guest) { guest.Object().SetLocalScale({-1, 1}); };
  const Case cases[] = {
      {"nothing happens", [](auto&, auto&) {}, ""},
      {"guest switched off", [](auto&, auto& guest) { guest.SetEnabled(false); }, "-guest "},
      {"zone switched off", [](auto& zone, auto&) { zone.SetEnabled(false); }, "-guest "},
      {"off and on again on top",
       [](auto& zone, auto&) {
         zone.SetEnabled(false);
         zone.SetEnabled(true);
       },
       "-guest +guest "},
      {"guest's object deactivated", [](auto&, auto& guest) { guest.Object().SetActive(false); },
       "-guest "},
      {"guest destroyed", [](auto&, auto& guest) { guest.Object().Destroy(); }, "-guest "},
      {"turned round on the spot", turn, ""},
      {"moved to a layer that doesn't meet", [](auto&, auto& guest) { guest.Object().SetLayer(9); },
       "-guest "},
      {"put elsewhere",
       [](auto&, auto& guest) {
         guest.Object().SetPosition({500, 0});
       },
       "-guest "},
      {"no trigger any more", [](auto& zone, auto&) { zone.SetTrigger(false); }, "-guest ",
       "(guest "},
  };
  physics.SetMeet(0, 9, false);
  for (BodyKind kind : {BodyKind::Static, BodyKind::Kinematic, BodyKind::Dynamic}) {
    for (const auto& [what, act, heard, besides] : cases) {
      SCOPED_TRACE(std::string(what) + ", " + std::string(NameOf(kind)));
      auto& zone = MakeBox("zone", {0, 0}, {20, 20}, true);
      auto& witness = zone.Object().Add<Witness>();
      auto& guest = MakeBox("guest", {5, 0}, {10, 10});
      auto& other = guest.Object().Add<Witness>();
      GiveBody(guest, kind);
      world.Frames(2);
      EXPECT_EQ(Take(witness), "+guest ");
      EXPECT_EQ(Take(other), "+zone ");
      act(zone, guest);
      world.Frames(2);
      EXPECT_EQ(Take(witness), heard + (kind == BodyKind::Dynamic ? besides : ""));
      world.scene.Clear();
    }
  }
}

TEST_F(PhysicsTest, TriggersMeetStaticGroundAndEachOther) {
  auto& zone = MakeBox("zone", {0, 0}, {20, 20}, true);
  auto& witness = zone.Object().Add<Witness>();
  MakeBox("ground", {0, -15}, {100, 20});
  MakeBox("near", {0, 10.2f + 10}, {100, 20});  // a hair's breadth away
  MakeBox("trigger", {5, 5}, {4, 4}, true);
  world.Frames(1);
  EXPECT_EQ(witness.log, "+ground +trigger ");
}

TEST_F(PhysicsTest, NoticesComeOneAtATimeAndStopWhenSwitchedOff) {
  auto& mine = MakeBox("mine", {0, 0}, {20, 20}, true);
  auto& witness = mine.Object().Add<Witness>();
  witness.onEnter = [&](Collider&) { mine.Object().SetActive(false); };
  MakeBox("first", {5, 0}, {10, 10});
  auto& second = MakeBox("second", {-5, 0}, {10, 10});
  auto& secondWitness = second.Object().Add<Witness>();
  world.Frames(3);
  // Only what had been told begins and ends.
  EXPECT_EQ(witness.log, "+first -first ");
  EXPECT_EQ(secondWitness.log, "");
}

// As solid things and as triggers, from many starts: never through a wall of one cell, and never
// into what stands right behind it.
TEST_F(PhysicsTest, FastProjectilesHitTheWallFirst) {
  for (bool trigger : {true, false}) {
    for (int i = 0; i < 60; ++i) {
      SCOPED_TRACE(i);
      MakeBox("wall", {200, 0}, {16, 100});
      auto& fighter = MakeBox("fighter", {200 + 8 + 7, 0}, {14, 30});
      GiveBody(fighter, BodyKind::Dynamic);
      auto& arrow = MakeBox("arrow", {static_cast<float>(i) * 0.7f, 0}, {8, 2}, trigger);
      auto& witness = arrow.Object().Add<Witness>();
      witness.onEnter = [&arrow](Collider&) { arrow.Object().SetActive(false); };
      GiveBody(arrow, BodyKind::Dynamic).SetVelocity({1000, 0});
      world.Frames(15);
      EXPECT_EQ(witness.log.substr(0, 6), trigger ? "+wall " : "(wall ");
      EXPECT_EQ(witness.log.find("fighter"), std::string::npos);
      EXPECT_LT(arrow.Object().Position().x, trigger ? 215 : 200);
      world.scene.Clear();
    }
  }
}

}  // namespace engine
