// Bars above a character that are drawn in the world, among its sprites.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class SpriteRenderer;
class WorldText;
}  // namespace engine

namespace game {

class Character;

// Shows a value as the width of a sliced sprite.
class WorldSpriteFill : public engine::Component {
 public:
  float GetFillAmount() const { return fillAmount; }
  void SetFillAmount(float amount);
  void SetFillAmount25Per() { SetFillAmount(0.25f); }
  void SetFillAmount50Per() { SetFillAmount(0.5f); }
  void SetFillAmount100Per() { SetFillAmount(1); }

  static void Describe(engine::Description<WorldSpriteFill>& d);

 protected:
  void Awake() override;

 private:
  engine::Ref<engine::SpriteRenderer> spriteRenderer;
  float fillAmount = 1;
  float maxWidth = 0;
};

// Shows health and mana. Behind each bar, a second one follows more slowly, so that the player sees
// how much was lost. The bars aren't mirrored when the character turns.
class WorldUpperBars : public engine::Component {
 public:
  static void Describe(engine::Description<WorldUpperBars>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  void UpdateHealth(float current, float maximum);
  void UpdateMana(float current, float maximum);

  engine::Ref<Character> character;
  engine::Ref<engine::WorldText> lvlText;
  engine::Ref<WorldSpriteFill> healthDropEffect;
  engine::Ref<WorldSpriteFill> healthFill;
  engine::Ref<WorldSpriteFill> manaDropEffect;
  engine::Ref<WorldSpriteFill> manaFill;
};

}  // namespace game
