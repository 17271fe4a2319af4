#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Component.h"

namespace game {

// How far a layer reaches before it repeats: the width of its sprite, or as content says.
ENGINE_ENUM(SpriteLengthType, int, Auto, Custom);

// Drifts to the right, and begins again after one length.
class MovingClounds : public engine::Component {
 public:
  float Speed = 0;
  SpriteLengthType lengthType = SpriteLengthType::Auto;
  float length = 0;

  static void Describe(engine::Description<MovingClounds>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  float posX = 0;
  float startY = 0;
};

}  // namespace game
