#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Describe.h"
#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "game/foundation/collections/Lists.h"

namespace game {
namespace {

ENGINE_ENUM(Platform, int, Linux, Android, IPhone);

#if defined(__ANDROID__)
constexpr Platform runningPlatform = Platform::Android;
#elif defined(__APPLE__)
constexpr Platform runningPlatform = Platform::IPhone;
#else
constexpr Platform runningPlatform = Platform::Linux;
#endif

// Raises one of two events, depending on the kind of device.
class PlatformEvent : public engine::Component {
 public:
  static void Describe(engine::Description<PlatformEvent>& d);

 protected:
  void Awake() override;

 private:
  std::vector<Platform> targets;
  // If `result` is true, onTrue is raised on the platforms in `targets`, and onFalse on all others.
  // If it is false, the two events are swapped.
  bool result = true;
  engine::AuthoredEvent<> onTrue;
  engine::AuthoredEvent<> onFalse;
};

void PlatformEvent::Awake() { Contains(targets, runningPlatform) == result ? onTrue() : onFalse(); }

void PlatformEvent::Describe(engine::Description<PlatformEvent>& d) {
  d.Field("targets", &PlatformEvent::targets)
      .Field("result", &PlatformEvent::result)
      .Field("onTrue", &PlatformEvent::onTrue)
      .Field("onFalse", &PlatformEvent::onFalse);
}

ENGINE_CLASS(PlatformEvent);

}  // namespace
}  // namespace game
