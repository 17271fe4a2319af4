#pragma once

#include "engine/object/Event.h"
#include "engine/object/Geometry.h"
#include "game/characters/Side.h"

namespace game {

class Character;
struct HitData;

// Implemented by everything that can be hit, such as characters and crates.
class IDamageable {
 public:
  virtual ~IDamageable() = default;
  virtual game::Side Side() const = 0;
  // Returns false if the target was already dead or has evaded the hit.
  virtual bool TakeDamage(const HitData& hit) = 0;
  virtual bool IsAlive() const = 0;
  // Raised when the target dies. Passes the killer, or null if there is none.
  virtual engine::Event<Character*>& DeathEvent() = 0;
  // The middle of the target, at which attackers aim. The position of the target's object can be
  // different: for a crate, it is at the bottom.
  virtual engine::Vector2 Position() const = 0;
  // Whether the AI and homing projectiles may choose this target. Other attacks can hit the target
  // even if this is false.
  virtual bool Reachable() const { return true; }
  // Whether this is an object that breaks or explodes, and not a character.
  virtual bool IsDestructible() const { return true; }
};

// Characters and objects of another side are enemies.
inline bool CanBeAttackedBy(const IDamageable& target, Side side) { return target.Side() != side; }
inline bool IsFriendlyTo(const IDamageable& target, Side side) { return target.Side() == side; }

}  // namespace game
