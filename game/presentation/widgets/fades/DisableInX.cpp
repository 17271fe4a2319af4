/*
 * Each time it is enabled, rewinds the animator and starts a countdown that ends by deactivating
 * the object.
 */
#include "game/presentation/widgets/fades/DisableInX.h"

#include "engine/content/Describe.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/FrameHelpers.h"

namespace game {

ENGINE_CLASS(DisableInX);

void DisableInX::Describe(engine::Description<DisableInX>& d) {
  d.Field("anim", &DisableInX::anim).Field("disableTime", &DisableInX::disableTime);
}

void DisableInX::OnEnable() {
  RestartAnimation();
  // The callback holds a reference to the object instead of `this`, because the object may be gone
  // when the countdown ends.
  engine::Ref<engine::SceneObject> object = &Object();
  WaitForIndependent(disableTime, [object] {
    if (object) object->SetActive(false);
  });
}

void DisableInX::RestartAnimation() {
  if (!anim) anim = Object().Get<engine::Animator>();
  if (anim) anim->Rebind();
}

}  // namespace game
