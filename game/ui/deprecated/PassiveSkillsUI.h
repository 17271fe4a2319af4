// A screen that shows a row of passive skills for each attribute, and how many of them it opens.
// It only shows them.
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

// One passive skill of a row.
class PassiveSkillTranslation : public engine::Component {
 public:
  void Initialize(engine::Ref<PassiveSkillAsset> shown);
  void SetAvailable(bool isAvailable);
  bool Available() const { return available; }
  engine::Ref<PassiveSkillAsset> PassiveSkill() const { return passiveSkill; }
  // By its button.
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

// Shines with one of them, such as the link that leads to it.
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

// Tells about one of them.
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

// For players whose object has an initialized PassiveSkillsManager.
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

  // As many as there are passive skills of that attribute, or more.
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
