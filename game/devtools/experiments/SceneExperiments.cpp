// Experiments with objects, assets, events and routines.
#include "engine/content/Assets.h"
#include "engine/content/Template.h"
#include "engine/device/Random.h"
#include "engine/device/Window.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "game/devtools/experiments/Experiment.h"
#include "game/presentation/visuals/Visuals.h"

namespace game::Testing {
namespace {

// Runs small experiments on the live scene: loading an asset, creating and clearing objects,
// reading through references after a destroy, changing the screen size, adding a material, raising
// events and starting routines. The methods named in Describe act on the fields of their class.
// Objects made here are placed under the experiment's own object, which lets Clear find them
// again. Two classes look at engine::Ref: BehaviourTest clears its reference by hand, while
// EngineObjectNullCheck leaves that to the reference. YieldersTest offers no methods and does its
// work in Start.
class AssetLoadTest : public Experiment {
 public:
  void LoadAsset() {
    // The handle stays in a field, so that it outlives this method and UnloadAsset can release it
    // later; a second load replaces it.
    cachedAsset = World().Get<engine::Assets>().Load(assetReference);
    Print(cachedAsset.Get() ? "loaded " + assetReference : "nothing is called " + assetReference);
  }
  void UnloadAsset() { cachedAsset.Release(); }

  static void Describe(engine::Description<AssetLoadTest>& d) {
    d.Field("assetReference", &AssetLoadTest::assetReference)
        .Method("LoadAsset", &AssetLoadTest::LoadAsset)
        .Method("UnloadAsset", &AssetLoadTest::UnloadAsset);
  }

 private:
  std::string assetReference;
  engine::AssetHandle cachedAsset;
};
ENGINE_CLASS(AssetLoadTest);

class InstantiateTest : public Experiment {
 public:
  void Instantiate() {
    SimpleStopwatch stopwatch("Instantiate " + std::to_string(times));
    // Passing this object as the parent is what lets Clear find the copies. With times at 0
    // nothing is created.
    for (int i = 0; i < times; ++i) template_->CreateAt(Object().Position(), &Object());
  }
  void Clear() {
    SimpleStopwatch stopwatch("Instantiate " + std::to_string(times));
    // Goes through a copy of the list, because destroying a child may change the list of children.
    // The round brackets matter: with braces the vector would hold the two iterators instead of
    // the children. Children that weren't made by Instantiate are destroyed too.
    for (auto* child : std::vector(Object().Children().begin(), Object().Children().end())) {
      child->Destroy();
    }
  }

  static void Describe(engine::Description<InstantiateTest>& d) {
    d.Field("template", &InstantiateTest::template_)
        .Field("times", &InstantiateTest::times)
        .Method("Instantiate", &InstantiateTest::Instantiate)
        .Method("Clear", &InstantiateTest::Clear);
  }

 private:
  engine::Ref<engine::Template> template_;
  int times = 0;
};
ENGINE_CLASS(InstantiateTest);

class SpriteHolder : public engine::Component {
 public:
  engine::Ref<engine::Sprite> sprite;
  int number = 0;

  static void Describe(engine::Description<SpriteHolder>& d) {
    d.Field("sprite", &SpriteHolder::sprite).Field("number", &SpriteHolder::number);
  }
};
ENGINE_CLASS(SpriteHolder);

// Shows that references to a destroyed object become null.
class BehaviourTest : public Experiment {
 public:
  void DestroyHolder() {
    if (spriteHolder) spriteHolder->Object().Destroy();
    // Clears the reference at once, so the other methods see null no matter when the engine
    // carries out the destruction.
    spriteHolder = nullptr;
  }
  void PrintSpriteName() {
    // Prints the key if both the holder and its sprite are there. The holder is tested first,
    // since its sprite can't be reached without it.
    Print(spriteHolder && spriteHolder->sprite ? spriteHolder->sprite->key : "none");
  }
  void SetSprite() {
    // The renderer isn't tested, so it has to be set whenever a holder is.
    if (spriteHolder) spriteRenderer->SetSprite(spriteHolder->sprite);
  }
  void PrintNumber() { Print(spriteHolder ? std::to_string(spriteHolder->number) : "none"); }

  static void Describe(engine::Description<BehaviourTest>& d) {
    d.Field("spriteHolder", &BehaviourTest::spriteHolder)
        .Field("spriteRenderer", &BehaviourTest::spriteRenderer)
        .Method("PrintSpriteName", &BehaviourTest::PrintSpriteName)
        .Method("SetSprite", &BehaviourTest::SetSprite)
        .Method("PrintNumber", &BehaviourTest::PrintNumber)
        .Method("Destroy", &BehaviourTest::DestroyHolder);
  }

 private:
  engine::Ref<SpriteHolder> spriteHolder;
  engine::Ref<engine::SpriteRenderer> spriteRenderer;
};
ENGINE_CLASS(BehaviourTest);

class SetScreenResolution : public Experiment {
 public:
  void Set() { World().Get<engine::Window>().FillScreen(resolution[0], resolution[1]); }
  void GetScreenSize() {
    const engine::Vector2 size = World().Get<engine::Window>().Size();
    // The cast drops fractions, so 719.5 is printed as 719.
    Print(std::to_string(static_cast<int>(size.x)));
    Print(std::to_string(static_cast<int>(size.y)));
  }

  static void Describe(engine::Description<SetScreenResolution>& d) {
    d.Field("resolution", &SetScreenResolution::resolution)
        .Method("SetScreenResolution", &SetScreenResolution::Set)
        .Method("GetScreenSize", &SetScreenResolution::GetScreenSize);
  }

 private:
  std::array<int, 2> resolution{1280, 720};
};
ENGINE_CLASS(SetScreenResolution);

// Adds a material on top of a character's own, and removes it again.
class MaterialsTest : public Experiment {
 public:
  void AddMaterial() {
    visuals->AddMaterial(material, 0);
    visuals->DebugMaterials();
  }
  void RemoveMaterial() {
    // Takes the same material and number as AddMaterial, so that it undoes that call.
    visuals->RemoveMaterial(material, 0);
    visuals->DebugMaterials();
  }

  static void Describe(engine::Description<MaterialsTest>& d) {
    d.Needed("visuals", &MaterialsTest::visuals)
        .Needed("material", &MaterialsTest::material)
        .Method("AddMaterial", &MaterialsTest::AddMaterial)
        .Method("RemoveMaterial", &MaterialsTest::RemoveMaterial);
  }

 protected:
  void Awake() override { visuals->Initialize(); }

 private:
  engine::Ref<Visuals> visuals;
  engine::Ref<engine::Material> material;
};
ENGINE_CLASS(MaterialsTest);

// An argument without data, to set an event that passes a value beside one that passes none.
struct Empty {};

// Raises two kinds of events: those whose listeners can be set in content files (AuthoredEvent),
// and those whose listeners can only be added by code (Event).
class EngineEventHolder : public Experiment {
 public:
  engine::AuthoredEvent<> simpleEvent;
  engine::AuthoredEvent<int> intEvent;
  engine::Event<> plain;
  engine::Event<int> plainInt;
  engine::Event<Empty> plainEmpty;

  void CallEvents() {
    simpleEvent();
    intEvent(1);
    plain();
    plainInt(1);
    plainEmpty({});
  }

  static void Describe(engine::Description<EngineEventHolder>& d) {
    d.Field("simpleEvent", &EngineEventHolder::simpleEvent)
        .Field("intEvent", &EngineEventHolder::intEvent)
        .Method("CallEvents", &EngineEventHolder::CallEvents);
  }
};
ENGINE_CLASS(EngineEventHolder);

// Creates a thousand waits, and starts a thousand routines that never end, to see how much that
// slows down the game. Waits are plain values, so there is no cache of waits to measure.
class YieldersTest : public Experiment {
 public:
  static void Describe(engine::Description<YieldersTest>&) {}

 protected:
  void Start() override {
    constexpr int count = 1000;
    for (int i = 0; i < count; ++i) {
      [[maybe_unused]] engine::Wait wait =
          engine::Seconds{engine::SharedRandom().Range(0.0f, 100.0f)};
    }
    // Each routine waits 0.1 seconds at a time, so a thousand of them add up to roughly 10,000
    // wake-ups per second as long as frames come fast enough.
    for (int i = 0; i < count; ++i) StartRoutine(WaitForEver());
  }

 private:
  engine::Routine WaitForEver() {
    while (true) co_yield engine::Seconds{0.1};
  }
};
ENGINE_CLASS(YieldersTest);

class IObject {
 public:
  virtual ~IObject() = default;
};

// Is a component and an interface at once, so one object can be looked at from both sides.
class EngineObject : public engine::Component, public IObject {
 public:
  static void Describe(engine::Description<EngineObject>&) {}
};
ENGINE_CLASS(EngineObject);

// Returns true for a destroyed component, too: then an engine::Ref becomes null, unlike a plain
// pointer.
bool IsNull(const engine::Ref<EngineObject>& object) { return !object; }

class EngineObjectNullCheck : public Experiment {
 public:
  void Create() {
    // Removes the former object first, so repeated calls don't pile up objects called TEST.
    DestroyObject();
    obj = &World().scene.Create("TEST", &Object()).Add<EngineObject>();
  }
  void DestroyObject() {
    // Leaves obj as it is: the reference becomes null by itself once its object is gone, which
    // CheckNulls then shows.
    if (obj) obj->Object().Destroy();
  }
  void CheckNulls() {
    // Tests the same reference directly here and through IsNull below, so the two printed lines
    // agree. Before the first Create both say True.
    const bool isNull = !obj;
    Print(std::string("Engine object: null = ") + (isNull ? "True" : "False"));
    Print(std::string("Interface: null = ") + (IsNull(obj) ? "True" : "False"));
  }

  static void Describe(engine::Description<EngineObjectNullCheck>& d) {
    d.Method("Create", &EngineObjectNullCheck::Create)
        .Method("Destroy", &EngineObjectNullCheck::DestroyObject)
        .Method("CheckNulls", &EngineObjectNullCheck::CheckNulls);
  }

 private:
  engine::Ref<EngineObject> obj;
};
ENGINE_CLASS(EngineObjectNullCheck);

}  // namespace
}  // namespace game::Testing
