#include "engine/content/Asset.h"
#include "engine/content/Describe.h"
#include "engine/object/Component.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/Delays.h"
#include "game/presentation/widgets/fades/DisableInX.h"

namespace game {
namespace {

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

ENGINE_CLASS(FlashScript);
ENGINE_CLASS(DisableInXUnscaled);
ENGINE_CLASS(Destroyer);

}  // namespace
}  // namespace game
