#pragma once

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/GroundCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsLayers.h"
#include "engine/physics/PhysicsMaterial.h"
#include "tests/TestWorld.h"

namespace engine {

// Logs the contacts of this component's object:
// - +name and -name: a contact with a trigger begins and ends
// - (name and )name: a solid contact begins and ends
// - <name: a one-way platform lets the object through
class Witness : public Component {
 public:
  std::string log;
  std::function<void(Collider&)> onEnter;
  std::function<void(Collider&)> onExit;
  Vector2 normal;  // of the contact that began last

 protected:
  void OnTriggerEnter(Collider& other) override {
    log += "+" + other.Object().name + " ";
    if (!onEnter) return;
    onEnter(other);
    log += "... ";
  }
  void OnTriggerExit(Collider& other) override {
    log += "-" + other.Object().name + " ";
    if (onExit) onExit(other);
  }
  void OnContactBegin(const Contact& contact) override {
    log += (contact.enabled ? "(" : "<") + contact.other.Object().name + " ";
    normal = contact.normal;
  }
  void OnContactEnd(const Contact& contact) override {
    log += ")" + contact.other.Object().name + " ";
  }
};

class PhysicsTest : public ::testing::Test {
 protected:
  TestWorld world;
  Physics& physics = world.Add<Physics>();

  BoxCollider& MakeBox(const char* name, Vector2 position, Vector2 size, bool trigger = false) {
    SceneObject& object = world.scene.Create(name);
    object.SetPosition(position);
    return object.Add<BoxCollider>([&](BoxCollider& box) {
      box.SetSize(size);
      box.SetTrigger(trigger);
    });
  }
  Body& GiveBody(Collider& collider, BodyKind kind, float gravityScale = 0) {
    return collider.Object().Add<Body>([&](Body& body) {
      body.SetKind(kind);
      body.SetGravityScale(gravityScale);
    });
  }
  std::string Take(Witness& witness) { return std::exchange(witness.log, ""); }
};

}  // namespace engine
