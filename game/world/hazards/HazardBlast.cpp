#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/object/SceneObject.h"
#include "game/characters/damage/ExplosionV2.h"
#include "game/effects/kinds/EffectSpec.h"
#include "game/foundation/Contracts.h"
#include "game/world/hazards/HazardDamage.h"

namespace game {
namespace {

// An explosion without an attacker. Events in the content files (JSON) set it off, for example the
// TriggerEvent of a TriggerHitZone. It doesn't hurt characters of the side Wild, such as the
// monsters of the location.
class HazardBlast : public InitializableBehaviour<Location&> {
 public:
  void Initialize(Location& location) override { strength = HazardDamage(damage, location); }
  void Explode() {
    HitData hit(strength, damageType, nullptr, MakeEffectFactory(effects));
    hit.ofTrap = true;
    hit.side = Side::Wild;
    hit.center = Object().Position();
    PoolerV3::GetObject(explosionTemplate).Spawn(hit, Object().Position());
  }

  static void Describe(engine::Description<HazardBlast>& d) {
    d.Needed("explosionTemplate", &HazardBlast::explosionTemplate)
        .Field("damage", &HazardBlast::damage)
        .Field("damageType", &HazardBlast::damageType)
        .Field("effects", &HazardBlast::effects)
        .Method("Explode", &HazardBlast::Explode);
  }

 private:
  engine::TemplateOf<ExplosionV2> explosionTemplate;
  float damage = 300;  // base damage; see HazardDamage()
  DamageType damageType = DamageType::Physic;
  EffectSpecs effects;
  float strength = 0;
};
ENGINE_CLASS(HazardBlast);

}  // namespace
}  // namespace game
