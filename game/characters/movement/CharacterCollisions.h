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

// Knows the colliders of all characters and of all blockers by their sides, and lets those of one
// side through each other, whoever comes first.
class CharacterCollisionManager {
 public:
  static void RegisterCollider(Side side, engine::Collider& collider);
  static void UnregisterCollider(const engine::Collider& collider);
  static void RegisterBlocker(Side side, engine::Collider& blocker);
  static void UnregisterBlocker(const engine::Collider& blocker);
};

// Makes the collider of its object a wall for all who aren't of its owner's side, or of one that
// content names.
class CollisionBlocker : public engine::Component {
 public:
  static void Describe(engine::Description<CollisionBlocker>& d);

 protected:
  void Awake() override;
  void OnDestroy() override;

 private:
  engine::Ref<Character> owner;
  Side side = Side::Wild;  // of one without an owner
};

}  // namespace game
