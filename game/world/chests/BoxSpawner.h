#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "game/characters/stats/LocationFeature.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/loot/Drop.h"
#include "game/world/locations/LocationData.h"
#include "game/world/locations/LocationHooks.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

class Character;
class ChestScript;
class VisualTrigger;

// Which boxes a place remembers, and when the last was broken.
struct BoxSpawnerData {
  // One that still stands, beside the spawner.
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

// Fills a spot with boxes. Some time after one was broken, a new group stands there, outside of
// realms at the next visit; until then the place remembers which are left, and where.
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
  // The object's name, unless content says something else.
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
  engine::Ref<engine::SpriteRenderer> spawnPoint;  // seen only while the place is being built
  float cooldownDuration = 180;                    // in seconds of play
  std::vector<Drop> newDrops;
  // Each with one box or several.
  std::vector<Weightable<engine::Ref<engine::Template>>> weightablePrerabs;
  int lvl = 1;
  std::vector<LocationFeature> features;
  bool intact = false;
  std::int64_t cooldownStartedTime = none;
  std::vector<BoxData> previousBoxesSpawnedData;
  std::vector<engine::Ref<ChestScript>> spawnedBoxes;
};

}  // namespace game
