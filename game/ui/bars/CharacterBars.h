// The bars of characters: those of the hero in a corner of the screen, those of others above their
// heads.
#pragma once

#include <map>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/Class.h"

namespace engine {
class CanvasGroup;
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class Character;
class EffectTranslation;
class Player;
class ValueBar;

// Shows a character's level, health, mana and active effects. Health, mana and effects stay up to
// date by themselves. The level is set only once, so a subclass has to call UpdateLvl when the
// level changes.
class Bars : public engine::Component {
 public:
  static void Describe(engine::Description<Bars>& d);

 protected:
  void Follow(Character& newCharacter);
  void Unfollow();
  Character* Followed() const { return character.Get(); }
  const std::vector<engine::Ref<EffectTranslation>>& Translations() const { return translations; }

  virtual void UpdateLvl(int lvl);
  virtual void UpdateHealth(float current, float maximum);
  virtual void UpdateMana(float current, float maximum);
  void UpdateBuffs();

 private:
  // The icons of the active effects, in the order in which they are shown.
  std::vector<engine::Ref<EffectTranslation>> translations;
  engine::Ref<engine::Label> lvlText;
  engine::Ref<ValueBar> healthBar;
  engine::Ref<ValueBar> manaBar;  // optional
  engine::Ref<Character> character;
};

class PlayerBars : public Bars {
 public:
  void Initialize(Player& player);

  static void Describe(engine::Description<PlayerBars>& d);

 private:
  void UpdateHealth(float current, float maximum) override;
  void UpdateMana(float current, float maximum) override;
  void UpdateLvl(int lvl) override;
  void UpdateExp(float current, float required);
  void UpdateAir(float current, float maximum);

  engine::Ref<engine::Image> avatar;
  std::map<std::string, engine::Ref<engine::Sprite>> charAvatars;  // keys are names of classes
  engine::Ref<engine::Label> healthText;
  engine::Ref<engine::Label> manaText;
  engine::Ref<engine::Image> expFill;
  // Shown only while the hero's air isn't full, such as under water.
  engine::Ref<engine::SceneObject> airBar;
  engine::Ref<engine::Image> airFill;
  // These members show the hero's level and experience in the inventory window, too. They are
  // optional.
  engine::Ref<engine::Image> expFillInventory;
  engine::Ref<engine::Label> lvlTextInventory;
  engine::Ref<engine::Label> lvlExpTextInventory;
};

// The bars above a character's head. They are hidden while the character's health is full or 0, and
// almost transparent while they cover the hero.
class UpperBars : public Bars {
 public:
  void Initialize(Character& newCharacter);

  static void Describe(engine::Description<UpperBars>& d);

 protected:
  void LateUpdate() override;

 private:
  bool CoversPlayer() const;

  engine::Ref<engine::CanvasGroup> canvasGroup;
  engine::Ref<engine::Image> healthDropEffect;
};

ENGINE_ENUM(BarsType, int, Common, Boss, CommonFriendly);

// Creates the bars above its character's head. Does nothing in scenes without a GameUI.
class UpperBarsSpawner : public engine::Component {
 public:
  static void Describe(engine::Description<UpperBarsSpawner>& d);

 protected:
  void Start() override;
  void OnEnable() override { Show(true); }
  void OnDisable() override { Show(false); }
  void OnDestroy() override;

 private:
  void Show(bool shown);

  engine::Ref<Character> character;
  BarsType barsType = BarsType::Common;
  engine::Ref<engine::SceneObject> upperBarsPoint;
  engine::Ref<UpperBars> cachedBars;
};

}  // namespace game
