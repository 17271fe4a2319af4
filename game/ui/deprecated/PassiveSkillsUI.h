// A screen with a row of passive skills for each attribute. It shows how many of them the attribute
// unlocks, but the player can't change anything here.
#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/effects/deprecated/PassiveSkillsManager.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class UIAnimator;

// One passive skill in a row.
class PassiveSkillTranslation : public engine::Component {
 public:
  void Initialize(engine::Ref<PassiveSkillAsset> shown);
  void SetAvailable(bool isAvailable);
  bool Available() const { return available; }
  engine::Ref<PassiveSkillAsset> PassiveSkill() const { return passiveSkill; }
  // The button of this passive skill calls this function.
  void OnClick() { Clicked(*this); }

  engine::Event<> Changed;
  engine::Event<PassiveSkillTranslation&> Clicked;

  static void Describe(engine::Description<PassiveSkillTranslation>& d);

 protected:
  void OnEnable() override { Repaint(); }

 private:
  void Repaint();

  engine::Ref<engine::Image> image;
  engine::Ref<engine::Image> frame;
  engine::Ref<engine::Sprite> defaultFrameSprite;
  engine::Ref<engine::Sprite> highlightedFrameSprite;
  engine::Ref<PassiveSkillAsset> passiveSkill;
  bool available = false;
};

// A decoration of a passive skill, such as the line that leads to it. It is highlighted while the
// passive skill is available.
class PassiveSkillDecor : public engine::Component {
 public:
  void Initialize(PassiveSkillTranslation& followed);

  static void Describe(engine::Description<PassiveSkillDecor>& d);

 private:
  void Repaint();

  engine::Ref<engine::Image> image;
  engine::Ref<engine::Sprite> defaultSprite;
  engine::Ref<engine::Sprite> highlightedSprite;
  engine::Ref<PassiveSkillTranslation> translation;
};

// Shows the name, the description and the state of one passive skill.
class PassiveSkillWindow : public engine::Component {
 public:
  void Open(const PassiveSkillTranslation& shown);
  void Close();

  static void Describe(engine::Description<PassiveSkillWindow>& d);

 private:
  engine::Ref<UIAnimator> animator;
  engine::Ref<PassiveSkillTranslation> translation;
  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::Label> stateText;
  engine::Ref<engine::Label> descriptionText;
};

// Shows the passive skills of all attributes. The hero must have an initialized
// PassiveSkillsManager.
class PassiveSkillsUI : public engine::Component {
 public:
  static void Describe(engine::Description<PassiveSkillsUI>& d);

 protected:
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  using Translations = std::vector<engine::Ref<PassiveSkillTranslation>>;
  using Decors = std::vector<engine::Ref<PassiveSkillDecor>>;
  struct Row {
    StatName attribute;
    const PassiveSkillsManager::Passives& passives;
    const Translations& translations;
    const Decors& decors;
  };

  std::vector<Row> Rows() const;
  void Repaint();
  void ShowWindow(PassiveSkillTranslation& chosen) { window->Open(chosen); }

  // Each list needs at least as many elements as its attribute has passive skills.
  Translations strengthTranslations;
  Translations staminaTranslations;
  Translations dexterityTranslations;
  Translations intelligenceTranslations;
  Decors strengthDecors;
  Decors staminaDecors;
  Decors dexterityDecors;
  Decors intelligenceDecors;
  engine::Ref<PassiveSkillWindow> window;
  engine::Ref<PassiveSkillsManager> skillsManager;
};

}  // namespace game
