#pragma once

#include "engine/object/Component.h"

namespace game {

// Lets fingers through where its image can't be seen.
class ImageSetClickArea : public engine::Component {
 public:
  static void Describe(engine::Description<ImageSetClickArea>&) {}

 protected:
  void Start() override;
};

}  // namespace game
