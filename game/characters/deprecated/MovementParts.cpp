// Components for the movement of characters that no content file (JSON) uses at present.
#include "engine/content/Describe.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/object/RequireComponent.h"
#include "engine/physics/Body.h"
#include "engine/physics/Gravity.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/GroundChecker.h"
#include "game/characters/movement/MobInput.h"
#include "game/effects/status/Effectable.h"

namespace game {
namespace {

// Flies straight at its target, whatever is in the way.
class FlyMobInputSimple : public MobInput {
 public:
  static void Describe(engine::Description<FlyMobInputSimple>& d) { d.Base<MobInput>(); }

 protected:
  engine::Vector2 CalculateInput(engine::Vector2) override {
    return (TargetPosition() - OwnPosition()).Normalized();
  }
};
ENGINE_CLASS(FlyMobInputSimple);

// Adds to the gravity of a body while the body is in the air.
class ApplyGravityIfNotGrounded : public engine::Component {
 public:
  static void Describe(engine::Description<ApplyGravityIfNotGrounded>& d) {
    d.Needed("body", &ApplyGravityIfNotGrounded::body)
        .Needed("groundChecker", &ApplyGravityIfNotGrounded::groundChecker)
        .Field("gravityScale", &ApplyGravityIfNotGrounded::gravityScale);
  }

 protected:
  void FixedStep() override {
    if (groundChecker->Value()) return;
    body->AddImpulse({0, engine::gravity * gravityScale * engine::Clock::StepDelta()});
  }

 private:
  engine::Ref<engine::Body> body;
  engine::Ref<AutomaticGroundChecker> groundChecker;
  float gravityScale = 50;
};
ENGINE_CLASS(ApplyGravityIfNotGrounded);

// Keeps the character on its object from moving for as long as the component exists.
class Immobilizer : public engine::Component {
 public:
  static void Describe(engine::Description<Immobilizer>&) {}

 protected:
  void Start() override {
    RequireComponent<Character>(*this).Effectable().IncrementImmobility();
    incremented = true;
  }
  void OnDestroy() override {
    if (incremented) RequireComponent<Character>(*this).Effectable().DecrementImmobility();
  }

 private:
  bool incremented = false;
};
ENGINE_CLASS(Immobilizer);

}  // namespace
}  // namespace game
