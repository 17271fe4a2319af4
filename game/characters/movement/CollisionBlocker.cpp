#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/CharacterCollisions.h"

namespace game {
namespace {

// Turns the collider of its object into a wall that stops all characters, except those of the
// owner's side.
class CollisionBlocker : public engine::Component {
 public:
  static void Describe(engine::Description<CollisionBlocker>& d) {
    d.Field("owner", &CollisionBlocker::owner).Field("side", &CollisionBlocker::side);
  }

 protected:
  void Awake() override {
    CharacterCollisionManager::RegisterBlocker(owner ? owner->Side() : side,
                                               RequireComponent<engine::Collider>(*this));
  }
  void OnDestroy() override {
    CharacterCollisionManager::UnregisterBlocker(RequireComponent<engine::Collider>(*this));
  }

 private:
  engine::Ref<Character> owner;
  Side side = Side::Wild;  // used if there is no owner
};
ENGINE_CLASS(CollisionBlocker);

}  // namespace
}  // namespace game
