#pragma once

#include <optional>
#include <utility>

#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace game {

class Character;
class IDamageable;

// Sorts targets by how much they are worth aiming at; the lowest value is the best. Crates come
// last, because they would otherwise draw the shots that are meant for an enemy behind them. An
// explosive barrel counts like an enemy until its fuse is lit.
std::pair<bool, float> AimingOrder(const IDamageable& target, float distance);

// Helps a shooter to aim: turns a shot towards an enemy that stands ahead, a little above or below
// the line of fire, with nothing in between.
class Targeter {
 public:
  explicit Targeter(Character& shooter) : owner(&shooter) {}

  // Returns the position from which a projectile of this size should start to this side (1 is
  // right, -1 is left). This is `start`, except in a ditch: there it is high enough for the
  // projectile to get over the edge, if the shooter's arms reach that far.
  engine::Vector2 GetShotStart(engine::Vector2 start, float side, engine::Vector2 size) const;

  // Turns the velocity towards the best target ahead. Keeps it if the shot hits that target anyway,
  // or if there is no target. The search moves a box of checkAreaSize ahead, beginning at
  // checkAreaStart or else at projectileStart.
  void TryAutoTarget(engine::Vector2& velocity, engine::Vector2 projectileStart, float distance,
                     engine::Vector2 projectileSize, engine::Vector2 checkAreaSize,
                     std::optional<engine::Vector2> checkAreaStart = std::nullopt) const;
  // Moves a box of this size ahead by the distance. Returns the best target in its way that a shot
  // of this thickness can reach, or null.
  IDamageable* CanHitEnemy(engine::Vector2 start, engine::Vector2 size, engine::Vector2 direction,
                           float distance, float thickness = 0) const {
    return FindAim(start, size, direction, distance, thickness).target;
  }
  // Returns the velocity towards the target. Its speed is the horizontal speed of the given
  // velocity.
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
