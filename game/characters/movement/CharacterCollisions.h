// Walls that stop enemies and let friends pass.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/characters/Side.h"

namespace engine {
class Collider;
}

namespace game {

class Character;

// Lets characters walk through the blockers of their own side. Keeps a list of all characters'
// colliders and a list of all blockers, so that either can be created first.
class CharacterCollisionManager {
 public:
  static void RegisterCollider(Side side, engine::Collider& collider);
  static void UnregisterCollider(const engine::Collider& collider);
  static void RegisterBlocker(Side side, engine::Collider& blocker);
  static void UnregisterBlocker(const engine::Collider& blocker);
};

// Turns the collider of its object into a wall that stops all characters, except those of the
// owner's side.
class CollisionBlocker : public engine::Component {
 public:
  static void Describe(engine::Description<CollisionBlocker>& d);

 protected:
  void Awake() override;
  void OnDestroy() override;

 private:
  engine::Ref<Character> owner;
  Side side = Side::Wild;  // used if there is no owner
};

}  // namespace game
