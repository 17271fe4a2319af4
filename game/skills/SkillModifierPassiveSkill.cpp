/*
 * Lets a passive skill change one stat of its owner's active skills for as long as it lasts. The
 * start adds a modifier to the matching stat of each skill with the given id, and the end removes
 * it. Both search again through FindStats, so no pointer to a stat is kept in between.
 */
#include "game/skills/Skill.h"

#include "engine/content/Describe.h"
#include "game/characters/actors/Character.h"
#include "game/effects/passives/PassiveSkill.h"
#include "game/skills/SkillBaseId.h"

namespace game {
namespace {

// Changes one value of one active skill. Has no effect on skills that the owner gets later.
class SkillModifierPassiveSkill : public PassiveKind<SkillModifierPassiveSkill> {
 public:
  static void Describe(engine::Description<SkillModifierPassiveSkill>& d) {
    d.Needed("SkillId", &SkillModifierPassiveSkill::SkillId)
        .Needed("StatName", &SkillModifierPassiveSkill::StatName)
        .Field("Value", &SkillModifierPassiveSkill::Value)
        .Field("ModifierType", &SkillModifierPassiveSkill::ModifierType);
  }

 protected:
  void OnInitialize() override {
    // Passing this marks the modifier as coming from this passive, which is how OnTerminate finds
    // it again.
    for (SkillStat* stat : FindStats()) stat->AddModifier({Value, ModifierType, this});
  }
  void OnTerminate() override {
    for (SkillStat* stat : FindStats()) stat->RemoveAllModifiers(this);
  }

 private:
  std::vector<SkillStat*> FindStats() const {
    std::vector<SkillStat*> found;
    for (Skill* skill : Owner().Skills()) {
      if (skill->SkillBaseId() != SkillId) continue;
      if (SkillStat* stat = skill->Stats.GetStat(StatName)) found.push_back(stat);
    }
    return found;
  }

  engine::Ref<SkillBaseId> SkillId;
  std::string StatName;
  float Value = 0;
  game::ModifierType ModifierType = game::ModifierType::Flat;
};
ENGINE_CLASS(SkillModifierPassiveSkill);

}  // namespace
}  // namespace game
