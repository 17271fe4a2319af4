#include "engine/content/Describe.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/core/services/RewardedAds.h"

namespace game {
namespace {

// Does nothing, and no content file uses it. On another platform, it would ask the player for the
// consent to be tracked across apps.
class ATTConsentIOS : public engine::Component {
 public:
  void Call() {}

  static void Describe(engine::Description<ATTConsentIOS>& d) {
    d.Field("rewardedAds", &ATTConsentIOS::rewardedAds).Method("Call", &ATTConsentIOS::Call);
  }

 private:
  engine::Ref<RewardedAds> rewardedAds;
};
ENGINE_CLASS(ATTConsentIOS);

}  // namespace
}  // namespace game
