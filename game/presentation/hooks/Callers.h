// Let content do something at a moment in an object's life, without a class of its own.
#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

class EngineCallbackReceiver : public engine::Component {
 public:
  engine::AuthoredEvent<> action;

  void CallEvent() { action(); }

  static void Describe(engine::Description<EngineCallbackReceiver>& d);
};

class CallOnAwake : public EngineCallbackReceiver {
 public:
  static void Describe(engine::Description<CallOnAwake>& d);

 protected:
  void Wake() override { CallEvent(); }
};

class CallOnEnable : public EngineCallbackReceiver {
 public:
  static void Describe(engine::Description<CallOnEnable>& d);

 protected:
  void OnEnable() override { CallEvent(); }
};

class CallOnDisable : public EngineCallbackReceiver {
 public:
  static void Describe(engine::Description<CallOnDisable>& d);

 protected:
  void OnDisable() override { CallEvent(); }
};

// Some seconds of game time after each time it was enabled, even if it is off by then.
class CallInX : public EngineCallbackReceiver {
 public:
  float time = 0;

  static void Describe(engine::Description<CallInX>& d);

 protected:
  void OnEnable() override;
};

// The same, but switching it off before the time is over cancels the call.
class CallOnEnableWithDelay : public engine::Component {
 public:
  float delay = 0;
  engine::AuthoredEvent<> engineEvent;

  static void Describe(engine::Description<CallOnEnableWithDelay>& d);

 protected:
  void OnEnable() override;
  void Update() override;

 private:
  float timer = 0;
  bool triggered = false;
};

// Brings itself up to date when a tool asks for it.
class IPopulatable {
 public:
  virtual ~IPopulatable() = default;
  virtual void Populate() = 0;
};

// Tints all sprites on its object and below, when content calls it.
class ChangeChildrenColor : public engine::Component, public IPopulatable {
 public:
  engine::Color color;

  void ChangeColor();
  void Populate() override { ChangeColor(); }

  static void Describe(engine::Description<ChangeChildrenColor>& d);
};

// Gives a sprite the material that all characters have.
class SetDefaultMaterial : public engine::Component {
 public:
  engine::Ref<engine::SpriteRenderer> spriteRenderer;

  static void Describe(engine::Description<SetDefaultMaterial>& d);

 protected:
  void Wake() override;
};

}  // namespace game
