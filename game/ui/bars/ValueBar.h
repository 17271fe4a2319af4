// Components for bars that show a stat with a current and a maximum value, such as health or mana.
// The bars are put together in the JSON.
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

// Returns the filled share of a bar, from 0 to 1.
float FractionOf(float current, float maximum);
// Returns how far the trail of a ValueBar (the lower of its two fills) drops in `delta` seconds
// when it still has the distance `way` to go.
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

// Base class of components on the hero's bars that need to know the hero. PlayerBars calls
// Initialize for all such components on its own object and on the objects below it.
class IBarComponent {
 public:
  virtual ~IBarComponent() = default;
  virtual void Initialize(Character& character) = 0;
};

// Follows a stat that has a current and a maximum value, and passes both values on through its
// events.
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
  // The character to which dynamicStat belongs. When the character is destroyed, `owner` becomes
  // null, but dynamicStat doesn't. So check `owner` before using dynamicStat.
  engine::Ref<Character> owner;
  IDynamicStat* dynamicStat = nullptr;
};

ENGINE_ENUM(HideIf, int, ZeroMax, CurrentEquelsMax);

// Fades a bar out while it shows nothing useful. hideIf chooses when this is: while the maximum is
// 0 (ZeroMax), or while the bar is full (CurrentEquelsMax).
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

// Shows an element when ResetTimer is called, and fades it out after some time without further
// calls.
class UIElementHider : public engine::Component {
 public:
  void ResetTimer();

  static void Describe(engine::Description<UIElementHider>& d);

 protected:
  void Awake() override;
  void Update() override;

 private:
  engine::Ref<engine::CanvasGroup> canvasGroup;
  float delay = 5;     // seconds until the element begins to fade
  float hideTime = 1;  // seconds for fading out
  float timer = 0;
};

}  // namespace game
