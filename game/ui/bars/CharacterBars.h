// The bars of a character: the player's in a corner of the screen, everybody else's above the head.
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

// Level, health, mana and the effects that act. All but the level follows the character's events.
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
  std::vector<engine::Ref<EffectTranslation>> translations;  // in the order of the row
  engine::Ref<engine::Label> lvlText;
  engine::Ref<ValueBar> healthBar;
  engine::Ref<ValueBar> manaBar;  // may be none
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
  std::map<std::string, engine::Ref<engine::Sprite>> charAvatars;  // by class
  engine::Ref<engine::Label> healthText;
  engine::Ref<engine::Label> manaText;
  engine::Ref<engine::Image> expFill;
  // Seen only while the player is short of breath.
  engine::Ref<engine::SceneObject> airBar;
  engine::Ref<engine::Image> airFill;
  // On the character's screen; none without one.
  engine::Ref<engine::Image> expFillInventory;
  engine::Ref<engine::Label> lvlTextInventory;
  engine::Ref<engine::Label> lvlExpTextInventory;
};

// Shown only while the health is neither full nor empty, and faint where the player stands.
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

// Gives its character bars above the head, in scenes that have a game interface.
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
