/*
 * Checks bodies, joints, contacts and layers by running the simulation and comparing where things
 * end up. The fixture supplies the world, boxes and bodies. One call of Frames(1) advances physics
 * by a step of 0.02 seconds, and the expected numbers rest on that. Where contacts matter, a
 * Witness on the object logs them: "(" and a name when a contact begins, ")" and a name when it
 * ends.
 */
#include "engine/physics/Joints.h"
#include "tests/engine/physics/PhysicsTest.h"

namespace engine {

TEST_F(PhysicsTest, BodiesFollowGravityDragAndVelocity) {
  auto& stone = MakeBox("stone", {0, 0}, {10, 10});
  Body& body = GiveBody(stone, BodyKind::Dynamic, 30);
  body.SetDrag(12);
  world.Frames(1);
  // Gravity is added first, then drag divides the speed: -9.81 * 30 * 0.02 = -5.886, and -5.886 /
  // 1.24 is about -4.75.
  EXPECT_NEAR(body.Velocity().y, -9.81f * 30 * 0.02f / (1 + 0.02f * 12), 1e-2);
  body.Object().SetActive(false);
  // Values set while the object is inactive must apply once it is active again. Ten steps at 50
  // units per second make 10 units, hence 510.
  body.SetVelocity({50, 0});
  body.SetGravityScale(0);
  body.SetDrag(0);
  stone.Object().SetPosition({500, 0});
  body.Object().SetActive(true);
  world.Frames(10);
  EXPECT_NEAR(stone.Object().Position().x, 510, 0.01);
  EXPECT_EQ(stone.Object().Position().y, 0);

  auto& weightless = world.Make<Body>();
  weightless.SetGravityScale(30);
  world.Frames(1);
  EXPECT_NEAR(weightless.Velocity().y, -9.81f * 30 * 0.02f, 1e-2)
      << "a body without a collider falls, too";

  auto& lift = MakeBox("lift", {0, -100}, {10, 10});
  Body& carried = GiveBody(lift, BodyKind::Kinematic);
  carried.MoveTo({30, -100});
  carried.RotateTo(90);
  // One frame more than the move needs, to see that the lift stays at its target.
  world.Frames(2);
  EXPECT_NEAR(lift.Object().Position().x, 30, 0.01);
  EXPECT_NEAR(lift.Object().Rotation(), 90, 0.01);
}

TEST_F(PhysicsTest, JointsHold) {
  auto& swing = MakeBox("swing", {50, 0}, {10, 10});
  Body& body = GiveBody(swing, BodyKind::Dynamic, 30);
  // The box must turn as it swings. With a fixed rotation, the hinge would hold its centre at {50,
  // 0}.
  body.SetFixedRotation(false);
  // The anchor is relative to the box: 50 - 50 = 0, so the hinge sits at the origin and the centre
  // stays 50 units away from it.
  swing.Object().Add<HingeJoint>([](HingeJoint& hinge) { hinge.anchor = {-50, 0}; });
  world.Run(1);
  EXPECT_NEAR(swing.Object().Position().Length(), 50, 1);
  EXPECT_LT(swing.Object().Position().y, -10);
  swing.Object().Get<HingeJoint>()->Destroy();
  world.Run(2);
  EXPECT_GT(swing.Object().Position().Length(), 100);
}

TEST_F(PhysicsTest, APauseDrawsNobodyInsideTheGround) {
  struct Pauser : Tracked {
    void Pause() { World::Current().clock.SetScale(0); }
  } pauser;
  MakeBox("ground", {0, -10}, {100, 20});
  auto& crate = MakeBox("crate", {0, 105}, {10, 10});
  // At this speed, the 100 units down to the ground take at most 0.25 seconds. The 20 rounds let
  // more time than that pass, so they include the landing.
  GiveBody(crate, BodyKind::Dynamic).SetVelocity({0, -400});
  world.Input.Add(&pauser, &Pauser::Pause);
  for (int frame = 0; frame < 20; ++frame) {
    // Not a multiple of the physics step, so frames end between two steps, where the drawn
    // position differs from the physical one.
    constexpr double seconds = 1.0 / 30;
    world.Frame(seconds);
    // The crate rests at 5, half its height. The check leaves half a unit of tolerance.
    EXPECT_GT(crate.Object().DrawnPosition().y, 4.5);
    // Let the game go on for one frame, so that the crate falls farther before the next pause.
    world.Input.Remove(&pauser, &Pauser::Pause);
    world.clock.SetScale(1);
    world.Frame(seconds);
    world.Input.Add(&pauser, &Pauser::Pause);
  }
}

TEST_F(PhysicsTest, ANewMaterialAppliesToPresentContacts) {
  MakeBox("ground", {0, -10}, {10000, 20});
  auto& crate = MakeBox("crate", {0, 5}, {10, 10});
  Body& body = GiveBody(crate, BodyKind::Dynamic, 30);
  PhysicsMaterial smooth;
  smooth.friction = 0;
  body.SetMaterial(&smooth);
  world.Frames(5);
  body.SetVelocity({100, 0});
  world.Run(1);
  EXPECT_NEAR(body.Velocity().x, 100, 1);
  // The crate has been touching the ground all the time, so the friction of the existing contact
  // must change. No new contact begins that could bring it in.
  body.SetMaterial(nullptr);
  world.Run(3);
  EXPECT_EQ(body.Velocity(), (Vector2{}));
}

// The components of an object may be added in any order: a template may list the body before or
// after the colliders.
TEST_F(PhysicsTest, BodiesAndCollidersComeAndGoInAnyOrder) {
  MakeBox("ground", {0, -10}, {400, 20});
  SceneObject& object = world.scene.Create("crate");
  // The box is 16 units high by default, so its centre rests at 8.
  object.SetPosition({0, 8});
  auto& body = object.Add<Body>([](Body& added) { added.SetGravityScale(30); });
  object.Add<BoxCollider>();
  // The lid has no body of its own. Its collider belongs to the body of the parent object.
  SceneObject& lid = world.scene.Create("lid", &object);
  lid.Add<BoxCollider>([](BoxCollider& box) { box.SetOffset({0, 16}); });
  for (int i = 0; i < 3; ++i) {
    object.SetActive(false);
    world.Frames(2);
    object.SetActive(true);
    world.Frames(2);
    // While the body is disabled, its colliders stay where they are.
    body.SetEnabled(false);
    EXPECT_EQ(lid.Get<Collider>()->Bounds(),
              (Rect::FromCenter(object.Position() + Vector2{0, 16}, {16, 16})));
    world.Frames(2);
    body.SetEnabled(true);
    world.Frames(10);
    EXPECT_NEAR(object.Position().y, 8, 0.3);
  }
  auto& stone = MakeBox("stone", {0, 60}, {10, 10});
  auto& witness = stone.Object().Add<Witness>();
  GiveBody(stone, BodyKind::Dynamic, 30);
  world.Frames(60);
  // The contact names the object of the collider that was hit, not the one that has the body.
  EXPECT_EQ(witness.log, "(lid ");
  object.Destroy();
  world.Frames(1);
  EXPECT_EQ(witness.log, "(lid )lid ");
  // The point was the centre of the crate. The ground ends at 0, so nothing may be left there.
  EXPECT_TRUE(physics.OverlapPoint({0, 8}).empty());
}

TEST_F(PhysicsTest, ContactsOutlastChangesOfShape) {
  auto& ground = MakeBox("ground", {0, -10}, {400, 20});
  auto& crate = MakeBox("crate", {0, 8}, {16, 16});
  auto& witness = crate.Object().Add<Witness>();
  GiveBody(crate, BodyKind::Dynamic, 30);
  world.Frames(20);
  EXPECT_EQ(Take(witness), "(ground ");
  // The normal points from the ground towards the crate that has the witness.
  EXPECT_EQ(witness.normal, (Vector2{0, 1}));
  crate.SetSize({12, 16});
  crate.SetOffset({1, 0});
  world.Frames(2);
  crate.Object().SetLocalScale({-1, 1});
  world.Frames(2);
  // Neither the new size and offset nor the mirroring may end the contact or begin it anew.
  EXPECT_EQ(Take(witness), "");
  // Scale both colliders down to 0 and up again. In between, they are too thin to be solid. That
  // must cause no error.
  for (float scale : {0.1f, 0.004f, 0.002f, 0.0001f, 0.0f, 0.003f, 1.0f}) {
    crate.Object().SetLocalScale({1, scale});
    ground.Object().SetLocalScale({scale, 1});
    world.Frames(1);
    crate.Object().SetLocalScale({scale, scale});
    world.Frames(1);
  }
  world.Frames(1);
  // Only the first entry is certain: the old contact ends. How often the crate touches the ground
  // after that is left open.
  EXPECT_EQ(Take(witness).substr(0, 8), ")ground ");
}

TEST_F(PhysicsTest, ShapesFollowAnObjectThatMovedInTheSameFrame) {
  const std::pair<const char*, void (*)(BoxCollider&)> changes[] = {
      {"resized",
       [](BoxCollider& box) {
         // The height stays 10, so the crate comes to rest at 5 in both cases.
         box.SetSize({12, 10});
       }},
      {"switched on",
       [](BoxCollider& box) {
         box.SetEnabled(false);
         box.SetEnabled(true);
       }},
  };
  MakeBox("ground", {0, -10}, {1000, 20});
  for (const auto& [what, change] : changes) {
    auto& crate = MakeBox("crate", {0, 5}, {10, 10});
    GiveBody(crate, BodyKind::Dynamic, 30);
    world.Frames(1);
    // The object moves first, and then its shape is made anew. The shape must appear at the new
    // place, so that the crate falls from there and lands.
    crate.Object().SetPosition({0, 100});
    change(crate);
    world.Run(2);
    EXPECT_NEAR(crate.Object().Position().y, 5, 0.3) << what;
    crate.Object().Destroy();
  }
}

// Characters call SetIgnored in Awake, when the colliders haven't been enabled yet. It must work
// from the start, and still work after a collider was disabled and enabled again.
TEST_F(PhysicsTest, IgnoredPairsHoldFromTheStartAndOutlastSwitching) {
  auto make = [this](const char* name, Vector2 position) -> BoxCollider& {
    // Created inactive, so that SetIgnored is called before any of these colliders is enabled.
    SceneObject& object = world.scene.Create(name, nullptr, false);
    object.SetPosition(position);
    return object.Add<BoxCollider>();
  };
  auto& floor = make("floor", {0, 0});
  auto& other = make("other", {0, -40});
  auto& ghost = make("ghost", {0, 20});
  physics.SetIgnored(floor, ghost, true);
  for (Collider* each : {&floor, &other, &ghost}) each->Object().SetActive(true);
  GiveBody(ghost, BodyKind::Dynamic, 30);
  floor.SetEnabled(false);
  floor.SetEnabled(true);
  world.Frames(60);
  // The ghost has fallen through the floor and lies on the other box: -40 + 8 + 8 = -24.
  EXPECT_NEAR(ghost.Object().Position().y, -24, 0.3);
  // Ignoring applies to the pair only: the ghost still collides with others.
  EXPECT_FALSE(physics.IsIgnored(other, ghost));
  physics.SetIgnored(other, ghost, true);  // works even while the colliders touch each other
  world.Frames(60);
  EXPECT_LT(ghost.Object().Position().y, -100);
}

TEST_F(PhysicsTest, DoorsReachTheirPlaceInOneStep) {
  auto& door = MakeBox("door", {0, 0}, {16, 64});
  Body& body = GiveBody(door, BodyKind::Kinematic);
  body.MoveTo({0, 64});
  body.RotateTo(170);
  // 64 units in one step are 3200 units per second. No limit of speed may cut the move short.
  world.Frames(1);
  EXPECT_EQ(door.Object().Position(), (Vector2{0, 64}));
  EXPECT_NEAR(door.Object().Rotation(), 170, 1e-3);
  // The door must not keep the speed of its move and go on beyond the target.
  world.Frames(5);
  EXPECT_EQ(door.Object().Position(), (Vector2{0, 64}));
}

TEST_F(PhysicsTest, ThingsComeToRest) {
  MakeBox("ground", {0, -10}, {400, 20});
  auto& coin = MakeBox("coin", {0, 30}, {6, 6});
  Body& body = GiveBody(coin, BodyKind::Dynamic, 30);
  body.SetVelocity({40, 60});
  world.Run(3);
  // Exactly zero, not merely slow: the coin has come to rest.
  EXPECT_EQ(body.Velocity(), (Vector2{}));
  // A change of gravity wakes bodies that have come to rest.
  body.SetGravityScale(-30);
  world.Frames(5);
  EXPECT_GT(body.Velocity().y, 10);
}

TEST_F(PhysicsTest, ContentSaysWhichLayersCollide) {
  PhysicsLayers layers;
  // A pair meets if either layer lists the other: 0 lists 8, so they meet although 8 doesn't list
  // 0. Layer 8 doesn't list itself, so its members pass through each other. Layers 3 and 31 have
  // no entry, so they meet. But 8 has one that doesn't name 31, so those two don't.
  layers.layers = {{.layer = 0, .name = "ground", .meets = {0, 8, 16}},
                   {.layer = 8, .name = "characters", .meets = {10}}};
  physics.SetLayers(layers);
  struct Case {
    int a, b;
    bool meet;
  };
  for (auto [a, b, meet] : {Case{0, 0, true},
                            {0, 8, true},
                            {8, 8, false},
                            {8, 10, true},
                            {0, 10, false},
                            {3, 31, true},
                            {8, 31, false}}) {
    EXPECT_EQ(physics.LayersCollide(a, b), meet) << a << ", " << b;
    // The order of the two layers must not matter, even if only one of them lists the other.
    EXPECT_EQ(physics.LayersCollide(b, a), meet) << b << ", " << a;
  }
}

}  // namespace engine
