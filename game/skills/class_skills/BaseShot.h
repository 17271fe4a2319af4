#pragma once

#include <optional>
#include <string>

#include "engine/content/Template.h"
#include "game/characters/ai/Targeter.h"
#include "game/skills/extensions/ExtendedSkill.h"

namespace game {

class NailedEffectV2;
class Projectile;

// Shoots one arrow, which turns towards an enemy ahead. Its damage is a value that passive skills
// know as "DamageMultip".
class BaseShot : public ExtendedSkill {
 public:
  std::string GetDescription() const override;

  static void Describe(engine::Description<BaseShot>& d);

 protected:
  void OnInitialized() override;
  void OnRankChanged() override;
  void OnBeforeCast() override;
  void OnAction() override;

 private:
  float baseDamageMultip = 1.15f;
  AttackType attackType = AttackType::Range;
  DamageType damageType = DamageType::Physic;
  std::string animatorTriggerName = "BaseShot";
  engine::TemplateOf<Projectile> projectileTemplate;
  engine::Ref<engine::Template> hitEffectTemplate;
  engine::TemplateOf<NailedEffectV2> nailedEffectTemplate;
  engine::Ref<engine::SceneObject> spawnPoint;

  SkillStat damageMultip;
  int pierceTimes = 0;
  std::optional<Targeter> targeter;
};

}  // namespace game
