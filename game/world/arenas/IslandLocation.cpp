/*
 * Builds the chain of islands one step at a time. Initialize places the first step, and the end
 * event of each fight calls Roll again, so the hero's victories drive the growth. For each island,
 * SpawnSublocation first joins a connector to the end of the chain and then the island to the
 * connector. The number of fights placed so far decides when bonus islands come, how high the
 * levels are and when the end island follows. After that island, Roll does nothing more.
 */
#include "game/world/arenas/IslandLocation.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Routines.h"
#include "game/foundation/collections/Lists.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/world/arenas/ArenaEnemySpawner.h"
#include "game/world/arenas/Emergence.h"
#include "game/world/locations/Location.h"
#include "game/world/locations/LocationDifficulty.h"

namespace game {

ENGINE_CLASS(IslandLocation);

void IslandLocation::Initialize(Location& ownLocation) {
  location = &ownLocation;
  Roll();
}

void IslandLocation::Roll() {
  if (complete) return;
  // With spawnBonusEvery 3 and spawns 6, a bonus island is due at 3 placed fights and again at 6,
  // just before the end island. The second condition rules it out at 0 fights, although 0 % 3 is
  // 0. The first one also prevents a division by zero.
  const bool isBonusDue = spawnBonusEvery > 0 && spawnedArenaLocations >= spawnBonusEvery &&
                          spawnedArenaLocations % spawnBonusEvery == 0;
  // Animate only later islands: the first one exists before the player arrives.
  const bool isWatched = !spawnedSublocations.empty();
  // The loop below treats all children from this index on as new pieces, so it relies on new
  // children being added at the end.
  const auto before = Object().Children().size();
  if (isBonusDue) SpawnBonusSublocation();
  if (spawnedArenaLocations < spawns) {
    SpawnArenaSublocation();
  } else {
    SpawnEndSublocation();
  }
  if (!isWatched) return;
  // Call Emerge only after all pieces have been placed: RisingIsland::Emerge moves its piece down,
  // but the next piece must join on to its final position.
  for (engine::SceneObject* piece : Object().Children().subspan(before)) {
    for (auto* each : piece->GetAllInChildren<IEmerges>()) each->Emerge();
  }
}

engine::TemplateOf<Sublocation> IslandLocation::ChooseNew(const Templates& templates) {
  auto isUsed = [this](const auto& each) {
    return std::ranges::find(used, each.Element()) != used.end();
  };
  Templates fresh;
  std::ranges::copy_if(templates, std::back_inserter(fresh),
                       [&](const auto& each) { return each.Weight() > 0 && !isUsed(each); });
  // Arena and bonus islands share the list of used templates. When no unused template with a
  // weight above 0 is left, the choice falls back to the full list, and islands repeat.
  const auto chosen = ChooseElement(fresh.empty() ? templates : fresh);
  used.push_back(chosen);
  return chosen;
}

void IslandLocation::SpawnBonusSublocation() {
  SpawnSublocation(ChooseNew(bonusSublocationTemplateWeightables), LvlOfThings());
}

void IslandLocation::SpawnArenaSublocation() {
  Sublocation& island = SpawnSublocation(ChooseNew(sublocationTemplateWeightables), LvlOfThings());
  auto& fight = island.Object().GetRequired<ArenaEnemySpawner>();
  // The count doesn't include this fight yet, so the first fight gets LvlAfter(0).
  fight.Initialize(LvlAfter(spawnedArenaLocations), location->Features(),
                   location->Difficulty().Drops());
  fight.EndEngineEvent().Add(this, &IslandLocation::Roll);
  ++spawnedArenaLocations;
}

void IslandLocation::SpawnEndSublocation() {
  complete = true;
  SpawnSublocation(endSublocationTemplate, location->Asset().Lvls().max);
}

int IslandLocation::LvlAfter(int fights) const {
  const Lvls lvls = location->Asset().Lvls();
  // With levels 10 to 20 and 5 spawns, 0 earlier fights give level 8, 1 gives 10 and 4 give 16.
  // Only the end island uses the highest level.
  const float share = static_cast<float>(fights - 1) / static_cast<float>(spawns);
  return static_cast<int>(share * static_cast<float>(lvls.max - lvls.min) +
                          static_cast<float>(lvls.min));
}

// Returns the level of chests and other objects on the next island. The monsters of the first fight
// are below the lowest level of the location, but the objects never are.
int IslandLocation::LvlOfThings() const {
  return std::max(LvlAfter(spawnedArenaLocations), location->Asset().Lvls().min);
}

Sublocation& IslandLocation::SpawnSublocation(const engine::TemplateOf<Sublocation>& kind,
                                              int lvl) {
  Connector& connector = SpawnConnector(GetNextSpawnPosition());
  Sublocation& island = kind.CreateAt(connector.EndPosition(), &Object());
  location->Attune(island.Object(), {lvl, lvl});
  island.Initialize(*location);
  // StartOffset is right only after Initialize has moved startPoint to the edge of the ground. If
  // the connector ends at x = 40 and the ground starts at 37, the offset is -3, so the island
  // moves to 43 and its ground starts at 40.
  island.Object().SetPosition(island.Object().Position() - island.StartOffset());
  location->KeepAboveKillZone(island.GroundTilemap());
  // Add the island before the camera update, which measures up to the last entry.
  spawnedSublocations.push_back(&island);
  UpdateCameraBounds();
  return island;
}

engine::Vector2 IslandLocation::GetNextSpawnPosition() const {
  return spawnedSublocations.empty() ? startPoint->Position()
                                     : spawnedSublocations.back()->EndPosition();
}

Connector& IslandLocation::SpawnConnector(engine::Vector2 position) {
  const auto& kind = GetRandomElement(connectorTemplates);
  Connector& connector = kind.CreateAt(position, &Object());
  connector.Object().SetPosition(position - connector.StartOffset());
  return connector;
}

void IslandLocation::UpdateCameraBounds() {
  auto* follow = Camera2DFollow::Instance();
  if (!follow || spawnedSublocations.empty()) return;
  follow->ClearLimits();
  follow->SetLimit(WidthOf(location->Ground(), spawnedSublocations.back()->GroundTilemap()));
}

void IslandLocation::Describe(engine::Description<IslandLocation>& d) {
  d.Needed("startPoint", &IslandLocation::startPoint)
      .Field("spawns", &IslandLocation::spawns)
      .Field("spawnBonusEvery", &IslandLocation::spawnBonusEvery)
      .Deferred("sublocationTemplateWeightables", &IslandLocation::sublocationTemplateWeightables)
      .Deferred("bonusSublocationTemplateWeightables",
                &IslandLocation::bonusSublocationTemplateWeightables)
      .Deferred("endSublocationTemplate", &IslandLocation::endSublocationTemplate)
      .Needed("connectorTemplates", &IslandLocation::connectorTemplates);
}

}  // namespace game
