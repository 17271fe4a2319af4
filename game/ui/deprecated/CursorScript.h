#pragma once

#include "engine/object/Component.h"

namespace game {

// Follows the pointer on the screen.
class CursorScript : public engine::Component {
 public:
  static void Describe(engine::Description<CursorScript>&) {}

 protected:
  void Update() override;
};

}  // namespace game
