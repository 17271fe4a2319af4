#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Component.h"

namespace game {

// The length after which a layer repeats. Auto: the width of its sprite. Custom: the member
// `length`, which is set in the JSON.
ENGINE_ENUM(SpriteLengthType, int, Auto, Custom);

// Moves its object slowly to the right. When the object has moved by `length`, it jumps back and
// begins again.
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
