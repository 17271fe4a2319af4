// Take objects away after a while. Each time counts from when the object is enabled.
#pragma once

#include "engine/content/Asset.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace engine {
class Animator;
}

namespace game {

// Plays its object's animation from the start and deactivates the object, in game time. A time that
// has begun runs out even if the object was off meanwhile.
class DisableInX : public engine::Component {
 public:
  float disableTime = 0;  // seconds

  static void Describe(engine::Description<DisableInX>& d);

 protected:
  void OnEnable() override;
  void RestartAnimation();

 private:
  engine::Ref<engine::Animator> anim;
};

// For flashes, which all last equally long.
class FlashScript : public DisableInX {
 public:
  FlashScript() { disableTime = 0.42f; }
  static void Describe(engine::Description<FlashScript>& d);
};

// In real time.
class DisableInXUnscaled : public DisableInX {
 public:
  static void Describe(engine::Description<DisableInXUnscaled>& d);

 protected:
  void OnEnable() override;
};

class DestroyInX : public engine::Component {
 public:
  // Counts only before the object's first frame.
  void SetTime(float seconds) { destroyIn = seconds; }

  static void Describe(engine::Description<DestroyInX>& d);

 protected:
  void Start() override;

 private:
  float destroyIn = 1;
};

// Lets content destroy any object.
class Destroyer : public engine::Asset {
 public:
  void Destroy(engine::Ref<engine::SceneObject> object);

  static void Describe(engine::Description<Destroyer>& d);
};

}  // namespace game
