// Lets small objects, such as coins, fly to the hero by themselves.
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

// Flies to its target one second after MagnetizeTo was called. Only moves the object: other
// components on it react when it arrives, for example by giving the hero the money.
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

// A trigger that lets all IMagnetizable objects in it fly to its owner.
class MoneyMagnet : public engine::Component {
 public:
  static void Describe(engine::Description<MoneyMagnet>& d);

 protected:
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  engine::Ref<engine::SceneObject> owner;
};

}  // namespace game
