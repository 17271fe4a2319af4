/*
 * Four components each mirror one part of a skill's state: its icon and rank frame, its charges,
 * its casting and its energy. The charges are passed in through SetState. The other three hold on
 * to their skill and redraw when it raises an event. Setting another skill moves the event
 * handlers from the old one to the new one and redraws at once, without waiting for its next
 * event.
 */
#include "game/ui/skills/SkillViews.h"

#include <cmath>

#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "game/core/Sprites.h"
#include "game/presentation/widgets/layout/CircleSegmenter.h"
#include "game/skills/bases/ExtendedSkill.h"

namespace game {

ENGINE_CLASS(SkillTranslation);
ENGINE_CLASS(ChargesShower);
ENGINE_CLASS(CastShower);
ENGINE_CLASS(SkillEnergyShower);

void SkillTranslation::Describe(engine::Description<SkillTranslation>& d) {
  d.Needed("skillImage", &SkillTranslation::skillImage)
      .Field("rankFrame", &SkillTranslation::rankFrame)
      .Field("rankFrames", &SkillTranslation::rankFrames);
}

void SkillTranslation::SetTranslation(Skill* newSkill) {
  if (skill == newSkill) return;
  if (skill) skill->RankChangedEvent.Remove(this, &SkillTranslation::UpdateVisuals);
  skill = newSkill;
  if (skill) skill->RankChangedEvent.Add(this, &SkillTranslation::UpdateVisuals);
  UpdateVisuals();
}

void SkillTranslation::UpdateVisuals() {
  Object().SetActive(bool(skill));
  if (!skill) return;
  skillImage->SetSprite(skill->Icon());
  if (!rankFrame) return;
  // A negative rank counts as 0, because converting -1 to std::size_t would give a huge index.
  // With four sprites, ranks 0 to 3 get a frame and rank 4 gets none.
  auto rank = static_cast<std::size_t>(std::max(skill->Rank(), 0));
  bool framed = rankFrames && rank < rankFrames->sprites.size();
  rankFrame->SetEnabled(framed);
  if (framed) rankFrame->SetSprite(rankFrames->sprites[rank]);
}

void ChargesShower::Describe(engine::Description<ChargesShower>& d) {
  d.Needed("fill", &ChargesShower::fill).Needed("segmenter", &ChargesShower::segmenter);
}

void ChargesShower::SetState(int current, int maximum) {
  // Only a maximum of exactly 1 hides the object; with 0 it stays visible and its fill is empty.
  // Dividing as float matters below: 2 of 3 charges fill about 0.67, where integers would give 0.
  if (maximum == 1) return ResetState();
  Object().SetActive(true);
  float ratio = maximum > 0 ? static_cast<float>(current) / static_cast<float>(maximum) : 0;
  fill->SetFillAmount(ratio);
  segmenter->Build(maximum);
}

void ChargesShower::ResetState() { Object().SetActive(false); }

void CastShower::Describe(engine::Description<CastShower>& d) {
  d.Needed("image", &CastShower::image);
}

void CastShower::Awake() { OnCast(skill && skill->InUse()); }

void CastShower::SetSkill(Skill* newSkill) {
  if (skill == newSkill) return;
  if (skill) skill->CastEvent.Remove(this, &CastShower::OnCast);
  skill = newSkill;
  if (skill) skill->CastEvent.Add(this, &CastShower::OnCast);
  OnCast(skill && skill->InUse());
}

// Besides handling CastEvent, this is called by Awake and SetSkill with the skill's present state,
// so a cast that is already under way gets its cover too.
void CastShower::OnCast(bool casts) {
  image->SetEnabled(casts && skill && skill->CooldownDuration() > 0);
}

void SkillEnergyShower::Describe(engine::Description<SkillEnergyShower>& d) {
  d.Needed("unavailableFrame", &SkillEnergyShower::unavailableFrame)
      .Needed("inUseFrame", &SkillEnergyShower::inUseFrame)
      .Needed("fill", &SkillEnergyShower::fill);
}

void SkillEnergyShower::SetSkill(Skill* skill) {
  if (energySkill) {
    energySkill->EnergyChangedEvent.Remove(this, &SkillEnergyShower::UpdateVisuals);
    energySkill->InUseChangedEvent.Remove(this, &SkillEnergyShower::UpdateVisuals);
  }
  // The cast gives null both for no skill and for a skill of another type, so either case hides
  // the object at the end.
  energySkill = dynamic_cast<EnergySkill*>(skill);
  if (energySkill) {
    energySkill->EnergyChangedEvent.Add(this, &SkillEnergyShower::UpdateVisuals);
    energySkill->InUseChangedEvent.Add(this, &SkillEnergyShower::UpdateVisuals);
    fill->SetColor(energySkill->EnergyColor);
  }
  UpdateVisuals();
  Object().SetActive(bool(energySkill));
}

void SkillEnergyShower::UpdateVisuals() {
  float ratio = energySkill ? energySkill->CurrentEnergy / energySkill->MaxEnergy : 0;
  bool inUse = energySkill && energySkill->InUse();
  fill->SetFillAmount(ratio);
  inUseFrame->SetEnabled(inUse);
  // UseThreshold is compared with the filled share, not with the amount of energy. A skill in use
  // doesn't get this frame, however low its energy falls.
  unavailableFrame->SetEnabled(energySkill && !inUse && ratio < energySkill->UseThreshold);
}

}  // namespace game
