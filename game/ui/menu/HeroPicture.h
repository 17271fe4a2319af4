#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/graphics/animation/Animated.h"

namespace engine {
class ClipPlayer;
class Image;
class Sprite;
}  // namespace engine

namespace game {

class CharacterConfig;

// A figure in the interface. It stands in the middle of its rectangle's lower edge in its own
// size, so that animations whose pictures differ in size don't stretch it.
class FigureImage : public engine::Graphic, public engine::IShowsSprite {
 public:
  void SetSprite(engine::Ref<engine::Sprite> newSprite) override;
  void Paint(const Painting& painting) override;

  static void Describe(engine::Description<FigureImage>& d);

 private:
  engine::Ref<engine::Sprite> sprite;
  float scale = 2;  // canvas units to a unit of the world
};

// The hero of a class as he stands about, before a painting of where he comes from.
class HeroPicture : public engine::Component {
 public:
  void Show(const CharacterConfig& config);

  static void Describe(engine::Description<HeroPicture>& d);

 private:
  engine::Ref<engine::Image> painting;
  engine::Ref<engine::ClipPlayer> figure;
};

}  // namespace game
