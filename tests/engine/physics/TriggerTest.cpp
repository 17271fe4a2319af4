/*
 * Runs small scenes through the physics and compares the contact events that listeners hear with
 * what geometry, layers and bodies call for. Most tests place boxes near the origin, let frames
 * pass, change something, and then compare the whole event log, so that a missing, doubled or
 * reordered event fails. The random test keeps a set of touching colliders for each object
 * instead, and finally compares it with measured distances. The last two tests shoot fast boxes at
 * narrow targets from many starting positions. Where a test builds several scenes, they share one
 * world and are separated by clearing the scene.
 */
#include <random>
#include <set>

#include "engine/object/SceneObject.h"
#include "tests/engine/physics/PhysicsTest.h"

namespace engine {

// The guest spans x from 0 to 10 and the zone from -10 to 10, so they overlap from the start. Each
// case then makes one change, and the zone's log must hold exactly the events that this change
// causes, whichever kind of body the guest has.
TEST_F(PhysicsTest, TriggersFollowTheirRules) {
  struct Case {
    const char* what;
    std::function<void(BoxCollider& zone, BoxCollider& guest)> act;
    std::string heard;
    std::string heardIfDynamic = "";  // additional events if the guest has a dynamic body
  };
  // Mirroring a box about its own centre leaves it covering the same area, 0 to 10, so the contact
  // must neither end nor begin again.
  auto turn = [](BoxCollider&, BoxCollider& guest) { guest.Object().SetLocalScale({-1, 1}); };
  const Case cases[] = {
      {"nothing happens", [](auto&, auto&) {}, ""},
      {"guest switched off", [](auto&, auto& guest) { guest.SetEnabled(false); }, "-guest "},
      {"zone switched off", [](auto& zone, auto&) { zone.SetEnabled(false); }, "-guest "},
      {"off and on again on top",
       [](auto& zone, auto&) {
         // Both calls happen between two frames, so the boxes overlap before and after. The
         // interruption must still be reported, as an end followed by a new beginning.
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
         // At x = 500 the guest spans 495 to 505, far outside of the zone's edge at 10.
         guest.Object().SetPosition({500, 0});
       },
       "-guest "},
      {"no trigger any more", [](auto& zone, auto&) { zone.SetTrigger(false); }, "-guest ",
       "(guest "},
  };
  // Objects start on layer 0, so moving the guest to layer 9 separates it from the zone. The
  // setting belongs to the physics, not to the scene, so it is made once for all cases.
  physics.SetLayersCollide(0, 9, false);
  for (BodyKind kind : {BodyKind::Static, BodyKind::Kinematic, BodyKind::Dynamic}) {
    for (const auto& [what, act, heard, besides] : cases) {
      SCOPED_TRACE(std::string(what) + ", " + std::string(NameOf(kind)));
      auto& zone = MakeBox("zone", {0, 0}, {20, 20}, true);
      auto& witness = zone.Object().Add<Witness>();
      auto& guest = MakeBox("guest", {5, 0}, {10, 10});
      auto& other = guest.Object().Add<Witness>();
      GiveBody(guest, kind);
      world.Frames(2);
      // Two frames have passed, but the log must hold a single beginning: a lasting contact isn't
      // reported again. Take also empties the log, so the next check sees only what the change
      // caused.
      EXPECT_EQ(Take(witness), "+guest ");
      EXPECT_EQ(Take(other), "+zone ");
      // One of the cases destroys the guest, so neither guest nor other may be used after this
      // call. Only the zone's witness is read from here on.
      act(zone, guest);
      world.Frames(2);
      // When the zone turns solid, the trigger contact ends for each kind of body. A solid contact
      // follows only for a dynamic guest, because the zone has no body and static or kinematic
      // guests don't collide with it.
      EXPECT_EQ(Take(witness), heard + (kind == BodyKind::Dynamic ? besides : ""));
      world.scene.Clear();
    }
  }
}

// None of these objects has a body, yet the trigger must report what it touches. The zone reaches
// from -10 to 10 on both axes.
TEST_F(PhysicsTest, TriggersMeetStaticGroundAndEachOther) {
  auto& zone = MakeBox("zone", {0, 0}, {20, 20}, true);
  auto& witness = zone.Object().Add<Witness>();
  // The zone's object has two colliders, which must not meet each other. The trigger meets both of
  // them, so it is logged twice.
  zone.Object().Add<BoxCollider>();
  // Its top edge is at -15 + 10 = -5, so it reaches 5 units into the zone.
  MakeBox("ground", {0, -15}, {100, 20});
  MakeBox("near", {0, 10.2f + 10}, {100, 20});  // 0.2 units away from the zone
  MakeBox("trigger", {5, 5}, {4, 4}, true);
  world.Frames(1);
  EXPECT_EQ(witness.log, "+ground +trigger +trigger ");
}

// A collider belongs to the enabled body of its own object or of a parent. While the zone's body
// is on, the child "guest" shares it and the overlap is silent. Switching the body off leaves two
// independent colliders, so the contact begins, and switching it on again ends it.
TEST_F(PhysicsTest, CollidersMeetEachOtherOnlyWithoutACommonBody) {
  auto& zone = MakeBox("zone", {0, 0}, {20, 20}, true);
  auto& witness = zone.Object().Add<Witness>();
  Body& body = GiveBody(zone, BodyKind::Kinematic);
  MakeBox("guest", {5, 0}, {10, 10}).Object().SetParent(&zone.Object());
  world.Frames(2);
  EXPECT_EQ(Take(witness), "");
  body.SetEnabled(false);
  world.Frames(2);
  EXPECT_EQ(Take(witness), "+guest ");
  body.SetEnabled(true);
  world.Frames(2);
  EXPECT_EQ(Take(witness), "-guest ");
}

// A trigger touches two colliders at once. When the trigger's listener hears of the first contact,
// it changes or disables one of the colliders. Events must still be raised one after another, and a
// collider must hear of the end of a contact only if it has heard of the beginning.
TEST_F(PhysicsTest, ListenersMayChangeTheColliders) {
  // The strings are the complete logs expected from the trigger and from the two colliders it
  // touches. The witness writes "... " when its onEnter returns, so "+first ... -first " proves
  // that the end wasn't raised in the middle of the beginning. An empty string means that this
  // side never heard of a beginning and so must not hear of an end either.
  struct Case {
    const char* what;
    std::function<void(BoxCollider& mine, Collider& other)> act;
    std::string mine, first, second;
  };
  const Case cases[] = {
      {"deactivates itself", [](auto& mine, auto&) { mine.Object().SetActive(false); },
       "+first ... -first ", "+mine -mine ", ""},
      {"switches the other off", [](auto&, auto& other) { other.SetEnabled(false); },
       "+first ... -first +second ... -second ", "", ""},
      {"goes to a layer that doesn't meet", [](auto& mine, auto&) { mine.Object().SetLayer(9); },
       "+first ... -first ", "+mine -mine ", ""},
      {"is no trigger any more", [](auto& mine, auto&) { mine.SetTrigger(false); },
       "+first ... -first ", "+mine -mine ", ""},
  };
  physics.SetLayersCollide(0, 9, false);
  for (const auto& [what, act, heard, heardByFirst, heardBySecond] : cases) {
    SCOPED_TRACE(what);
    auto& mine = MakeBox("mine", {0, 0}, {20, 20}, true);
    auto& witness = mine.Object().Add<Witness>();
    witness.onEnter = [&](Collider& other) { act(mine, other); };
    // The boxes cover the right half (0 to 10) and the left half (-10 to 0) of the trigger, so
    // both contacts are due in the same step. The expected logs need "first" to be reported before
    // "second".
    auto& first = MakeBox("first", {5, 0}, {10, 10}).Object().Add<Witness>();
    auto& second = MakeBox("second", {-5, 0}, {10, 10}).Object().Add<Witness>();
    world.Frames(3);
    EXPECT_EQ(witness.log, heard);
    EXPECT_EQ(first.log, heardByFirst);
    EXPECT_EQ(second.log, heardBySecond);
    world.scene.Clear();
  }

  // Here the listener undoes the change while the end is being reported. The guest is switched on
  // again inside of onExit, so a new contact has to begin after the end.
  auto& zone = MakeBox("zone", {0, 0}, {20, 20}, true).Object().Add<Witness>();
  auto& guest = MakeBox("guest", {5, 0}, {10, 10});
  zone.onExit = [](Collider& other) { other.SetEnabled(true); };
  world.Frames(1);
  guest.SetEnabled(false);
  world.Frames(2);
  EXPECT_EQ(zone.log, "+guest -guest +guest ");
}

// The sword spans 27 to 33 and, once the fighter is mirrored, -33 to -27. A sweep between the two
// places would cross "between" at 10 to 14. Mirroring has to count as a jump, so only "behind", at
// -32 to -28, is reported.
TEST_F(PhysicsTest, MirroringAnObjectTouchesNothingOnTheWay) {
  SceneObject& fighter = world.scene.Create("fighter");
  fighter.Add<Body>([](Body& body) { body.SetGravityScale(0); });
  SceneObject& sword = world.scene.Create("sword", &fighter);
  sword.SetLocalPosition({30, 0});
  sword.Add<BoxCollider>([](BoxCollider& box) {
    box.SetSize({6, 6});
    box.SetTrigger(true);
  });
  auto& witness = sword.Add<Witness>();
  MakeBox("between", {12, 0}, {4, 4});
  MakeBox("behind", {-30, 0}, {4, 4});
  world.Frames(2);
  fighter.SetLocalScale({-1, 1});
  world.Frames(2);
  EXPECT_EQ(witness.log, "+behind ");
}

// Keeps the set of colliders that touch this object, as the callbacks report them. After each
// report, calls onNotice, which may change the scene.
class Bystander : public Component {
 public:
  // The pointers serve as keys and are only compared, never followed.
  std::multiset<const Collider*> inside;
  std::function<void()> onNotice;

 protected:
  // The set is brought up to date before onNotice runs, and nothing of this object is touched
  // afterwards, since onNotice may even destroy it.
  void Begin(const Collider& other) {
    EXPECT_FALSE(inside.contains(&other));
    inside.insert(&other);
    if (onNotice) onNotice();
  }
  void End(const Collider& other) {
    EXPECT_TRUE(inside.contains(&other));
    inside.erase(&other);
    if (onNotice) onNotice();
  }
  // Trigger and solid contacts share one set. A pair that changes from one sort to the other must
  // therefore end the old contact before the new one begins, or Begin fails.
  void OnTriggerEnter(Collider& other) override { Begin(other); }
  void OnTriggerExit(Collider& other) override { End(other); }
  void OnContactBegin(const Contact& contact) override { Begin(contact.other); }
  void OnContactEnd(const Contact& contact) override { End(contact.other); }
};

// Makes random changes to random objects, also while a contact is being reported. Each reported
// beginning of a contact must have exactly one reported end. After the last change, the reports
// must match the colliders that really overlap.
TEST_F(PhysicsTest, EachBeginningHasOneEndWhateverHappens) {
  physics.SetLayersCollide(0, 9, false);
  // The fixed seed gives the same sequence of numbers in each run, so a failing step can be
  // repeated.
  std::mt19937 random(7);
  // Returns a number from 0 to end - 1. The end must be positive, which is why disturb returns
  // early when there are no objects.
  auto below = [&random](int end) {
    return static_cast<int>(random() % static_cast<unsigned>(end));
  };
  auto place = [&below] {
    return Vector2{static_cast<float>(below(120)), static_cast<float>(below(60))};
  };
  std::vector<Ref<SceneObject>> objects;
  int depth = 0;
  // A change can raise an event, whose listener may call disturb again through onNotice. The depth
  // limit allows three nested calls at most.
  std::function<void()> disturb = [&] {
    if (objects.empty() || depth > 2) return;
    Ref<SceneObject> object =
        objects[static_cast<std::size_t>(below(static_cast<int>(objects.size())))];
    Ref<SceneObject> other =
        objects[static_cast<std::size_t>(below(static_cast<int>(objects.size())))];
    // Destroyed objects leave empty references behind until the next step removes them, so both
    // picks have to be checked.
    if (!object || !other || object->IsBeingDestroyed()) return;
    ++depth;
    auto& collider = *object->Get<BoxCollider>();
    auto* body = object->Get<Body>();
    switch (below(14)) {
      case 0:
        object->SetActive(!object->ActiveSelf());
        break;
      case 1:
        collider.SetEnabled(!collider.Enabled());
        break;
      case 2:
        collider.SetTrigger(!collider.IsTrigger());
        break;
      case 3:
        object->SetLayer(object->Layer() == 0 ? 9 : 0);
        break;
      case 4:
        object->SetPosition(place());
        break;
      case 5:
        object->SetLocalScale(object->LocalScale() * Vector2{-1, 1});
        break;
      case 6:
        // An object must not become the child of itself or of its own descendant, which would
        // close a circle.
        if (object != other && !other->IsChildOf(*object)) object->SetParent(other.Get());
        break;
      case 7:
        object->SetParent(nullptr);
        break;
      case 8:
        if (body) body->SetEnabled(!body->Enabled());
        break;
      case 9:
        if (body) body->SetKind(static_cast<BodyKind>(below(3)));
        break;
      case 10:
        // Gives velocities from -600 to 590 sideways and from -300 to 290 vertically, so objects
        // fly in all directions.
        if (body) body->SetVelocity(place() * 10 - Vector2{600, 300});
        break;
      case 11:
        collider.SetSize(Vector2{4, 4} + place() * 0.2f);
        break;
      case 12:
        physics.SetIgnored(collider, *other->Get<Collider>(), below(2) == 0);
        break;
      default:
        // One of 14 numbers leads here, and one in 8 of those destroys the object, about one
        // change in 112.
        if (below(8) == 0) object->Destroy();
    }
    --depth;
  };
  for (int step = 0; step < 1500; ++step) {
    std::erase_if(objects, [](const auto& object) { return !object; });
    if (objects.size() < 24) {
      SceneObject& object = world.scene.Create("thing");
      object.SetPosition(place());
      // The body comes before the collider, after it, or not at all, because either order of
      // adding must work.
      bool bodyFirst = below(2) == 0;
      if (bodyFirst) object.Add<Body>();
      object.Add<BoxCollider>([&](BoxCollider& box) { box.SetTrigger(below(2) == 0); });
      if (!bodyFirst && below(2) == 0) object.Add<Body>();
      object.Add<Bystander>().onNotice = [&] {
        if (below(10) == 0) disturb();
      };
      objects.push_back(&object);
    }
    for (int i = 0; i < 3; ++i) disturb();
    world.Frames(1);
    // FAIL leaves the test at once, so the message names the first step that went wrong.
    if (HasFailure()) FAIL() << "in step " << step;
  }
  // Stop the changes, and compare the reports with the colliders that really overlap.
  for (const auto& object : objects) {
    // The callbacks also refer to local variables of this test, which end before the world does.
    if (object) object->Get<Bystander>()->onNotice = nullptr;
  }
  world.Frames(2);
  for (const auto& object : objects) {
    if (!object) continue;
    auto& own = *object->Get<BoxCollider>();
    for (const auto& other : objects) {
      if (!other || object == other) continue;
      auto& theirs = *other->Get<BoxCollider>();
      // Two solid colliders are left out, because whether they report a contact depends on their
      // bodies and not just on overlap.
      if (!own.IsTrigger() && !theirs.IsTrigger()) continue;
      // Without a body, own.Body() is null and the collider can meet any other. Two null bodies
      // don't count as a common one.
      bool meet = own.IsRunning() && theirs.IsRunning() &&
                  physics.LayersCollide(object->Layer(), other->Layer()) &&
                  !physics.IsIgnored(own, theirs) && (!own.Body() || own.Body() != theirs.Body());
      bool overlaps = meet && Distance(own.Pieces()[0], theirs.Pieces()[0]) == 0;
      // The loops visit each pair in both orders, so the reports of both sides are checked.
      EXPECT_EQ(object->Get<Bystander>()->inside.contains(&theirs), overlaps);
    }
  }
}

// Arrows fly from many positions towards a wall that is one cell thick. A fighter stands right
// behind the wall, and no arrow may reach the fighter. The arrows are either solid or triggers, and
// the wall belongs either to a map or to a box of its own.
TEST_F(PhysicsTest, FastProjectilesHitTheWallFirst) {
  // The number encodes both choices: 0 is a trigger against the map, 1 solid against the map, 2 a
  // trigger against the box, 3 solid against the box.
  for (int way = 0; way < 4; ++way) {
    bool trigger = way % 2 == 0;
    bool ofMap = way / 2 == 0;
    for (int i = 0; i < 60; ++i) {
      SCOPED_TRACE(std::to_string(way) + ", " + std::to_string(i));
      if (ofMap) {
        std::vector<GroundCollider::SolidCell> cells;
        for (int y = -3; y < 3; ++y) cells.push_back({{12, y}});
        world.scene.Create("wall").Add<GroundCollider>().SetCells(cells);
      } else {
        MakeBox("wall", {200, 0}, {16, 100});
      }
      // The fighter spans 208 to 222 and so touches the back of the wall, which ends at 208.
      auto& fighter = MakeBox("fighter", {200 + 8 + 7, 0}, {14, 30});
      GiveBody(fighter, BodyKind::Dynamic);
      // The starts run from 0 to 41.3 in steps of 0.7, so the arrows reach the wall at different
      // points within a physics step.
      auto& arrow = MakeBox("arrow", {static_cast<float>(i) * 0.7f, 0}, {8, 2}, trigger);
      auto& witness = arrow.Object().Add<Witness>();
      // A trigger isn't stopped by the wall, so it has to switch itself off at the first contact.
      // A solid arrow never gets this call.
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

// The two approach each other at 1500 units per second and are together 14 units wide, so they
// pass through one another in about 0.009 seconds. Comparing positions at longer intervals could
// miss this.
TEST_F(PhysicsTest, FastProjectilesMeetFightersWhoComeTowardsThem) {
  for (bool trigger : {true, false}) {
    for (int i = 0; i < 60; ++i) {
      SCOPED_TRACE(i);
      auto& fighter = MakeBox("fighter", {300, 0}, {6, 30});
      GiveBody(fighter, BodyKind::Dynamic).SetVelocity({-500, 0});
      auto& arrow = MakeBox("arrow", {static_cast<float>(i) * 0.7f, 0}, {8, 2}, trigger);
      auto& witness = arrow.Object().Add<Witness>();
      GiveBody(arrow, BodyKind::Dynamic).SetVelocity({1000, 0});
      world.Frames(20);
      EXPECT_EQ(witness.log.substr(0, 9), trigger ? "+fighter " : "(fighter ");
      world.scene.Clear();
    }
  }
}

}  // namespace engine
