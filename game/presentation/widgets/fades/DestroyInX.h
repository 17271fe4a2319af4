#pragma once

#include "engine/object/Component.h"

namespace game {

// Destroys its object some seconds of game time after the object's first frame.
class DestroyInX : public engine::Component {
 public:
  // Has no effect after the object's first frame.
  void SetTime(float seconds) { destroyIn = seconds; }

  static void Describe(engine::Description<DestroyInX>& d);

 protected:
  void Start() override;

 private:
  float destroyIn = 1;
};

}  // namespace game
