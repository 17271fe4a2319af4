/*
 * Hides a new piece of the location at first, then waits frame by frame until the hero is near and
 * animates it into place. Both components start a routine from Emerge and use the same horizontal
 * distance test. The island moves its whole object, while the bridge remembers its tiles, clears
 * the tilemap and puts them back one at a time. Events mark the stages, so that other objects can
 * react to them.
 */
#include "game/world/arenas/Emergence.h"

#include <cmath>

#include "engine/content/Describe.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Player.h"

namespace game {

ENGINE_CLASS(RisingIsland);
ENGINE_CLASS(UnrollingBridge);

namespace {

// Height plays no part, so lowering an island doesn't change when it is seen. Without a player the
// result is false, and the routines keep waiting.
bool IsSeenBy(const Player* player, engine::Vector2 place, float sight) {
  return player && std::abs(player->Object().Position().x - place.x) < sight;
}

}  // namespace

void RisingIsland::Emerge() { StartRoutine(Rise()); }

engine::Routine RisingIsland::Rise() {
  // Has to be read before the island is lowered, since both the path and the final position are
  // computed from it.
  const engine::Vector2 end = Object().LocalPosition();
  Object().SetLocalPosition(end - engine::Vector2{0, depth});
  while (!IsSeenBy(Player::Current(), Object().Position(), sight)) co_yield engine::NextFrame{};
  riseEvent();
  for (float passed = 0; passed < duration; passed += Time().Delta()) {
    // The island slows down while it rises.
    const float left = 1 - passed / duration;
    // The remaining depth shrinks with the square of the remaining time. With depth 40 and
    // duration 2, the island is 22.5 below its end after 0.5 seconds and 10 below after 1 second.
    Object().SetLocalPosition(end - engine::Vector2{0, depth * left * left});
    co_yield engine::NextFrame{};
  }
  // The loop ends before it sets a position for the full duration, so this closes the remaining
  // gap. It also places the island at once when duration is 0.
  Object().SetLocalPosition(end);
  risenEvent();
}

void RisingIsland::Describe(engine::Description<RisingIsland>& d) {
  d.Field("depth", &RisingIsland::depth)
      .Field("duration", &RisingIsland::duration)
      .Field("sight", &RisingIsland::sight)
      .Field("riseEvent", &RisingIsland::riseEvent)
      .Field("risenEvent", &RisingIsland::risenEvent);
}

void UnrollingBridge::Emerge() {
  // Look for the planks only once. When Emerge is called again before the bridge is complete, the
  // tilemap holds only some of them.
  if (planks.empty()) FindPlanks();
  tilemap->ClearTiles();
  waitEvent();
  StartRoutine(Unroll());
}

void UnrollingBridge::FindPlanks() {
  const engine::CellRange cells = tilemap->CellBounds();
  // The outer loop runs over x, so the list is sorted by column, and Unroll lays the bridge from
  // the left simply by following it. The max bounds are exclusive.
  for (int x = cells.min.x; x < cells.max.x; ++x) {
    for (int y = cells.min.y; y < cells.max.y; ++y) {
      // Empty cells are left out, so Unroll spends no pause on gaps.
      if (auto tile = tilemap->TileAt({x, y})) planks.emplace_back(engine::Cell{x, y}, tile);
    }
  }
}

engine::Routine UnrollingBridge::Unroll() {
  while (!IsSeenBy(Player::Current(), Object().Position(), sight)) co_yield engine::NextFrame{};
  co_yield engine::Seconds{delay};
  for (const auto& [cell, tile] : planks) {
    tilemap->SetTile(cell, tile);
    plankEvent();
    // The pause is per tile, not per column: 20 tiles at 0.09 seconds take about 1.8 seconds. It
    // also follows the last tile, before laidEvent.
    co_yield engine::Seconds{frequency};
  }
  laidEvent();
}

void UnrollingBridge::Describe(engine::Description<UnrollingBridge>& d) {
  d.Needed("tilemap", &UnrollingBridge::tilemap)
      .Field("delay", &UnrollingBridge::delay)
      .Field("frequency", &UnrollingBridge::frequency)
      .Field("sight", &UnrollingBridge::sight)
      .Field("waitEvent", &UnrollingBridge::waitEvent)
      .Field("plankEvent", &UnrollingBridge::plankEvent)
      .Field("laidEvent", &UnrollingBridge::laidEvent)
      .Method("Emerge", &UnrollingBridge::Emerge);
}

}  // namespace game
