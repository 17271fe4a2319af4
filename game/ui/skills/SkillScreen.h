// The screen on which the player improves skills and puts them on buttons.
#pragma once

#include <functional>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Template.h"
#include "engine/time/Routine.h"
#include "game/characters/actors/IPlayerView.h"
#include "game/foundation/collections/AutoIncreasedList.h"
#include "game/presentation/widgets/windows/Window.h"
#include "game/skills/Skill.h"

namespace engine {
class Button;
class Label;
class ScrollView;
}  // namespace engine

namespace game {

class ActiveSkillsManager;
class ExpandableSlider;
class Player;
class SkillTranslation;
struct ClassSkill;

// One skill in the list of all skills.
class SkillUI : public engine::Component {
 public:
  void Initialize(const ClassSkill& shown, std::function<void(SkillUI&)> onChosen);
  Skill& ShownSkill() const { return *skill; }
  void OnClick() { onClick(*this); }

  static void Describe(engine::Description<SkillUI>& d);

 private:
  void UpdateVisuals();

  engine::Ref<SkillTranslation> skillTranslation;
  engine::Ref<engine::SceneObject> lockedImage;
  engine::Ref<engine::Label> unlockLevelLabel;
  engine::Ref<engine::SceneObject> rankPanel;
  engine::Ref<engine::Label> rankLabel;
  engine::Ref<Skill> skill;
  int requiredLvl = 1;
  std::function<void(SkillUI&)> onClick;
};

// One of the hero's skill slots, as SkillEquipWindow shows it.
class SkillEquipSlotUI : public engine::Component {
 public:
  void SetTranslation(Skill* skill, std::function<void()> onClicked);
  void Click();

  static void Describe(engine::Description<SkillEquipSlotUI>& d);

 private:
  engine::Ref<SkillTranslation> translation;
  std::function<void()> clickAction;
};

// Asks the player into which slot a skill should go, and moves the skill's icon to that slot.
class SkillEquipWindow : public Window {
 public:
  void Initialize(ActiveSkillsManager& ownManager) { manager = &ownManager; }
  void Open(Skill& skill);

  static void Describe(engine::Description<SkillEquipWindow>& d);

 private:
  void SetSkill(std::size_t slot);
  engine::Routine Fly(engine::Vector2 to);

  engine::Ref<SkillTranslation> skillToEquipTranslation;
  std::vector<engine::Ref<SkillEquipSlotUI>> skillEquipSlots;
  float moveSpeed = 800;  // units of the user interface per second
  engine::Ref<ActiveSkillsManager> manager;
  engine::Ref<Skill> skillToEquip;
  bool flies = false;
};

// Shows everything about one skill: what it does, what its next rank improves, and what that costs.
class SkillWindow : public engine::Component {
 public:
  void Open(Skill& shown);
  void UpdateVisuals();
  void UpgradeSkill();
  void EquipSkill();

  // Raised when the player wants a rank but has too few skill points.
  engine::AuthoredEvent<> TooDearEvent;

  static void Describe(engine::Description<SkillWindow>& d);

 protected:
  void OnEnable() override { UpdateVisuals(); }

 private:
  engine::Ref<engine::ScrollView> scroll;
  engine::Ref<SkillEquipWindow> skillEquipWindow;
  engine::Ref<SkillTranslation> skillTranslation;
  engine::Ref<engine::Label> nameText;
  engine::Ref<ExpandableSlider> rankSlider;
  engine::Ref<engine::Label> sentenceLabel;  // one sentence about what the skill does
  engine::Ref<engine::Label> descriptionLabel;
  engine::Ref<engine::Label> nextRankLabel;
  engine::Ref<engine::SceneObject> equipButton;
  engine::Ref<engine::SceneObject> upgradeButton;
  engine::Ref<engine::Label> upgradePriceLabel;
  engine::Ref<Skill> skill;
};

class AllSkillsUI : public engine::Component, public IPlayerView {
 public:
  // Call this once, before the screen is shown for the first time.
  void Initialize(Player& player) override;

  static void Describe(engine::Description<AllSkillsUI>& d);

 protected:
  void OnEnable() override;

 private:
  SkillUI* MakeEntry() { return &skillUITemplate.Create(activeSkillContent.Get()); }
  void Choose(SkillUI& entry);
  void UpdatePoints();

  engine::Ref<engine::Label> pointsLabel;
  engine::Ref<SkillWindow> skillWindow;
  engine::Ref<SkillEquipWindow> skillEquipWindow;
  engine::Ref<engine::SceneObject> activeSkillContent;
  engine::TemplateOf<SkillUI> skillUITemplate;
  // Marks the chosen entry of the list.
  engine::Ref<engine::SceneObject> skillPointer;
  AutoIncreasedList<SkillUI*> skillUIs{[this] { return MakeEntry(); }};
  engine::Ref<ActiveSkillsManager> manager;
};

// Shows a sign on buttons that lead to the skills, while the hero can pay for the next rank of a
// learned skill.
class SkillPointsHint : public engine::Component, public IPlayerView {
 public:
  void Initialize(Player& player) override;

  static void Describe(engine::Description<SkillPointsHint>& d);

 private:
  void OnLvlChanged(int) { UpdateSign(); }  // a new level may have unlocked a skill
  void UpdateSign();

  engine::Ref<engine::SceneObject> sign;
  engine::Ref<ActiveSkillsManager> manager;
};

}  // namespace game
