/*
 * Places a row of ice spikes around the caster and supplies their values, effects and text.
 * FindPoints chooses the places, starting from the caster's position at the time of the call. As
 * in any rank row here, the freezing time comes from one member, which the effects and the
 * description read too.
 */
#include "game/skills/class_skills/IceSpikes.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/foundation/GridSnapper.h"
#include "game/skills/SkillTexts.h"

namespace game {

ENGINE_CLASS(IceSpikes);

IceSpikes::IceSpikes() {
  damageMultip = 3;
  baseManaCost = 25;
  damageType = DamageType::Cold;
}

void IceSpikes::Describe(engine::Description<IceSpikes>& d) {
  d.Base<GroundRowSkill>().Field("freezingDuration", &IceSpikes::freezingDuration);
}

RankProgression IceSpikes::Ranks() {
  return {{2, "Damage", damageMultip, Share(10)},
          {3, "FreezingDuration", freezingDuration, Share(15)},
          {4, "Damage", damageMultip, Share(15)},
          {5, "FreezingDuration", freezingDuration, Share(20)},
          {6, "Cooldown", cooldownDuration, Share(-30)}};
}

EffectSpecs IceSpikes::Effects() const {
  return {{EffectKind::Freezing, freezingDuration}, {EffectKind::Frost, 8}};
}

void IceSpikes::FindPoints(std::vector<engine::Vector2>& points) const {
  constexpr float cell = 16;
  // The row starts from a grid position, not from the caster's exact one. With a cell of 16 the
  // offset passed is {8, 8}, half a cell each way.
  engine::Vector2 middle = SnapToGrid(Owner().Object().Position(), cell, {cell / 2, cell / 2});
  // The points go into the caller's vector.
  spaceFinder.GetPointsBothDirections(middle, amount, startOffset, spaceBetween, points);
}

std::string IceSpikes::GetDescription() const {
  return GetDamageLines() + GetDurationString("FreezingDuration", freezingDuration) + "\n" +
         GetDefaultDescription();
}

}  // namespace game
