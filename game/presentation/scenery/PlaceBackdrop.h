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

// One layer of a location's backdrop: a sprite, mist or a light. The art tool in tools/bake writes
// these layers. Positions are in world units, relative to the middle of the view.
struct BackdropLayer {
  engine::Ref<engine::Sprite> sprite;
  engine::Vector2 at;  // the lower left corner of a sprite, or the middle of a light
  float speed = 0;     // 0 moves with the camera, 1 stands still in the world
  // How the sprite is repeated:
  // - none: a single copy
  // - loop: an endless row of copies
  // - mirror: an endless row in which every second copy is mirrored
  // - both: copies in all directions, which fill the whole view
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
  // Remembers the current position of the camera. While the camera is there, all layers are at the
  // positions that are set in the JSON.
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
  // The rectangles and positions in these functions are relative to the middle of the view.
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
