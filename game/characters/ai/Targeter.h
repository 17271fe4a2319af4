#pragma once

#include <optional>
#include <utility>

#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace game {

class Character;
class IDamageable;

// Returns a key for sorting possible targets: the target with the lowest key is the best to aim at.
// Nearer targets come first. Crates come last, because they would otherwise draw the shots that are
// meant for an enemy behind them. An explosive barrel counts like an enemy until its fuse is lit.
std::pair<bool, float> AimingOrder(const IDamageable& target, float distance);

// Helps a shooter to aim: turns a shot towards an enemy that stands ahead, a little above or below
// the line of fire, with nothing in between.
class Targeter {
 public:
  explicit Targeter(Character& shooter) : owner(&shooter) {}

  // Returns the position from which a projectile of this size should start to this side (1 is
  // right, -1 is left). This is usually `start`. If the shooter stands in a ditch, the position is
  // higher, so that the projectile gets over the edge. It is never higher than the shooter's arms
  // reach.
  engine::Vector2 GetShotStart(engine::Vector2 start, float side, engine::Vector2 size) const;

  // Turns the velocity towards the best target ahead. Leaves the velocity unchanged if the shot
  // hits that target anyway, or if there is no target. To find targets, moves a box of
  // checkAreaSize ahead. The box starts at checkAreaStart if that is given, otherwise at
  // projectileStart.
  void TryAutoTarget(engine::Vector2& velocity, engine::Vector2 projectileStart, float distance,
                     engine::Vector2 projectileSize, engine::Vector2 checkAreaSize,
                     std::optional<engine::Vector2> checkAreaStart = std::nullopt) const;
  // Moves a box of this size ahead by the distance. Of the enemies that the box meets and that a
  // shot of this thickness can reach, returns the best one by AimingOrder. Null if there is none.
  IDamageable* CanHitEnemy(engine::Vector2 start, engine::Vector2 size, engine::Vector2 direction,
                           float distance, float thickness = 0) const {
    return FindAim(start, size, direction, distance, thickness).target;
  }
  // Returns a velocity that points from projectileStart to the target. Its speed is the horizontal
  // speed of the given velocity.
  static engine::Vector2 GetFaceTargetVelocity(engine::Vector2 velocity,
                                               engine::Vector2 projectileStart,
                                               engine::Vector2 target);

 private:
  struct Aim {
    IDamageable* target = nullptr;
    engine::Vector2 at;
  };
  // Aims at the middle of the target, or at its head if only that can be hit.
  Aim FindAim(engine::Vector2 start, engine::Vector2 size, engine::Vector2 direction,
              float distance, float thickness) const;

  engine::Ref<Character> owner;
};

}  // namespace game
