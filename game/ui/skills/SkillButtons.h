// Buttons that cast the hero's skills for as long as they are held.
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

// Casts one skill, again and again until all fingers and keys have released the button. A short tap
// during another cast is remembered until that cast is over. If the hero has too little mana or
// rage for the next cast, the button shows this once, and shows it again only after the next press
// or cast.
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
  // Shown while the hero can't attack, for example when stunned.
  engine::Ref<engine::SceneObject> barred;
  bool lackShown = false;
};

// The button of one particular skill, such as the dash.
class SimpleSkillSlotUI : public SkillButton {
 public:
  // Null hides the button.
  void Initialize(Skill* newSkill);

  static void Describe(engine::Description<SimpleSkillSlotUI>& d);

 private:
  engine::Ref<SkillTranslation> skillTranslation;
  engine::Ref<SkillCooldownShower> cooldownShower;
};

// The button of one of the hero's skill slots. It always casts the skill that is in the slot, and
// shows its cooldown, charges, energy and mana cost.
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
  // The label's parent is the badge around it, which is hidden when the skill costs no mana.
  engine::Ref<engine::Label> manaCostText;
  engine::Ref<SkillSlot> skillSlot;
};

// The buttons of the hero's skill slots, in the order of the slots.
class PlayerSkillsUI : public engine::Component {
 public:
  void Initialize(Player& newPlayer);

  static void Describe(engine::Description<PlayerSkillsUI>& d);

 private:
  // If all slots are full, tells the player which skills the hero has unlocked. If a slot is free,
  // the new skill appears there, so no message is needed.
  void AnnounceSkills();

  engine::Ref<Player> player;
  std::vector<engine::Ref<SkillSlotUI>> skillSlotsUI;
};

}  // namespace game
