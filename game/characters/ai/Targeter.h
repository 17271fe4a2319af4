#pragma once

#include <optional>
#include <utility>

#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace game {

class Character;
class IDamageable;

// How good a target this is, the least being the best. A crate would draw all that is meant for who
// stands behind it, so it is aimed at only when nobody is there. A barrel is as good as a foe until
// it is lit.
std::pair<bool, float> AimingOrder(const IDamageable& target, float distance);

// Helps a shooter to aim: turns a shot towards an enemy that stands ahead, a little above or below
// the line of fire, with nothing in between.
class Targeter {
 public:
  explicit Targeter(Character& shooter) : owner(&shooter) {}

  // Where a thing of this size leaves that is to fly to this side, 1 or -1. From there, or, in a
  // ditch, as much higher as it takes to get over the edge, if arms reach so far.
  engine::Vector2 GetShotStart(engine::Vector2 start, float side, engine::Vector2 size) const;

  // Keeps the velocity when the shot hits the right one anyway, or there is nobody to hit. What
  // lies ahead is searched with the check area, from its own start if it has one.
  void TryAutoTarget(engine::Vector2& velocity, engine::Vector2 projectileStart, float distance,
                     engine::Vector2 projectileSize, engine::Vector2 checkAreaSize,
                     std::optional<engine::Vector2> checkAreaStart = std::nullopt) const;
  // The nearest enemy within an area of this size that moves so far, whom a shot as thick as that
  // can reach; null when there is none.
  IDamageable* CanHitEnemy(engine::Vector2 start, engine::Vector2 size, engine::Vector2 direction,
                           float distance, float thickness = 0) const {
    return FindAim(start, size, direction, distance, thickness).target;
  }
  // As fast as it was to the side.
  static engine::Vector2 GetFaceTargetVelocity(engine::Vector2 velocity,
                                               engine::Vector2 projectileStart,
                                               engine::Vector2 target);

 private:
  struct Aim {
    IDamageable* target = nullptr;
    engine::Vector2 at;
  };
  // At its middle, or at its head where one sees only that.
  Aim FindAim(engine::Vector2 start, engine::Vector2 size, engine::Vector2 direction,
              float distance, float thickness) const;

  engine::Ref<Character> owner;
};

}  // namespace game
