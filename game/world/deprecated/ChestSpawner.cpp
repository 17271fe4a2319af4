/*
 * Delays the creation of a box until its spawner is seen, and then hands over what the location
 * has told the spawner. The level, the features and the extra drops arrive through the interface
 * methods and are only stored, because no chest exists yet. The first BecameVisible event makes
 * the box and passes the stored values to its chests. Whatever arrives after that no longer
 * reaches them.
 */
#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/presentation/visuals/VisualTrigger.h"
#include "game/world/chests/ChestScript.h"
#include "game/world/locations/LocationHooks.h"

namespace game {
namespace {

// Creates one of several kinds of boxes when the spawner comes into view for the first time.
class ChestSpawner : public engine::Component,
                     public INeedLocationLevel,
                     public INeedLocationFeatures,
                     public IHasDrop {
 public:
  struct SpawnObject {
    engine::Ref<engine::Template> ObjectToSpawn;
    int Chance = 1;

    float Weight() const { return static_cast<float>(Chance); }
    static void Describe(engine::Description<SpawnObject>& d) {
      d.Needed("ObjectToSpawn", &SpawnObject::ObjectToSpawn).Field("Chance", &SpawnObject::Chance);
    }
  };

  int LvlGroup() const override { return 1; }
  void SetLvl(int newLvl) override { Lvl = newLvl; }
  void SetFeatures(const std::vector<LocationFeature>& ofPlace) override { features = ofPlace; }
  void AddDrop(const std::vector<Drop>& more) override {
    // Appends, so the drops from the content file stay and several calls add up.
    newDrops.insert(newDrops.end(), more.begin(), more.end());
  }

  static void Describe(engine::Description<ChestSpawner>& d) {
    d.Needed("visualTrigger", &ChestSpawner::visualTrigger)
        .Needed("SpawnPoint", &ChestSpawner::SpawnPoint)
        .Field("newDrops", &ChestSpawner::newDrops)
        .Needed("SpawnObjects", &ChestSpawner::SpawnObjects);
  }

 protected:
  void Awake() override {
    visualTrigger->BecameVisible.Add(this, &ChestSpawner::WhenBecameVisible);
  }

 private:
  void WhenBecameVisible() {
    // Alpha 0 hides the editor sprite. This stands before the check below, so it happens on every
    // event.
    SpawnPoint->color = {1, 1, 1, 0};
    // The exchange sets the flag and returns its old value: false the first time, true on each
    // later event, which then creates nothing.
    if (std::exchange(used, true)) return;
    const engine::Vector2 at = SpawnPoint->Object().Position();
    auto& made = Choose(SpawnObjects)->ObjectToSpawn->CreateAt(at, &Object());
    // The created object may hold several chests, and each of them gets the same values.
    for (ChestScript* each : made.GetAllInChildren<ChestScript>()) {
      each->SetLvl(Lvl);
      each->AddDrop(newDrops);
      each->SetFeatures(features);
    }
  }

  engine::Ref<VisualTrigger> visualTrigger;
  // The sprite is visible only in the editor.
  engine::Ref<engine::SpriteRenderer> SpawnPoint;
  std::vector<Drop> newDrops;
  std::vector<SpawnObject> SpawnObjects;
  int Lvl = 1;
  std::vector<LocationFeature> features;
  bool used = false;
};
ENGINE_CLASS(ChestSpawner);

}  // namespace
}  // namespace game
