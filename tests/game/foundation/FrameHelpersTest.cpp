/*
 * Tests what depends on frames and time: pausing, the queue for the next frame, delays, pools, the
 * loss of focus and the lookup of instances. Each test builds its own TestWorld and moves it on by
 * frames or by seconds, so nothing happens between the steps it asks for. Much of the tested code
 * is reached through static functions that find their way to the objects made in that world. The
 * structs at the top write letters into a log, and the order of the letters is what the tests
 * compare.
 */
#include "engine/content/Assets.h"
#include "engine/content/Describe.h"
#include "engine/sound/AudioSystem.h"
#include "game/foundation/Delays.h"
#include "game/foundation/FrameHelpers.h"
#include "game/foundation/GameTime.h"
#include "game/foundation/Pools.h"
#include "game/foundation/deprecated/InstanceHolder.h"
#include "tests/Templates.h"
#include "tests/TestWorld.h"

namespace game {

using engine::TestWorld;

namespace {

// B adds D while the queue is running, C fails in the middle of it, and D adds itself again, so
// that one log covers all three cases.
struct Queuer : engine::Tracked {
  std::string log;
  void A() { log += 'A'; }
  void B() {
    log += 'B';
    WaitTillNextFrame::Add({this, &Queuer::D});
  }
  void C() {
    log += 'C';
    throw std::runtime_error("a failure ends nobody else's turn");
  }
  void D() {
    log += 'D';
    // The log already includes this D. After "CBA" the third D makes six letters, and the chain
    // stops.
    if (log.size() < 6) WaitTillNextFrame::Add({this, &Queuer::D});
  }
};

// The log shows which callbacks ran and in what order, and updates shows whether the object still
// takes part in the frames.
struct Spark : PoolableV3 {
  std::string log;
  int updates = 0;
  void Update() override { ++updates; }
  void OnInitialize() override { log += 'i'; }
  void OnPoolStart() override { log += 's'; }
  void OnPoolEnd() override { log += 'e'; }
  static void Describe(engine::Description<Spark>&) {}
};
ENGINE_CLASS(Spark);

// Holds a pooled object, and releases it while the Carrier's own object is being deactivated or
// destroyed.
struct Carrier : engine::Component {
  // Selects when Drop runs: in OnDisable, in OnDestroy, or, for Ended, in neither of them. For
  // Ended the test connects Drop to the object's Destroyed event.
  enum class Moment { Disabled, Ending, Ended } moment{};
  engine::Ref<PoolableV3> load;
  void Drop() { load->Release(); }
  void OnDisable() override {
    if (moment == Moment::Disabled) Drop();
  }
  void OnDestroy() override {
    if (moment == Moment::Ending) Drop();
  }
};

}  // namespace

TEST(GameTime, RunsOnlyWhenNobodyPauses) {
  TestWorld world;
  // Only the addresses are used, as the identities of two pausers. The values are never read.
  int a, b;
  GameTime::Pause(&a);
  GameTime::Pause(&a);
  GameTime::Pause(&b);
  GameTime::Unpause(&a);
  // b still holds its pause, so the clock must stand still whatever a has released.
  EXPECT_EQ(world.clock.Scale(), 0);
  GameTime::Unpause(&a);
  GameTime::Unpause(&b);
  EXPECT_EQ(world.clock.Scale(), 1);
  GameTime::Pause(&a);
  // Lifts the pause of a without a having to release it.
  GameTime::UnpauseAll();
  EXPECT_EQ(world.clock.Scale(), 1);
}

TEST(WaitTillNextFrame, RunsEachOnceLastFirst) {
  TestWorld world;
  world.Make<WaitTillNextFrame>();
  world.Make<WaitTillNextFrame>("a second one");  // must not run the queue a second time
  Queuer queuer;
  WaitTillNextFrame::Add({&queuer, &Queuer::A});
  WaitTillNextFrame::Add({&queuer, &Queuer::B});
  WaitTillNextFrame::Add({&queuer, &Queuer::A});
  WaitTillNextFrame::Add({&queuer, &Queuer::C});
  world.Frames(1);
  // The second A doesn't count, so the queue is A, B, C and runs backwards. C throws first, and B
  // and A still get their turn. The D that B adds has to wait for the next frame.
  EXPECT_EQ(queuer.log, "CBA");
  world.Frames(1);
  EXPECT_EQ(queuer.log, "CBAD");
  world.Frames(5);
  EXPECT_EQ(queuer.log, "CBADDD");  // an action may add itself to the queue again
  // Only one of the two WaitTillNextFrame objects is left in the scene.
  EXPECT_EQ(world.scene.Roots().size(), 1u);
}

TEST(Delays, EndWithTheirObjectUnlessIndependent) {
  TestWorld world;
  auto& updater = world.Make<Updater>();
  auto& owner = world.scene.Create("owner").Add<PauseOnFocusLost>();
  std::string log;
  WaitFor(owner, 0, [&] { log += "now "; });
  // Delays without an action must be accepted, both with no time to wait and with some.
  for (float time : {0.0f, 0.1f}) {
    WaitFor(owner, time, nullptr);
    WaitFor(
        owner, time, [] { return 0.1f; }, nullptr);
    WaitForUnscaled(owner, time, nullptr);
  }
  WaitFor(owner, 0.5f, [&] { log += "never "; });
  WaitForIndependent(0.5f, [&] { log += "anyway "; });
  WaitForUnscaled(updater, 0.3f, [&] { log += "paused "; });
  GameTime::Pause(&log);
  // The game stands still for these 0.4 seconds, so only the unscaled delay of 0.3 ends.
  world.Run(0.4);
  GameTime::Unpause(&log);
  world.Run(0.2);
  // Only 0.2 seconds of game time have passed, so the owner's delay of 0.5 is still waiting and
  // ends with it. The independent one goes on and is due in the next run, which brings game time
  // to 0.7.
  owner.Object().SetActive(false);
  world.Run(0.5);
  EXPECT_EQ(log, "now paused anyway ");
}

TEST(Pools, ReuseWhatIsFree) {
  TestWorld world;
  world.Add<engine::Assets>(std::vector<std::filesystem::path>{});
  engine::Template plain;
  auto& pooler = world.Make<Pooler>();
  engine::SceneObject& a = pooler.GetObject(&plain);
  engine::SceneObject& b = pooler.GetObject(&plain);
  b.SetActive(false);
  // The pool looks only at the object that was taken longest ago. That object (a) is still active.
  // So the pool creates a new object, although b is free.
  EXPECT_NE(&pooler.GetObject(&plain), &b);
  a.SetActive(false);
  // Taking a again makes b the one taken longest ago, so the next call can return b.
  EXPECT_EQ(&pooler.GetObject(&plain), &a);
  EXPECT_EQ(&pooler.GetObject(&plain), &b);

  engine::Template poolable = engine::MakeTemplate(R"({"components": {"Spark": {}}})");
  engine::TemplateOf<Spark> kind{engine::Ref<engine::Template>(&poolable)};
  Spark& first = PoolerV3::GetObject(kind);
  first.Release();
  // A second release must do nothing. Otherwise the log would have another 'e', and the pool could
  // hand the same object out twice.
  first.Release();
  EXPECT_EQ(first.log, "ise");
  EXPECT_EQ(&PoolerV3::GetObject(kind), &first);
  EXPECT_EQ(first.Object().Parent(), nullptr);
  Spark& second = PoolerV3::GetObject(kind);
  EXPECT_NE(&second, &first);
  second.Release();
  // A Ref can still be asked after its object is destroyed, which a plain reference can't.
  engine::Ref<Spark> gone = &second;
  PoolerV3::Clear();
  world.Frames(1);
  EXPECT_TRUE(gone.IsDestroyed());
  EXPECT_NE(&PoolerV3::GetObject(kind), &first);
}

TEST(Pools, NeverReturnAnObjectThatIsDestroyedWithItsParent) {
  TestWorld world;
  world.Add<engine::Assets>(std::vector<std::filesystem::path>{});
  engine::Template poolable = engine::MakeTemplate(R"({"components": {"Spark": {}}})");
  engine::TemplateOf<Spark> kind{engine::Ref<engine::Template>(&poolable)};
  using Moment = Carrier::Moment;
  for (Moment moment : {Moment::Disabled, Moment::Ending, Moment::Ended}) {
    auto& carrier = world.Make<Carrier>();
    carrier.moment = moment;
    carrier.load = &PoolerV3::GetObject(kind);
    // As a child of the carrier, the pooled object is destroyed along with it. Releasing it at
    // that time must not put it back among the free ones.
    carrier.load->Object().SetParent(&carrier.Object());
    if (moment == Moment::Ended) carrier.Object().Destroyed.Add(&carrier, &Carrier::Drop);
    carrier.Object().Destroy();
    world.Frames(2);
    Spark& next = PoolerV3::GetObject(kind);
    int before = next.updates;
    world.Frames(2);
    // Only an object that is alive and active gains one update a frame. The count starts from
    // before, so it doesn't matter what the object did earlier. The moment is printed to tell
    // which round failed.
    EXPECT_EQ(next.updates, before + 2) << static_cast<int>(moment);
  }
}

TEST(PauseOnFocusLost, StopsTheGameAndItsSounds) {
  TestWorld world;
  auto& sound = world.Add<engine::AudioSystem>(engine::AudioSystem::Output::Memory);
  world.Make<PauseOnFocusLost>();
  for (bool focused : {false, true}) {
    world.scene.TellFocus(focused);
    EXPECT_EQ(GameTime::IsPaused(), !focused);
    EXPECT_EQ(sound.IsPaused(), !focused);
    // While the focus is away, the pause must come back within one frame. Once the focus has
    // returned, the game must stay unpaused.
    GameTime::UnpauseAll();  // loading a scene calls this, too
    world.Frames(1);
    EXPECT_EQ(GameTime::IsPaused(), !focused);
  }
}

TEST(InstanceHolder, KnowsTheFirstOfAClass) {
  TestWorld world;
  world.Add<engine::Assets>(std::vector<std::filesystem::path>{});
  engine::Template known = engine::MakeTemplate(
      R"({"components": {"PauseOnFocusLost": {}, "InstanceHolder": {"Component": "."}}})");
  engine::SceneObject& object = known.Create();
  // An object is not known just because it was created. Initialize has to be called first.
  EXPECT_EQ(InstanceHolder::GetInstanceOf<engine::Component>(), nullptr);
  object.Get<InstanceHolder>()->Initialize();
  // A second object of the same class registers too, and must not replace the first.
  known.Create().Get<InstanceHolder>()->Initialize();
  EXPECT_EQ(InstanceHolder::GetInstanceOf<PauseOnFocusLost>(), object.Get<PauseOnFocusLost>());
  EXPECT_EQ(InstanceHolder::GetInstanceOf<Updater>(), nullptr);
}

}  // namespace game
