// How new pieces of a place come into being before the player's eyes.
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

// Told when its piece has been put in its place while the player is there.
class IEmerges {
 public:
  virtual ~IEmerges() = default;
  virtual void Emerge() = 0;
};

// Waits below for somebody who sees it, and then rises to its place.
class RisingIsland : public engine::Component, public IEmerges {
 public:
  void Emerge() override;

  static void Describe(engine::Description<RisingIsland>& d);

 private:
  engine::Routine Rise();

  float depth = 40;
  float duration = 2;
  float sight = 200;  // from where it begins to the player
  engine::AuthoredEvent<> riseEvent;
  engine::AuthoredEvent<> risenEvent;
};

// Is laid plank by plank from the left, some time after somebody has come to its beginning.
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
  engine::AuthoredEvent<> waitEvent;  // there is no way yet
  engine::AuthoredEvent<> plankEvent;
  engine::AuthoredEvent<> laidEvent;

  std::vector<std::pair<engine::Cell, engine::Ref<engine::Tile>>> planks;
};

}  // namespace game
