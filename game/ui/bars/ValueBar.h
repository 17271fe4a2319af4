// Pieces of bars, which content puts together: what a pool's change event tells, they show.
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

// How much of a bar is filled, from 0 to 1.
float FractionOf(float current, float maximum);
// How far a bar's trail drops in this time when it has this way to go.
float TrailStep(float way, float delta);

// Two fills over each other. The upper one drops at once, the lower one trails behind it, so that
// a loss can be seen. Stands still while the game is paused.
class ValueBar : public engine::Component {
 public:
  void SetCurrentFill(float current, float maximum);
  // No motion, for a bar that is shown for the first time.
  void SetAtOnce(float current, float maximum);

  static void Describe(engine::Description<ValueBar>& d);

 protected:
  void Update() override;

 private:
  engine::Ref<engine::Image> primaryFillImage;
  engine::Ref<engine::Image> secondaryFillImage;
  float currentFillAmount = 1;
};

// What a panel of bars binds to its character.
class IBarComponent {
 public:
  virtual ~IBarComponent() = default;
  virtual void Initialize(Character& character) = 0;
};

// Follows one of a character's pools and passes on its current and largest amount.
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
  engine::Ref<Character> owner;  // while it lives, so does the pool
  IDynamicStat* dynamicStat = nullptr;
};

ENGINE_ENUM(HideIf, int, ZeroMax, CurrentEquelsMax);

// Lets a bar fade while there is nothing to tell.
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

// Lets an element fade some time after its last ResetTimer.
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
