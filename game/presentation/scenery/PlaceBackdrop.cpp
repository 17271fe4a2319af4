/*
 * Paints a backdrop and a cover that are fitted to the main camera's view in each Paint.
 * PlaceBackdrop works in its own scaled space around the middle of the view: View gives the
 * visible rectangle there, PlaceOf shifts a layer against the camera's movement since Initialize,
 * and DrawnTransform takes the result to the screen position. ViewCover works directly in world
 * units instead.
 */
#include "game/presentation/scenery/PlaceBackdrop.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/PaintSprite.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(PlaceBackdrop);
ENGINE_CLASS(ViewCover);

namespace {

using engine::Rect;
using engine::Vector2;

Rect ViewOfCamera() {
  engine::Camera* camera = engine::Camera::Main();
  return camera ? camera->View() : Rect{};
}

}  // namespace

void PlaceBackdrop::Initialize(const engine::SceneObject& camera) { start = camera.Position(); }

Rect PlaceBackdrop::WorldBounds() const { return ViewOfCamera(); }

Rect PlaceBackdrop::View() const {
  // Divides by the object's scale to get from world units to its own: a view of 32 by 18 at scale
  // 2 becomes 16 by 9. Only the x scale is used, so both axes must have the same scale.
  return Rect::FromCenter({}, ViewOfCamera().Size() / Object().Scale().x);
}

Vector2 PlaceBackdrop::PlaceOf(const BackdropLayer& layer) const {
  // The camera's movement is in world units, so it is divided by the scale too. At speed 1 and
  // scale 2, a camera that moves 10 to the right shifts the layer by 5 to the left, which is 10 in
  // the world.
  return layer.at - (Object().Position() - start) * (layer.speed / Object().Scale().x);
}

void PlaceBackdrop::Paint(engine::DrawList& list) const {
  for (const BackdropLayer& layer : layers) {
    // A layer is painted as one kind only: a sprite wins over a veil, and a veil over a light.
    if (layer.sprite) {
      PaintPictures(list, layer);
    } else if (layer.veil) {
      PaintVeil(list, layer);
    } else if (layer.light) {
      PaintLight(list, layer);
    }
  }
}

void PlaceBackdrop::PaintPictures(engine::DrawList& list, const BackdropLayer& layer) const {
  Rect view = View();
  Vector2 at = PlaceOf(layer);
  Vector2 size = layer.sprite->Size();
  bool endless = layer.repeat == LayerRepeat::both;
  // A sprite that is high enough to fill the view must always fill it. So don't let the sprite move
  // so far up or down that a gap appears at the top or bottom.
  if (!endless && size.y >= view.Height()) {
    // The height check above keeps the lower limit from exceeding the upper one, which std::clamp
    // requires. With a view from -5 to 5 and a sprite 12 high, at.y stays between -7 and -5.
    at.y = std::clamp(at.y, view.max.y - size.y, view.min.y);
  }

  float step = layer.every.value_or(size.x);
  int first = 0;
  int last = 0;
  if (layer.repeat != LayerRepeat::none) {
    // Rounds outwards so that the copies cover both edges. With a view from -8 to 8, at.x 0 and a
    // width and step of 10, first is -2 and last is 1. The step must not be 0.
    first = static_cast<int>(std::floor((view.min.x - size.x - at.x) / step));
    last = static_cast<int>(std::ceil((view.max.x - at.x) / step));
  }
  // Kept for the fill below the sprite, because the loop changes at.y.
  float bottom = at.y;
  // Moves the lowest row to the lower edge of the view or less than one height below it. With at.y
  // 2, an edge at -5 and a height of 4, it begins at -6.
  if (endless) at.y -= std::ceil((at.y - view.min.y) / size.y) * size.y;

  engine::Transform2D place = DrawnTransform();
  engine::Transform2D mirrored = place;
  // The flipped axis mirrors the picture but also its place, so the rectangle's x values are
  // negated as well: a copy from 10 to 20 is passed as -20 to -10 and lands at 10 to 20 again.
  mirrored.x = -mirrored.x;
  do {
    for (int i = first; i <= last; ++i) {
      Vector2 min = at + Vector2{static_cast<float>(i) * step, 0};
      Vector2 max = min + size;
      // Compares with 0 because i can be negative, and -1 % 2 is -1 in C++.
      bool isMirrored = layer.repeat == LayerRepeat::mirror && i % 2 != 0;
      Rect rect = isMirrored ? Rect{{-max.x, min.y}, {-min.x, max.y}} : Rect{min, max};
      PaintSprite(list, layer.sprite, engine::SpriteFit::Simple, rect,
                  isMirrored ? mirrored : place, color);
    }
    at.y += size.y;
  } while (endless && at.y < view.max.y);

  if (layer.below && !endless && bottom > view.min.y) {
    PaintSprite(list, nullptr, engine::SpriteFit::Simple, {view.min, {view.max.x, bottom}}, place,
                *layer.below * color);
  }
}

void PlaceBackdrop::PaintVeil(engine::DrawList& list, const BackdropLayer& layer) const {
  Rect view = View();
  engine::Transform2D place = DrawnTransform();
  engine::Color full = (*layer.veil * color).WithAlpha(layer.strength);
  engine::Vertex corners[4];
  // The veil doesn't use PlaceOf, so its heights stay fixed in the view. The first two corners lie
  // at `to` and get the full color, the other two lie at `from` and are transparent.
  Vector2 places[] = {{view.min.x, layer.to},
                      {view.max.x, layer.to},
                      {view.max.x, layer.from},
                      {view.min.x, layer.from}};
  for (int i = 0; i < 4; ++i) {
    corners[i].position = place.Point(places[i]);
    corners[i].SetColor(i < 2 ? full : full.WithAlpha(0));
  }
  list.AddQuad(nullptr, nullptr, corners);
  if (layer.to > view.min.y) {
    PaintSprite(list, nullptr, engine::SpriteFit::Simple, {view.min, {view.max.x, layer.to}}, place,
                full);
  }
}

void PlaceBackdrop::PaintLight(engine::DrawList& list, const BackdropLayer& layer) const {
  Vector2 size{2 * layer.radius, 2 * layer.radius};
  PaintSprite(list, lightSprite, engine::SpriteFit::Simple, Rect::FromCenter(PlaceOf(layer), size),
              DrawnTransform(), (*layer.light * color).WithAlpha(layer.strength), lightMaterial);
}

Rect ViewCover::WorldBounds() const { return ViewOfCamera(); }

void ViewCover::Paint(engine::DrawList& list) const {
  // The default color has alpha 0, so a cover stays invisible until its color is changed.
  if (color.a <= 0) return;
  // The view is already in world units, so the object's own transform is not applied.
  PaintSprite(list, sprite, engine::SpriteFit::Simple, ViewOfCamera(), {}, color, Material());
}

void BackdropLayer::Describe(engine::Description<BackdropLayer>& d) {
  d.Field("sprite", &BackdropLayer::sprite)
      .Field("at", &BackdropLayer::at)
      .Field("speed", &BackdropLayer::speed)
      .Field("repeat", &BackdropLayer::repeat)
      .Field("every", &BackdropLayer::every)
      .Field("below", &BackdropLayer::below)
      .Field("veil", &BackdropLayer::veil)
      .Field("from", &BackdropLayer::from)
      .Field("to", &BackdropLayer::to)
      .Field("light", &BackdropLayer::light)
      .Field("radius", &BackdropLayer::radius)
      .Field("strength", &BackdropLayer::strength);
}

void PlaceBackdrop::Describe(engine::Description<PlaceBackdrop>& d) {
  d.Base<engine::Renderer>()
      .Field("layers", &PlaceBackdrop::layers)
      .Field("lightSprite", &PlaceBackdrop::lightSprite)
      .Field("lightMaterial", &PlaceBackdrop::lightMaterial)
      .Field("color", &PlaceBackdrop::color);
}

void ViewCover::Describe(engine::Description<ViewCover>& d) {
  d.Base<engine::Renderer>().Field("sprite", &ViewCover::sprite).Field("color", &ViewCover::color);
}

}  // namespace game
