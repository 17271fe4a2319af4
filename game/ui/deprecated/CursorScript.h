#pragma once

#include "engine/object/Component.h"

namespace game {

// Keeps its object at the position of the pointer.
class CursorScript : public engine::Component {
 public:
  static void Describe(engine::Description<CursorScript>&) {}

 protected:
  void Update() override;
};

}  // namespace game
