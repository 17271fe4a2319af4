/*
 * Places a landmine from a pool at the caster's spawn position. The mine receives its hit, its
 * knock power and the explosion template all at once, in Spawn.
 */
#include "engine/content/Describe.h"
#include "game/foundation/Pools.h"
#include "game/skills/bases/AttackSkill.h"
#include "game/skills/objects/Landmine.h"

namespace game {
namespace {

class SpawnLandmine : public AttackSkill {
 public:
  SpawnLandmine() {
    damageType = DamageType::Magic;
    animatorTriggerName = "MeleeAttack";
  }
  // Leaves out the damage line that MeleeStrike puts before the default text.
  std::string GetDescription() const override { return GetDefaultDescription(); }

  static void Describe(engine::Description<SpawnLandmine>& d) {
    d.Base<AttackSkill>()
        .Needed("landmineTemplate", &SpawnLandmine::landmineTemplate)
        .Needed("explosionTemplate", &SpawnLandmine::explosionTemplate);
  }

 protected:
  void OnAction() override {
    constexpr engine::Vector2 knockPower{100, 150};
    // MakeHit runs now, while the mine is being placed, so the hit is built at this moment.
    Pooler::GetObject(landmineTemplate)
        .Spawn(MakeHit(), knockPower, SpawnPosition(), explosionTemplate);
  }

 private:
  engine::TemplateOf<Landmine> landmineTemplate;
  engine::TemplateOf<IExplosion> explosionTemplate;
};
ENGINE_CLASS(SpawnLandmine);

}  // namespace
}  // namespace game
