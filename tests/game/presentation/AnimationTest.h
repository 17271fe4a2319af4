// Base class for tests of sprite animations. It has a sprite renderer and six sprites.
#pragma once

#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "game/presentation/animation/PrivateAnimator.h"
#include "tests/TestWorld.h"

namespace game {

struct AnimationTest : testing::Test {
  AnimationTest() {
    for (auto& sprite : sprites) frames.push_back(&sprite);
  }

  // Returns the number of the visible sprite, or -1 if there is none.
  int Shown() {
    for (int i = 0; i < 6; ++i) {
      if (renderer.Sprite() == &sprites[i]) return i;
    }
    return -1;
  }
  std::vector<int> ShownIn(int count, double seconds) {
    std::vector<int> shown;
    for (int i = 0; i < count; ++i) {
      world.Frames(1, seconds);
      shown.push_back(Shown());
    }
    return shown;
  }

  engine::TestWorld world;
  engine::RenderSystem& pictures = world.Add<engine::RenderSystem>();
  engine::Sprite sprites[6];
  Frames frames;
  engine::SpriteRenderer& renderer = world.Make<engine::SpriteRenderer>();
};

}  // namespace game
