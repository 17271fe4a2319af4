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

// Draws a character's sprite as a part of the user interface. The sprite isn't stretched to the
// size of the element, and the character's feet are at the middle of the element's lower edge. A
// plain Image would stretch animations whose frames differ in size.
class FigureImage : public engine::Graphic, public engine::IShowsSprite {
 public:
  void SetSprite(engine::Ref<engine::Sprite> newSprite) override;
  void Paint(const Painting& painting) override;

  static void Describe(engine::Description<FigureImage>& d);

 private:
  engine::Ref<engine::Sprite> sprite;
  float scale = 2;  // units of the user interface per world unit
};

// Shows the hero of a class with its idle animation, in front of a painting of the class's home.
class HeroPicture : public engine::Component {
 public:
  void Show(const CharacterConfig& config);

  static void Describe(engine::Description<HeroPicture>& d);

 private:
  engine::Ref<engine::Image> painting;
  engine::Ref<engine::ClipPlayer> figure;
};

}  // namespace game
