/*
 * Schedules the destruction of its object once, in Start, so destroyIn must have its final value
 * by then.
 */
#include "game/presentation/widgets/fades/DestroyInX.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(DestroyInX);

void DestroyInX::Describe(engine::Description<DestroyInX>& d) {
  d.Field("destroyIn", &DestroyInX::destroyIn).Method("SetTime", &DestroyInX::SetTime);
}

void DestroyInX::Start() { Object().DestroyIn(destroyIn); }

}  // namespace game
