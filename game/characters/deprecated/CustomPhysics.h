#pragma once

#include <map>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Ref.h"
#include "game/foundation/Singleton.h"

namespace engine {
class Collider;
}

namespace game {

ENGINE_ENUM(PhysicLayer, int, Light, Moon, Dark, LightAttack, MoonAttack, DarkAttack);

// Decides which colliders collide with each other, by a second kind of layers: PhysicLayer. These
// layers are independent of the physics layers of objects. Colliders without a PhysicLayer aren't
// affected. No content file (JSON) uses this class at present.
class CustomPhysics : public Singleton<CustomPhysics> {
 public:
  struct Interaction {
    PhysicLayer layer = PhysicLayer::Light;
    std::vector<PhysicLayer> interactWith;

    static void Describe(engine::Description<Interaction>& d);
  };

  // Throws an exception if the JSON lists no interactions for the layer.
  void AddCollider(engine::Collider& collider, PhysicLayer layer);
  void RemoveCollider(const engine::Collider& collider, PhysicLayer layer);
  const std::vector<PhysicLayer>& FindInteractionsFor(PhysicLayer layer) const;

  static void Describe(engine::Description<CustomPhysics>& d);

 protected:
  int WakeOrder() const override { return -120; }

 private:
  std::vector<Interaction> interactions;
  std::map<PhysicLayer, std::vector<engine::Ref<engine::Collider>>> layersAndColliders;
};

// Puts colliders on a layer of CustomPhysics. The layer may change at any time.
class LayerSetter : public engine::Component {
 public:
  PhysicLayer physicLayer = PhysicLayer::Light;

  static void Describe(engine::Description<LayerSetter>& d);

 protected:
  void Awake() override;
  void Update() override;
  void OnDestroy() override;

 private:
  void Add();
  void Remove();

  std::vector<engine::Ref<engine::Collider>> colliders;
  PhysicLayer lastLayer = PhysicLayer::Light;
};

}  // namespace game
