#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/characters/ai/EfficiencyCheckerCompositive.h"
#include "game/characters/ai/TargetSeeker.h"

namespace game {
namespace {

// Recommends a skill while the target turns its back to the owner. If isTurned is false, recommends
// the skill while the target faces the owner.
class BackChecker : public EfficiencyCheckerElement {
 public:
  bool IsEfficient(Character& owner) override {
    const Character* target = targetSeeker->TargetEnemy();
    if (!target) return false;
    const engine::SceneObject& seen = target->Object();
    const bool looksAway = (owner.Object().Position().x - seen.Position().x) * seen.Scale().x < 0;
    return looksAway == isTurned;
  }

  static void Describe(engine::Description<BackChecker>& d) {
    d.Needed("targetSeeker", &BackChecker::targetSeeker).Field("isTurned", &BackChecker::isTurned);
  }

 private:
  engine::Ref<TargetSeekerBase> targetSeeker;
  bool isTurned = true;
};
ENGINE_CLASS(BackChecker);

}  // namespace
}  // namespace game
