#pragma once

#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/foundation/collections/Group.h"

namespace engine {
class Sprite;
}

namespace game {

// Sprites that are shown one after the other, each for the same time.
class FrameAnimation : public engine::Asset {
 public:
  int fps = 10;
  std::vector<engine::Ref<engine::Sprite>> frames;

  int Length() const { return static_cast<int>(frames.size()); }
  float Duration() const { return static_cast<float>(Length()) / static_cast<float>(fps); }
  // Returns the index of the frame to show after this many seconds. After the end of the animation,
  // the index is Length() or more.
  int FrameAt(float seconds, float speed = 1) const;

  static void Describe(engine::Description<FrameAnimation>& d);
};

using FrameAnimations = std::vector<engine::Ref<FrameAnimation>>;

// A group of animations, of which one is chosen at random each time.
class FrameAnimationGroup : public Group<engine::Ref<FrameAnimation>> {
 public:
  static void Describe(engine::Description<FrameAnimationGroup>& d);
};

}  // namespace game
