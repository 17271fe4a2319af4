#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "game/characters/stats/LocationFeature.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/loot/Drop.h"
#include "game/world/locations/LocationHooks.h"
#include "game/world/locations/RealmEntity.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

class Character;
class ChestScript;
class VisualTrigger;

// The saved state of a BoxSpawner: its boxes, and when the first of them was broken.
struct BoxSpawnerData {
  // A box that still stands. Its position is relative to the spawner, in whole units.
  struct Box {
    struct Place {
      int x = 0;
      int y = 0;

      static void Describe(engine::Description<Place>& d);
    };
    std::string id;
    Place lPos;

    static void Describe(engine::Description<Box>& d);
  };
  static constexpr std::int64_t none = -1;

  bool intact = false;
  std::int64_t cooldownStartedTime = none;
  std::vector<Box> boxesData;

  static void Describe(engine::Description<BoxSpawnerData>& d);
};

// Places a group of boxes when the spawner comes into view. Some time after the first box was
// broken, a new group replaces the remaining boxes. In locations that aren't of type Realm, this
// happens only when the hero enters the location again. Until then, the save file keeps which boxes
// are left and where they stand.
class BoxSpawner : public engine::Component,
                   public INeedLocationLevel,
                   public INeedLocationFeatures,
                   public IHasDrop,
                   public IInitializable<Location&>,
                   public ISavableEntity<BoxSpawnerData> {
 public:
  using BoxData = BoxSpawnerData::Box;
  using Data = BoxSpawnerData;
  static constexpr std::int64_t none = BoxSpawnerData::none;

  int LvlGroup() const override { return 1; }
  void SetLvl(int newLvl) override { lvl = newLvl; }
  void SetFeatures(const std::vector<LocationFeature>& ofPlace) override { features = ofPlace; }
  void AddDrop(const std::vector<Drop>& more) override;

  void Initialize(Location& location) override {
    cooldownDuration = CooldownIn(location, cooldownDuration);
  }
  // The id from the content files (JSON), or the name of the object if no id is set there.
  std::string Id() const override { return id.empty() ? Object().name : id; }
  Data GetState() const override;
  void RestoreState(const Data& state) override;

  static void Describe(engine::Description<BoxSpawner>& d);

 protected:
  void Awake() override;

 private:
  bool InCooldown() const;
  void OnFirstSeen();
  void OnSeen();
  void Restore(const BoxData& saved);
  void SpawnGroup();
  void TakeIn(ChestScript& box);
  BoxData::Place PlaceOf(const ChestScript& box) const;
  void OnBroken(Character*);

  std::string id;
  engine::Ref<VisualTrigger> visualTrigger;
  engine::Ref<engine::SpriteRenderer> spawnPoint;  // its sprite is visible only in the editor
  float cooldownDuration = 180;                    // in seconds of play time
  std::vector<Drop> newDrops;
  // The groups to choose from at random. Each holds one or several boxes.
  std::vector<Weightable<engine::Ref<engine::Template>>> weightablePrerabs;
  int lvl = 1;
  std::vector<LocationFeature> features;
  bool intact = false;
  std::int64_t cooldownStartedTime = none;
  std::vector<BoxData> previousBoxesSpawnedData;
  std::vector<engine::Ref<ChestScript>> spawnedBoxes;
};

}  // namespace game
