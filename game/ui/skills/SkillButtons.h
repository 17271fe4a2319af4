// The buttons that cast the player's skills for as long as they are held.
#pragma once

#include <vector>

#include "engine/canvas/PointerEvents.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/skills/manager/SkillSlot.h"

namespace engine {
class Label;
class RectTransform;
}  // namespace engine

namespace game {

class CastShower;
class ChargesShower;
class Player;
class PressedLook;
class Skill;
class SkillCooldownShower;
class SkillEnergyShower;
class SkillJoystick;
class SkillTranslation;

// Casts one skill, again and again until all fingers and keys have let go. A short tap during
// another cast counts when that is over. What lacks mana or rage is shown at each press, and each
// time it runs dry while the button is held.
class SkillButton : public engine::Component,
                    public engine::IPointerDown,
                    public engine::IPointerUp {
 public:
  void OnPointerDown(const engine::PointerEvent&) override;
  void OnPointerUp(const engine::PointerEvent&) override;

  static void Describe(engine::Description<SkillButton>& d);

 protected:
  void Update() override;
  void OnDisable() override { LetGo(); }
  void OnFocus(bool focused) override;

  Skill* ShownSkill() const { return skill.Get(); }
  void ChangeSkill(Skill* newSkill);
  void LetGo();

 private:
  bool Cast();
  void ShowLack();

  engine::Ref<PressedLook> look;
  engine::Ref<Skill> skill;
  int fingers = 0;
  engine::AuthoredEvent<> lackedMana;
  engine::AuthoredEvent<> lackedRage;
  engine::Ref<engine::SceneObject> barred;  // seen while the caster is stunned, say
  bool lackShown = false;
};

// For one particular skill, such as the dash.
class SimpleSkillSlotUI : public SkillButton {
 public:
  // None hides the button.
  void Initialize(Skill* newSkill);

  static void Describe(engine::Description<SimpleSkillSlotUI>& d);

 private:
  engine::Ref<SkillTranslation> skillTranslation;
  engine::Ref<SkillCooldownShower> cooldownShower;
};

// For whatever skill lies in one of the player's slots, with all that there is to know about it.
class SkillSlotUI : public SkillButton {
 public:
  void Initialize(SkillSlot& slot);

  static void Describe(engine::Description<SkillSlotUI>& d);

 private:
  void UpdateSkillSlot();
  void EmptySlot();
  void SetManaCostText(int cost);
  void ShowCharges(int current, int maximum);

  engine::Ref<SkillTranslation> skillTranslation;
  engine::Ref<CastShower> castShower;
  engine::Ref<SkillCooldownShower> cooldownShower;
  engine::Ref<ChargesShower> chargesShower;
  engine::Ref<SkillEnergyShower> energyShower;
  engine::Ref<SkillJoystick> joystick;
  // Its parent is the badge around it.
  engine::Ref<engine::Label> manaCostText;
  engine::Ref<SkillSlot> skillSlot;
};

// Buttons in the order of the player's slots.
class PlayerSkillsUI : public engine::Component {
 public:
  void Initialize(Player& newPlayer);

  static void Describe(engine::Description<PlayerSkillsUI>& d);

 private:
  // Those for which no button is free, so that nothing else would say that they are there.
  void AnnounceSkills();

  engine::Ref<Player> player;
  std::vector<engine::Ref<SkillSlotUI>> skillSlotsUI;
};

}  // namespace game
