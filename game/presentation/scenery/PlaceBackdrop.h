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

// One layer of a place's backdrop, as the bake tool writes it: a picture, a veil of mist, or a
// light. Places count in units from the middle of the view.
struct BackdropLayer {
  engine::Ref<engine::Sprite> sprite;
  engine::Vector2 at;  // a picture's lower left corner, a light's middle
  float speed = 0;     // 0 stays on the screen, 1 stands in the world
  // Every second one mirrored, or also upwards.
  LayerRepeat repeat = LayerRepeat::none;
  std::optional<float> every;          // from one to the next; else edge to edge
  std::optional<engine::Color> below;  // goes on beneath the picture

  std::optional<engine::Color> veil;  // nothing at the height "from", full at "to" and below
  float from = 0;
  float to = 0;

  std::optional<engine::Color> light;
  float radius = 0;
  float strength = 1;

  static void Describe(engine::Description<BackdropLayer>& d);
};

// Paints the painted landscape behind a place. It hangs on the camera, fills its whole view and has
// no end to any side.
class PlaceBackdrop : public engine::Renderer, public IParallax {
 public:
  // The layers lie as they were composed when the camera is where it is now.
  void Initialize(const engine::SceneObject& camera) override;

  std::vector<BackdropLayer> layers;
  engine::Ref<engine::Sprite> lightSprite;
  engine::Ref<engine::Material> lightMaterial;
  engine::Color color;  // multiplies all pictures

  engine::Rect WorldBounds() const override;

  static void Describe(engine::Description<PlaceBackdrop>& d);

 protected:
  void Paint(engine::DrawList& list) const override;

 private:
  // In units around the camera.
  engine::Rect View() const;
  engine::Vector2 PlaceOf(const BackdropLayer& layer) const;
  void PaintPictures(engine::DrawList& list, const BackdropLayer& layer) const;
  void PaintVeil(engine::DrawList& list, const BackdropLayer& layer) const;
  void PaintLight(engine::DrawList& list, const BackdropLayer& layer) const;

  engine::Vector2 start;
};

// One sprite over the whole view: sunbeams, dark corners.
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
