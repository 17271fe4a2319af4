#pragma once

#include "engine/object/Component.h"

namespace game {

// Lets clicks and taps through where its image is transparent.
class ImageSetClickArea : public engine::Component {
 public:
  static void Describe(engine::Description<ImageSetClickArea>&) {}

 protected:
  void Start() override;
};

}  // namespace game
