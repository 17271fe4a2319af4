// Components for spawners that no file in content/ uses. ObjectSpawners.h has the components in
// use.
#include "engine/content/Describe.h"
#include "engine/object/Event.h"
#include "engine/object/SceneObject.h"
#include "game/world/locations/Location.h"
#include "game/world/spawners/ObjectSpawners.h"

namespace game {
namespace {

// Makes an object respawnable. Events in the content files (JSON) have to call SetRequireRespawn
// when the object is used up.
class RespawnableEntity : public engine::Component, public IRespawnable {
 public:
  void SetRequireRespawn() { RequireRespawnEvent(); }
  void Remove() override { Object().Destroy(); }

  static void Describe(engine::Description<RespawnableEntity>& d) {
    d.Method("SetRequireRespawn", &RespawnableEntity::SetRequireRespawn);
  }
};
ENGINE_CLASS(RespawnableEntity);

// Accepts locations whose levels lie between minLvl and maxLvl. In spite of the class name, the
// level of the player doesn't matter.
class PlayerLevelValidator : public IValidator {
 public:
  bool Validate(const Location& location) const override {
    const Lvls lvls = location.Asset().Lvls();
    return lvls.min >= minLvl && lvls.max <= maxLvl;
  }

  static void Describe(engine::Description<PlayerLevelValidator>& d) {
    d.Base<IValidator>()
        .Field("minLvl", &PlayerLevelValidator::minLvl)
        .Field("maxLvl", &PlayerLevelValidator::maxLvl);
  }

 private:
  int minLvl = 1;
  int maxLvl = 1000;
};
ENGINE_CLASS(PlayerLevelValidator);

}  // namespace
}  // namespace game
