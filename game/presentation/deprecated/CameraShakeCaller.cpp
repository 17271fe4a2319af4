#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/EventReference.h"
#include "game/presentation/camera/CameraShaker.h"

namespace game {
namespace {

// Shakes the camera whenever a certain event is raised. The shake is weaker the farther the camera
// is from this object.
class CameraShakeCaller : public EventSubscriber {
 public:
  float power = 0;

  static void Describe(engine::Description<CameraShakeCaller>& d);

 protected:
  void OnInvoke() override;
};

void CameraShakeCaller::OnInvoke() {
  if (CameraShaker* shaker = CameraShaker::Current()) {
    shaker->ShakeWithDistance(power, Object().Position());
  }
}

void CameraShakeCaller::Describe(engine::Description<CameraShakeCaller>& d) {
  d.Base<EventSubscriber>().Field("power", &CameraShakeCaller::power);
}

ENGINE_CLASS(CameraShakeCaller);

}  // namespace
}  // namespace game
