#pragma once

#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/foundation/Contracts.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/world/arenas/Sublocation.h"

namespace game {

// Builds a chain of islands that grows to the right while the hero fights on it. When the fight on
// the last island is won, a connector such as a bridge and the next island appear. After every few
// fights a quiet bonus island comes before the next fight. After all fights comes the end island.
// The chain isn't saved: each time the hero enters the location, a new one is built.
class IslandLocation : public InitializableBehaviour<Location&> {
 public:
  void Initialize(Location& ownLocation) override;
  // Adds the next island, with a bonus island before it if one is due.
  void Roll();

  static void Describe(engine::Description<IslandLocation>& d);

 protected:
  // Sets the camera limits. In Initialize it would be too early: Location::Initialize calls that
  // method first, and then sets limits of its own.
  void Start() override { UpdateCameraBounds(); }

 private:
  using Templates = std::vector<Weightable<engine::TemplateOf<Sublocation>>>;

  void SpawnBonusSublocation();
  void SpawnArenaSublocation();
  void SpawnEndSublocation();
  Sublocation& SpawnSublocation(const engine::TemplateOf<Sublocation>& kind, int lvl);
  Connector& SpawnConnector(engine::Vector2 position);
  engine::Vector2 GetNextSpawnPosition() const;
  void UpdateCameraBounds();

  // Chooses an island at random. Prefers islands that aren't in the chain yet.
  engine::TemplateOf<Sublocation> ChooseNew(const Templates& templates);
  // The level of the monsters in a fight, from the number of fights that come before it. The first
  // fight is a little easier than the lowest level of the location.
  int LvlAfter(int fights) const;
  // The level of chests and other objects on the next island.
  int LvlOfThings() const;

  engine::Ref<engine::SceneObject> startPoint;
  int spawns = 5;  // number of islands with a fight
  // How many fights lie between two bonus islands; 0 for no bonus islands.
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
