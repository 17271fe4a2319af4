#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace game {

// An icon that flies into the bag to show that the player has got an item.
class FlyingReward : public engine::Component {
 public:
  // Flies between two positions on the screen, in pixels, and then destroys its object. Continues
  // during a pause.
  void Fly(engine::Ref<engine::Sprite> sprite, engine::Vector2 from, engine::Vector2 to);

  static void Describe(engine::Description<FlyingReward>& d);

 protected:
  void Update() override;

 private:
  engine::Ref<engine::Image> image;
  engine::Vector2 start;
  engine::Vector2 end;
  float duration = 0.7f;  // seconds
  float flown = 0;
};

}  // namespace game
