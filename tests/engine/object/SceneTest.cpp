/*
 * Checks when a scene calls the callbacks of its components, what happens when callbacks change
 * the scene, and how objects are found and moved. The test components write each callback into one
 * shared log. A test changes the scene, runs frames, and then takes the log and compares it, so
 * the order of calls is checked as well as their number. Since the log outlives a single test,
 * tests that compare it empty it first.
 */
#include "engine/object/Scene.h"
#include "tests/TestWorld.h"

namespace engine {
namespace {

std::vector<std::string> told;

// Logs each call of its callbacks, with the name of the component's object.
struct Teller : Component {
  void Tell(const char* what) { told.push_back(Object().name + " " + what); }
  void Awake() override { Tell("wakes"); }
  void OnEnable() override { Tell("on"); }
  void Start() override { Tell("starts"); }
  void Update() override { Tell("updates"); }
  void OnDisable() override { Tell("off"); }
  void OnDestroy() override { Tell("ends"); }
};

// The lower number wakes first, even before a component of the parent object. It changes only
// Awake: in the test below, OnEnable and Start still run parent first.
struct EarlyTeller : Teller {
  int WakeOrder() const override { return -1; }
};

// Takes the log and leaves it empty, so each check sees only what happened since the last call.
std::vector<std::string> Told() { return std::exchange(told, {}); }

using Lines = std::vector<std::string>;

}  // namespace

TEST(Scene, WakesAllBeforeEnablingAny) {
  Told();
  TestWorld world;
  SceneObject& parent = world.scene.Create("parent", nullptr, false);
  SceneObject& child = world.scene.Create("child", &parent);
  // Inactive by itself, so activating the parent doesn't wake it.
  SceneObject& sleeper = world.scene.Create("sleeper", &parent, false);
  parent.Add<Teller>();
  child.Add<EarlyTeller>();
  sleeper.Add<Teller>();
  EXPECT_EQ(Told(), Lines{});

  parent.SetActive(true);
  EXPECT_EQ(Told(), (Lines{"child wakes", "parent wakes", "parent on", "child on"}));
  world.Frames(1);
  EXPECT_EQ(Told(), (Lines{"parent starts", "child starts", "parent updates", "child updates"}));
  parent.SetActive(false);
  EXPECT_EQ(Told(), (Lines{"parent off", "child off"}));
  // The sleeper is now active itself, but its parent isn't, so nothing may be called yet.
  sleeper.SetActive(true);
  EXPECT_EQ(Told(), Lines{});
  // Awake runs once per component, so only the sleeper wakes here. OnEnable runs for all three.
  parent.SetActive(true);
  EXPECT_EQ(Told(), (Lines{"sleeper wakes", "parent on", "child on", "sleeper on"}));

  parent.SetActive(false);
  Told();
  Ref<SceneObject> ref = &parent;
  // Destroy takes effect during the next frame, so the reference still holds. The objects are
  // already inactive, so only OnDestroy is logged, without a second OnDisable.
  parent.Destroy();
  EXPECT_TRUE(ref);
  world.Frames(1);
  EXPECT_TRUE(ref.IsDestroyed());
  EXPECT_EQ(Told(), (Lines{"parent ends", "child ends", "sleeper ends"}));
}

TEST(Scene, DisabledComponentWakesButDoesNotUpdate) {
  Told();
  TestWorld world;
  SceneObject& object = world.scene.Create("it");
  // The function runs before the component would be enabled, so OnEnable is never called for it
  // here.
  Teller& teller = object.Add<Teller>([](Teller& t) { t.SetEnabled(false); });
  world.Frames(1);
  EXPECT_EQ(Told(), (Lines{"it wakes"}));
  teller.SetEnabled(true);
  world.Frames(1);
  EXPECT_EQ(Told(), (Lines{"it on", "it starts", "it updates"}));
  // The component still gets its Update in this frame, and is removed after it.
  teller.Destroy();
  world.Frames(1);
  EXPECT_EQ(Told(), (Lines{"it updates", "it off", "it ends"}));
  EXPECT_EQ(object.Get<Teller>(), nullptr);
}

TEST(Scene, CallbacksMayChangeTheWholeScene) {
  struct Chaos : Component {
    void Awake() override { Object().Scene().Create("made in wake").Add<Teller>(); }
    // This sets off a chain: OnDisable then deactivates the parent, while the parent's own
    // activation is still under way.
    void OnEnable() override { Object().SetActive(false); }
    void OnDisable() override { Object().Parent()->SetActive(false); }
    void OnDestroy() override {
      Object().Scene().Create("made at the end").Add<Teller>();
      throw std::runtime_error("an exception ends only its callback");
    }
  };
  Told();
  TestWorld world;
  SceneObject& parent = world.scene.Create("parent", nullptr, false);
  parent.Add<Teller>();
  world.scene.Create("chaos", &parent).Add<Chaos>();
  parent.SetActive(true);
  EXPECT_FALSE(parent.ActiveSelf());
  Lines lines = Told();
  // It doesn't matter whether the parent's Teller was enabled at all, but each OnEnable needs its
  // OnDisable.
  EXPECT_EQ(std::count(lines.begin(), lines.end(), "parent on"),
            std::count(lines.begin(), lines.end(), "parent off"));
  world.Frames(2);
  // OnDestroy creates a new root object and then throws. Clear must remove that object, too.
  world.scene.Clear();
  EXPECT_TRUE(world.scene.Roots().empty());
}

TEST(Scene, CallbacksCannotKeepADestroyedObjectAlive) {
  // Static, because the member functions of a local class can't use the ordinary variables of the
  // function around it.
  static Ref<SceneObject> child;
  struct Clinger : Teller {
    Routine Wait() { co_yield NextFrame{}; }
    void OnDisable() override {
      Teller::OnDisable();
      Object().SetActive(true);
    }
    void OnDestroy() override {
      Teller::OnDestroy();
      Object().SetActive(true);
      child = &Object().Scene().Create("child", &Object());
      StartRoutine(Wait());
    }
  };
  TestWorld world;
  auto& whole = world.Make<Clinger>("whole");
  world.Frames(1);
  Told();
  whole.Object().Destroy();
  world.Frames(2);
  // No "whole on" may appear, although both callbacks activate the object again.
  EXPECT_EQ(Told(), (Lines{"whole updates", "whole off", "whole ends"}));
  EXPECT_TRUE(child.IsDestroyed());

  // Here only the component is destroyed, while its object stays. OnDestroy starts a routine. The
  // scene must drop that routine without an error.
  world.Make<Clinger>("part").Destroy();
  EXPECT_NO_THROW(world.Frames(2));
}

// Update may create an object and destroy it at once. Loading a template does that, too: it creates
// an object for a moment to examine it. Even then, Update of each component runs only once per
// frame.
TEST(Scene, UpdatesEachOnceWhileObjectsComeAndGo) {
  struct Switcher : Component {
    Component* other = nullptr;
    void Update() override {
      // The switcher was created first, so its Update runs before that of the other component,
      // which must then be skipped in this same frame.
      other->SetEnabled(false);
      SceneObject& passing = Object().Scene().Create("passing");
      passing.Add<Teller>();
      Object().Scene().DestroyNow(passing);
    }
  };
  TestWorld world;
  auto& switcher = world.Make<Switcher>("switcher");
  switcher.other = &world.Make<Teller>("switched off");
  world.Make<Teller>("last");
  Told();
  world.Frames(1);
  Lines lines = Told();
  EXPECT_EQ(std::count(lines.begin(), lines.end(), "last updates"), 1);
  EXPECT_EQ(std::count(lines.begin(), lines.end(), "switched off updates"), 0);
}

TEST(Scene, FindsByClassAndInterfaceInHierarchyOrder) {
  struct IThing {
    virtual ~IThing() = default;
  };
  struct Plain : Component {};
  // IThing is no Component, so the search has to go by the actual class of each component.
  struct Thing : Component, IThing {};
  TestWorld world;
  SceneObject& root = world.scene.Create("root");
  SceneObject& off = world.scene.Create("off", &root, false);
  SceneObject& last = world.scene.Create("last", &root);
  root.Add<Plain>();
  Thing& hidden = off.Add<Thing>();
  Thing& seen = last.Add<Thing>();
  EXPECT_EQ(root.Get<IThing>(), nullptr);
  // Skips the inactive object, which comes first. FindAll with true includes it.
  EXPECT_EQ(root.GetInChildren<IThing>(), &seen);
  EXPECT_EQ(world.scene.FindAll<IThing>(true), (std::vector<IThing*>{&hidden, &seen}));
  EXPECT_EQ(last.GetInParents<Plain>(), root.Get<Plain>());
  EXPECT_EQ(world.scene.Find("root/last"), &last);
}

TEST(SceneObject, KeepsItsPlaceWhenMovedToAMirroredParent) {
  TestWorld world;
  SceneObject& mirror = world.scene.Create("mirror");
  mirror.SetPosition({100, 20});
  mirror.SetLocalScale({-2, 2});
  mirror.SetLocalRotation(30);
  SceneObject& child = world.scene.Create("child");
  child.SetPosition({7, 9});
  child.SetRotation(15);
  // The parent would turn, mirror and double the child, so SetParent must adapt the child's local
  // values to keep its place in the world.
  child.SetParent(&mirror);
  EXPECT_NEAR(child.Position().x, 7, 1e-4);
  EXPECT_NEAR(child.Position().y, 9, 1e-4);
  EXPECT_NEAR(child.Rotation(), 15, 1e-4);
  EXPECT_EQ(child.Scale(), (Vector2{1, 1}));

  // Moving a parent must change the version of its children, too, since their world position
  // changes with it.
  unsigned version = child.TransformVersion();
  mirror.SetPosition({0, 0});
  EXPECT_NE(child.TransformVersion(), version);
}

}  // namespace engine
