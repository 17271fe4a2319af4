/*
 * Marks the place of the cloud before the cast, then spawns a pooled area there that hits at a
 * fixed interval until its time is up.
 */
#include "game/skills/bases/CloudSkill.h"

#include "engine/content/Describe.h"
#include "game/characters/damage/AffectedArea.h"
#include "game/foundation/Pools.h"
#include "game/skills/SkillTexts.h"

namespace game {

ENGINE_CLASS(CloudSkill);

void CloudSkill::Describe(engine::Description<CloudSkill>& d) {
  d.Base<AttackSkill>()
      .Field("duration", &CloudSkill::duration)
      .Field("hitFrequency", &CloudSkill::hitFrequency)
      .Needed("cloudTemplate", &CloudSkill::cloudTemplate)
      .Field("markerSize", &CloudSkill::markerSize);
}

void CloudSkill::OnBeforeCast() {
  // The marker is centered on the spawn point: the default size reaches 50 units to each side, and
  // 30 up and down.
  Mark(engine::Rect::FromCenter(SpawnPosition(), markerSize), &Object());
}

void CloudSkill::Leave(float seconds) {
  AffectedArea& cloud = Pooler::GetObject(cloudTemplate);
  // The time comes from the caller, so a subclass can pass something other than duration.
  cloud.SetPosition(SpawnPosition()).Spawn(MakeHit(), hitFrequency, seconds);
}

std::string CloudSkill::GetDescription() const {
  return GetValueString("Damage", GetDamageString(DamageMultip(), damageType)) + "\n" +
         GetDurationString("Duration", duration) + "\n" + GetDamageTypeString(damageType) + "\n" +
         GetDefaultDescription();
}

}  // namespace game
