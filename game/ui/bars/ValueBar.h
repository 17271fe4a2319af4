// Components of which content builds bars. They show stats that have a current and a maximum value,
// such as health and mana.
#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/characters/stats/StatName.h"

namespace engine {
class CanvasGroup;
class Image;
}  // namespace engine

namespace game {

class Character;
class IDynamicStat;

// The filled share of a bar, from 0 to 1.
float FractionOf(float current, float maximum);
// How far the trail of a ValueBar drops in this time, when it still has this way to go.
float TrailStep(float way, float delta);

// Shows a value with two fills, one on top of the other. When the value drops, the upper fill drops
// at once and the lower one follows slowly, as a trail that shows the loss. Both stand still while
// the game is paused.
class ValueBar : public engine::Component {
 public:
  void SetCurrentFill(float current, float maximum);
  // Changes both fills without an animation, for a bar that is shown for the first time.
  void SetAtOnce(float current, float maximum);

  static void Describe(engine::Description<ValueBar>& d);

 protected:
  void Update() override;

 private:
  engine::Ref<engine::Image> primaryFillImage;
  engine::Ref<engine::Image> secondaryFillImage;
  float currentFillAmount = 1;
};

// A part of the hero's bars that needs the character. PlayerBars initializes all of them below it.
class IBarComponent {
 public:
  virtual ~IBarComponent() = default;
  virtual void Initialize(Character& character) = 0;
};

// Follows one stat of a character that has a current and a maximum value, and passes both values on
// through its events.
class DynamicStatBar : public engine::Component, public IBarComponent {
 public:
  engine::AuthoredEvent<float, float> valueInitializeEvent;
  engine::AuthoredEvent<float, float> valueChangedEvent;

  void Initialize(Character& character) override;

  static void Describe(engine::Description<DynamicStatBar>& d);

 protected:
  void OnDestroy() override { Unfollow(); }

 private:
  void Unfollow();
  void OnValueChanged(float current, float maximum) { valueChangedEvent(current, maximum); }

  StatName targetStat = StatName::Health;
  engine::Ref<Character> owner;  // dynamicStat belongs to the owner, and is gone with it
  IDynamicStat* dynamicStat = nullptr;
};

ENGINE_ENUM(HideIf, int, ZeroMax, CurrentEquelsMax);

// Fades a bar out while there is nothing to show: while its maximum is 0, or while it is full.
class DynamicStatBarHider : public engine::Component {
 public:
  void OnValueChanged(float current, float maximum);

  static void Describe(engine::Description<DynamicStatBarHider>& d);

 protected:
  void Awake() override;
  void Update() override;

 private:
  engine::Ref<engine::CanvasGroup> canvasGroup;
  HideIf hideIf = HideIf::ZeroMax;
  float hideTime = 1;  // seconds
  bool triggered = false;
};

// Fades an element out some time after the last call of ResetTimer.
class UIElementHider : public engine::Component {
 public:
  void ResetTimer();

  static void Describe(engine::Description<UIElementHider>& d);

 protected:
  void Awake() override;
  void Update() override;

 private:
  engine::Ref<engine::CanvasGroup> canvasGroup;
  float delay = 5;     // seconds
  float hideTime = 1;  // seconds
  float timer = 0;
};

}  // namespace game
