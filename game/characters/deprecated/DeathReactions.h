// Components that react to the death of a character. No content file (JSON) uses them at present.
#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/characters/actors/Damageable.h"

namespace engine {
class Animator;
}  // namespace engine

namespace game {

class Character;
class GroundChecker;

// Fades out the character on the same object, despawnTime seconds after its death.
class Despawnable : public engine::Component {
 public:
  static void Describe(engine::Description<Despawnable>& d);

 protected:
  void Awake() override;
  void Update() override;
  // Disabling the object cancels the fade, so Update has to start it again.
  void OnDisable() override { fading = false; }

 private:
  float despawnTime = 10;
  engine::Ref<Character> character;
  float timer = 0;
  bool fading = false;
};

// In each physics step, tells the animator of a dead character whether the body touches the ground.
// Needed if the character's Walk stops doing so at its death.
class UpdateGroundedAnimatorOnDeath : public engine::Component {
 public:
  static void Describe(engine::Description<UpdateGroundedAnimatorOnDeath>& d);

 protected:
  void Awake() override;

 private:
  void OnDeath();
  engine::Routine KeepShowing();

  engine::Ref<Damageable> damageable;
  engine::Ref<engine::Animator> animator;
  engine::Ref<GroundChecker> groundChecker;
};

// Raises an event when a character dies. Content files (JSON) can connect that event.
class DeathCallbackReceiver : public engine::Component {
 public:
  static void Describe(engine::Description<DeathCallbackReceiver>& d);

 protected:
  void Awake() override;

 private:
  void OnDeath() { event(); }

  engine::Ref<Damageable> damageable;
  engine::AuthoredEvent<> event;
};

}  // namespace game
