#include <utility>

#include "engine/canvas/Pointers.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/foundation/GameTime.h"

namespace game {
namespace {

// Takes no finger for a moment after it has appeared, or after the window before it has closed:
// whoever taps twice there means what was there before. Keys still press it.
class SparesSecondTaps : public engine::Component {
 public:
  static void Describe(engine::Description<SparesSecondTaps>&) {}

 protected:
  void OnEnable() override { KeepFingersOff(); }
  void LateUpdate() override {
    // Windows pause the game.
    const bool wasCovered = std::exchange(isCovered, GameTime::IsPaused());
    if (wasCovered && !isCovered) KeepFingersOff();
  }

 private:
  void KeepFingersOff() {
    constexpr double secondTap = 0.3;  // seconds after the first, at most
    World().Get<engine::Pointers>().KeepFingersOff(Object(), secondTap);
  }

  bool isCovered = false;
};
ENGINE_CLASS(SparesSecondTaps);

}  // namespace
}  // namespace game
