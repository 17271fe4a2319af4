#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Component.h"

namespace game {

ENGINE_ENUM(CallType, int, OnWake, OnFirstFrame, Manual);

// Base of components that do one thing at a moment that content chooses, and whenever they are
// called.
class Caller : public engine::Component {
 public:
  CallType callType = CallType::OnFirstFrame;

  void Call() { CallInternal(); }

  static void Describe(engine::Description<Caller>& d);

 protected:
  void Awake() override;
  void Start() override;
  virtual void CallInternal() = 0;
};

}  // namespace game
