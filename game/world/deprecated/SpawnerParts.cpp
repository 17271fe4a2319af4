// Parts of spawners that no content uses at present. ObjectSpawners.h has the others.
#include "engine/content/Describe.h"
#include "engine/object/Event.h"
#include "engine/object/SceneObject.h"
#include "game/world/locations/Location.h"
#include "game/world/spawners/ObjectSpawners.h"

namespace game {
namespace {

// Makes an object respawnable: content calls SetRequireRespawn when it is used up.
class RespawnableEntity : public engine::Component, public IRespawnable {
 public:
  void SetRequireRespawn() { RequireRespawnEvent(); }
  void Remove() override { Object().Destroy(); }

  static void Describe(engine::Description<RespawnableEntity>& d) {
    d.Method("SetRequireRespawn", &RespawnableEntity::SetRequireRespawn);
  }
};
ENGINE_CLASS(RespawnableEntity);

// Compares the level range of the location with its own, whatever the level of the player.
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
