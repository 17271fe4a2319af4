/*
 * Deactivates or destroys objects after a delay. DisableInX and its subclasses restart the
 * animation and begin a wait each time they are enabled, and DisableInXUnscaled differs only in
 * the kind of wait. DestroyInX sets its delay going in Start, and Destroyer acts at once on the
 * object it is given.
 */
#include "game/presentation/interface/fades/TimedRemoval.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/picture/animation/Animator.h"
#include "game/foundation/Delays.h"
#include "game/foundation/FrameHelpers.h"

namespace game {

ENGINE_CLASS(DisableInX);
ENGINE_CLASS(FlashScript);
ENGINE_CLASS(DisableInXUnscaled);
ENGINE_CLASS(DestroyInX);
ENGINE_CLASS(Destroyer);

void DisableInX::Describe(engine::Description<DisableInX>& d) {
  d.Field("anim", &DisableInX::anim).Field("disableTime", &DisableInX::disableTime);
}

void DisableInX::OnEnable() {
  RestartAnimation();
  engine::Ref<engine::SceneObject> object = &Object();
  // An earlier wait isn't cancelled. With 2 seconds, an object that is switched off and on again
  // at 1.5 goes off at 2, not at 3.5. The callback holds a reference that it checks, because the
  // object may be destroyed by then.
  WaitForIndependent(disableTime, [object] {
    if (object) object->SetActive(false);
  });
}

void DisableInX::RestartAnimation() {
  // An animator wired by content wins over the one on the object. Without either, only the restart
  // is skipped.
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

void DestroyInX::Describe(engine::Description<DestroyInX>& d) {
  d.Field("destroyIn", &DestroyInX::destroyIn).Method("SetTime", &DestroyInX::SetTime);
}

void DestroyInX::Start() { Object().DestroyIn(destroyIn); }

void Destroyer::Describe(engine::Description<Destroyer>& d) {
  d.Method("Destroy", &Destroyer::Destroy);
}

void Destroyer::Destroy(engine::Ref<engine::SceneObject> object) {
  if (object) object->Destroy();
}

}  // namespace game
