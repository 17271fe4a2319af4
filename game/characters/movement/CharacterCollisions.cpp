/*
 * Keeps two lists for each side, one of character colliders and one of blockers. Whichever comes
 * second is paired with the entries already in the opposite list of its side, and physics ignores
 * each pair. The lists are global, so they outlive a scene and can hold references to destroyed
 * colliders.
 */
#include "game/characters/movement/CharacterCollisions.h"

#include <map>
#include <vector>

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/World.h"

namespace game {

namespace {

using Colliders = std::vector<engine::Ref<engine::Collider>>;
std::map<Side, Colliders> colliderDictionary;
std::map<Side, Colliders> blockerDictionary;

void Register(Colliders& own, const Colliders& others, engine::Collider& added) {
  // Forget the colliders that were destroyed together with the last scene.
  std::erase_if(own, [](const auto& each) { return !each; });
  own.push_back(&added);
  for (const auto& other : others) {
    // Only the newcomer's own list was cleaned above, so this one may still contain dead
    // references.
    if (other) added.World().Get<engine::Physics>().SetIgnored(added, *other, true);
  }
}

// The caller doesn't pass a side, so this searches side by side and stops at the first list that
// held the collider.
void Unregister(std::map<Side, Colliders>& dictionary, const engine::Collider& removed) {
  for (auto& [side, colliders] : dictionary) {
    if (std::erase_if(colliders, [&](const auto& each) { return each == &removed; })) return;
  }
}

}  // namespace

void CharacterCollisionManager::RegisterCollider(Side side, engine::Collider& collider) {
  Register(colliderDictionary[side], blockerDictionary[side], collider);
}
void CharacterCollisionManager::UnregisterCollider(const engine::Collider& collider) {
  Unregister(colliderDictionary, collider);
}
void CharacterCollisionManager::RegisterBlocker(Side side, engine::Collider& blocker) {
  Register(blockerDictionary[side], colliderDictionary[side], blocker);
}
void CharacterCollisionManager::UnregisterBlocker(const engine::Collider& blocker) {
  Unregister(blockerDictionary, blocker);
}

}  // namespace game
