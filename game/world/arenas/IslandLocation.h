#pragma once

#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/foundation/Contracts.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/world/arenas/Sublocation.h"

namespace game {

// A place that grows to the right while it is played: whoever wins the fight on its last island
// gets a way to the next one. After some fights there is an island without any before that, and
// after all of them comes the end.
class IslandLocation : public InitializableBehaviour<Location&> {
 public:
  void Initialize(Location& ownLocation) override;
  // The next piece, and what comes with it.
  void Roll();

  static void Describe(engine::Description<IslandLocation>& d);

 protected:
  void Start() override { UpdateCameraBounds(); }  // the location has set its own meanwhile

 private:
  using Templates = std::vector<Weightable<engine::TemplateOf<Sublocation>>>;

  void SpawnBonusSublocation();
  void SpawnArenaSublocation();
  void SpawnEndSublocation();
  Sublocation& SpawnSublocation(const engine::TemplateOf<Sublocation>& kind, int lvl);
  Connector& SpawnConnector(engine::Vector2 position);
  engine::Vector2 GetNextSpawnPosition() const;
  void UpdateCameraBounds();

  // One that isn't there yet, as long as there are such.
  engine::TemplateOf<Sublocation> ChooseNew(const Templates& templates);
  // Of the fight after so many others.
  int LvlAfter(int fights) const;
  int LvlOfThings() const;

  engine::Ref<engine::SceneObject> startPoint;
  int spawns = 5;  // islands with a fight
  int spawnBonusEvery = 3;
  Templates sublocationTemplateWeightables;
  Templates bonusSublocationTemplateWeightables;
  engine::TemplateOf<Sublocation> endSublocationTemplate;
  std::vector<engine::TemplateOf<Connector>> connectorTemplates;

  engine::Ref<Location> location;
  std::vector<engine::Ref<Sublocation>> spawnedSublocations;
  std::vector<engine::TemplateOf<Sublocation>> used;
  int spawnedArenaLocations = 0;
  bool complete = false;
};

}  // namespace game
