#include "engine/content/Asset.h"
#include "engine/content/Describe.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/object/Component.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/Delays.h"
#include "game/foundation/FrameHelpers.h"

namespace game {
namespace {

// Whenever its object is enabled, restarts the object's animation, and deactivates the object after
// disableTime. The countdown goes on even if the object is disabled in the meantime.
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

// A DisableInX with a default time that suits flashes of light.
class FlashScript : public DisableInX {
 public:
  FlashScript() { disableTime = 0.42f; }
  static void Describe(engine::Description<FlashScript>& d);
};

// A DisableInX that counts in real time, so also while the game is paused.
class DisableInXUnscaled : public DisableInX {
 public:
  static void Describe(engine::Description<DisableInXUnscaled>& d);

 protected:
  void OnEnable() override;
};

// An asset through which events in the JSON can destroy an object.
class Destroyer : public engine::Asset {
 public:
  void Destroy(engine::Ref<engine::SceneObject> object);

  static void Describe(engine::Description<Destroyer>& d);
};

void DisableInX::Describe(engine::Description<DisableInX>& d) {
  d.Field("anim", &DisableInX::anim).Field("disableTime", &DisableInX::disableTime);
}

void DisableInX::OnEnable() {
  RestartAnimation();
  engine::Ref<engine::SceneObject> object = &Object();
  WaitForIndependent(disableTime, [object] {
    if (object) object->SetActive(false);
  });
}

void DisableInX::RestartAnimation() {
  if (!anim) anim = Object().Get<engine::Animator>();
  if (anim) anim->Rebind();
}

void FlashScript::Describe(engine::Description<FlashScript>& d) { d.Base<DisableInX>(); }

void DisableInXUnscaled::Describe(engine::Description<DisableInXUnscaled>& d) {
  d.Base<DisableInX>();
}

void DisableInXUnscaled::OnEnable() {
  RestartAnimation();
  WaitForUnscaled(*this, disableTime, [this] { Object().SetActive(false); });
}

void Destroyer::Describe(engine::Description<Destroyer>& d) {
  d.Method("Destroy", &Destroyer::Destroy);
}

void Destroyer::Destroy(engine::Ref<engine::SceneObject> object) {
  if (object) object->Destroy();
}

ENGINE_CLASS(DisableInX);
ENGINE_CLASS(FlashScript);
ENGINE_CLASS(DisableInXUnscaled);
ENGINE_CLASS(Destroyer);

}  // namespace
}  // namespace game
