// Components that let new pieces of a location appear while the player watches.
#pragma once

#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/graphics/tiles/Tile.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace engine {
class Tilemap;
}

namespace game {

// Implemented by components that animate how a new piece of a location appears. Emerge is called
// when the piece has been placed in its final position. It isn't called for pieces that exist
// before the player arrives.
class IEmerges {
 public:
  virtual ~IEmerges() = default;
  virtual void Emerge() = 0;
};

// Keeps a new island below its final position until the hero is near enough to see it. Then lets
// the island rise.
class RisingIsland : public engine::Component, public IEmerges {
 public:
  void Emerge() override;

  static void Describe(engine::Description<RisingIsland>& d);

 private:
  engine::Routine Rise();

  float depth = 40;
  float duration = 2;
  float sight = 200;  // horizontal distance from the island's origin at which the hero sees it
  engine::AuthoredEvent<> riseEvent;
  engine::AuthoredEvent<> risenEvent;
};

// Lays a bridge plank by plank from the left. Begins a moment after the hero has come near the
// bridge's origin.
class UnrollingBridge : public engine::Component, public IEmerges {
 public:
  void Emerge() override;

  static void Describe(engine::Description<UnrollingBridge>& d);

 private:
  void FindPlanks();
  engine::Routine Unroll();

  engine::Ref<engine::Tilemap> tilemap;
  float delay = 2;
  float frequency = 0.09f;  // seconds from one plank to the next
  float sight = 200;
  // Raised when the planks have been removed, before the first one is laid again. The content files
  // (JSON) use this event to block the way until laidEvent.
  engine::AuthoredEvent<> waitEvent;
  engine::AuthoredEvent<> plankEvent;
  engine::AuthoredEvent<> laidEvent;

  std::vector<std::pair<engine::Cell, engine::Ref<engine::Tile>>> planks;
};

}  // namespace game
