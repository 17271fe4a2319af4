#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace game {

class Skill;

// The dark sector that gives a button free again, with the seconds that are left: whole ones, then
// tenths.
class CooldownShower : public engine::Component {
 public:
  void SetState(float duration, float left);
  void ResetState() { SetState(0, 0); }
  // Each text is made once for the whole run.
  static const std::string& GetString(float value);

  static void Describe(engine::Description<CooldownShower>& d);

 private:
  engine::Ref<engine::Image> background;
  engine::Ref<engine::Image> cooldownFill;
  engine::Ref<engine::Label> cooldownLabel;
};

// Covers a skill's button only while no charge is left.
class SkillCooldownShower : public engine::Component {
 public:
  // Of two in a row, the first one stays until ResetSkill.
  void SetSkill(Skill* newSkill);
  void ResetSkill();

  static void Describe(engine::Description<SkillCooldownShower>& d);

 private:
  void OnChargesChanged(int current, int maximum);
  void OnCooldownDropped(float duration, float left);

  engine::Ref<CooldownShower> cooldownShower;
  engine::Ref<Skill> skill;
};

}  // namespace game
