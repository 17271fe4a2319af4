#include "engine/content/Describe.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/core/services/RewardedAds.h"

namespace game {
namespace {

// Where another platform would ask the player whether he may be followed from program to program.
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
