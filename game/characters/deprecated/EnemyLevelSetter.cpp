#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/foundation/NumberReferences.h"

namespace game {
namespace {

// Sets the level of all monsters on the component's object and below it. No content file (JSON)
// uses it at present.
class EnemyLevelSetter : public engine::Component {
 public:
  void SetLevel(int lvl) {
    for (MobCharacter* each : Object().GetAllInChildren<MobCharacter>(true)) each->SetLvl(lvl);
  }
  // Sets the level to a number that an asset provides, such as the level of the player.
  void SetLevelReference(engine::Ref<IntReference> lvl) {
    if (lvl) SetLevel(*lvl);
  }

  static void Describe(engine::Description<EnemyLevelSetter>& d) {
    d.Method("SetLevel", &EnemyLevelSetter::SetLevel)
        .Method("SetLevelReference", &EnemyLevelSetter::SetLevelReference);
  }
};
ENGINE_CLASS(EnemyLevelSetter);

}  // namespace
}  // namespace game
