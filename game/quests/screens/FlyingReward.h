#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace game {

// The picture of something that the player has just got, on its way into the bag.
class FlyingReward : public engine::Component {
 public:
  // From one place of the screen to another, in pixels; gone when it is there. A pause doesn't
  // stop it.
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
