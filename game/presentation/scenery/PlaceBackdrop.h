#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/graphics/Renderer.h"
#include "engine/object/Color.h"
#include "engine/object/Geometry.h"
#include "game/presentation/scenery/Parallax.h"

namespace engine {
class Sprite;
}

namespace game {

ENGINE_ENUM(LayerRepeat, int, none, loop, mirror, both);

// One layer of a location's backdrop, as the bake tool writes it: a sprite, mist or a light.
// Positions are in units from the middle of the view.
struct BackdropLayer {
  engine::Ref<engine::Sprite> sprite;
  engine::Vector2 at;  // the lower left corner of a sprite, or the middle of a light
  float speed = 0;     // 0 moves with the camera, 1 stands still in the world
  // none shows one copy, loop a row of them, mirror a row in which every second one is mirrored,
  // and both fills the whole view.
  LayerRepeat repeat = LayerRepeat::none;
  std::optional<float> every;          // distance between copies; by default the sprite's width
  std::optional<engine::Color> below;  // fills the view below the sprite

  // The color of mist. It is transparent at the height `from`, and has its full strength at `to`
  // and below.
  std::optional<engine::Color> veil;
  float from = 0;
  float to = 0;

  std::optional<engine::Color> light;
  float radius = 0;
  float strength = 1;

  static void Describe(engine::Description<BackdropLayer>& d);
};

// Draws the landscape behind a location. It is a child of the camera and always fills the whole
// view, no matter how far the camera moves.
class PlaceBackdrop : public engine::Renderer, public IParallax {
 public:
  // Remembers where the camera is now. While the camera is there, all layers are at the positions
  // that content sets.
  void Initialize(const engine::SceneObject& camera) override;

  std::vector<BackdropLayer> layers;
  engine::Ref<engine::Sprite> lightSprite;
  engine::Ref<engine::Material> lightMaterial;
  engine::Color color;  // multiplied with the colors of all layers

  engine::Rect WorldBounds() const override;

  static void Describe(engine::Description<PlaceBackdrop>& d);

 protected:
  void Paint(engine::DrawList& list) const override;

 private:
  // These use units around the camera.
  engine::Rect View() const;
  engine::Vector2 PlaceOf(const BackdropLayer& layer) const;
  void PaintPictures(engine::DrawList& list, const BackdropLayer& layer) const;
  void PaintVeil(engine::DrawList& list, const BackdropLayer& layer) const;
  void PaintLight(engine::DrawList& list, const BackdropLayer& layer) const;

  engine::Vector2 start;
};

// Draws one sprite over the whole view, such as sunbeams or dark corners.
class ViewCover : public engine::Renderer {
 public:
  engine::Ref<engine::Sprite> sprite;
  engine::Color color{1, 1, 1, 0};

  engine::Rect WorldBounds() const override;

  static void Describe(engine::Description<ViewCover>& d);

 protected:
  void Paint(engine::DrawList& list) const override;
};

}  // namespace game
