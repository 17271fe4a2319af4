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

// Shows a cooldown on a button: a dark sector that shrinks, and the number of seconds left. The
// last second is counted in tenths.
class CooldownShower : public engine::Component {
 public:
  void SetState(float duration, float left);
  void ResetState() { SetState(0, 0); }
  // Returns the text for this number of seconds. Texts are cached, so that a countdown doesn't make
  // new ones in each frame.
  static const std::string& GetString(float value);

  static void Describe(engine::Description<CooldownShower>& d);

 private:
  engine::Ref<engine::Image> background;
  engine::Ref<engine::Image> cooldownFill;
  engine::Ref<engine::Label> cooldownLabel;
};

// Shows a skill's cooldown on its button, but only while the skill has no charge left.
class SkillCooldownShower : public engine::Component {
 public:
  // Does nothing while another skill is set. Call ResetSkill first.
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
