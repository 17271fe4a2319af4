#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Component.h"

namespace game {

ENGINE_ENUM(CallType, int, OnWake, OnFirstFrame, Manual);

// Base class of components that do something when their object awakes, in its first frame, or only
// when Call is called. The member callType, which is set in the JSON, chooses one of these moments.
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
