// Small things that fly to the player by themselves.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Body;
}

namespace game {

class IMagnetizable {
 public:
  virtual ~IMagnetizable() = default;
  virtual void MagnetizeTo(engine::SceneObject& target) = 0;
};

// Flies to whatever has caught it, a second after that. Contact is up to its object.
class Magnetizable : public engine::Component, public IMagnetizable {
 public:
  void MagnetizeTo(engine::SceneObject& newTarget) override;
  void Reset();

  static void Describe(engine::Description<Magnetizable>& d);

 protected:
  void FixedStep() override;
  void OnDisable() override { Reset(); }

 private:
  engine::Ref<engine::Body> rb;
  engine::Ref<engine::SceneObject> target;
  float moveSpeed = 0;
  float timer = 0;
};

// A trigger that catches them for its owner.
class MoneyMagnet : public engine::Component {
 public:
  static void Describe(engine::Description<MoneyMagnet>& d);

 protected:
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  engine::Ref<engine::SceneObject> owner;
};

}  // namespace game
