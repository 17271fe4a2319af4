/*
 * Records where the object was drawn and paints that path as a strip of triangles. LateUpdate
 * removes expired points at the back and adds or updates the newest at the front, while
 * WorldBounds and Paint only read the list. Paint relies on the order, newest first, and measures
 * ages from the front point's time.
 */
#include "engine/graphics/particles/TrailRenderer.h"

#include "engine/content/Describe.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/PaintSprite.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"

namespace engine {

ENGINE_CLASS(TrailRenderer);

void TrailRenderer::Describe(Description<TrailRenderer>& description) {
  description.Base<Renderer>()
      .Field("seconds", &TrailRenderer::seconds)
      .Field("width", &TrailRenderer::width)
      .Field("lastWidth", &TrailRenderer::lastWidth)
      .Field("color", &TrailRenderer::color)
      .Field("lastColor", &TrailRenderer::lastColor)
      .Field("sprite", &TrailRenderer::sprite)
      .Method("Clear", &TrailRenderer::Clear);
}

void TrailRenderer::OnDisable() {
  Renderer::OnDisable();
  // Without this, the ribbon could stretch from the old place when the object is enabled again
  // elsewhere.
  Clear();
}

void TrailRenderer::LateUpdate() {
  constexpr float shortestPiece = 1;
  double now = Time().Time();
  while (!points.empty() && now - points.back().time > seconds) points.pop_back();
  Vector2 position = Object().DrawnPosition();
  // Move the newest point along with the object until it is far enough from the second newest. This
  // limits the number of points.
  if (points.size() > 1 && Distance(points[1].position, position) < shortestPiece) {
    // The second point stays fixed meanwhile. At 0.4 units per frame from 0, the front moves to
    // 0.4 and then 0.8, and at 1.2 a new point is added.
    points.front() = {position, now};
  } else {
    points.push_front({position, now});
  }
}

Rect TrailRenderer::WorldBounds() const {
  Vector2 position = Object().DrawnPosition();
  Rect bounds{position, position};
  for (const Point& point : points) bounds = bounds.Including(point.position);
  Vector2 reach = Vector2{1, 1} * (std::max(width, lastWidth) / 2);
  return {bounds.min - reach, bounds.max + reach};
}

void TrailRenderer::Paint(DrawList& list) const {
  if (points.size() < 2) return;
  Rect uv = sprite ? TexturePart(*sprite) : Rect{};
  std::vector<Vertex> corners;
  std::vector<std::uint32_t> order;
  double now = points.front().time;
  for (std::size_t i = 0; i < points.size(); ++i) {
    // An end has only one neighbour and stands in for the other itself, so it takes the direction
    // of its single piece.
    Vector2 before = points[i > 0 ? i - 1 : 0].position;
    Vector2 after = points[std::min(i + 1, points.size() - 1)].position;
    Vector2 along = (before - after).Normalized();
    float age = std::min(static_cast<float>((now - points[i].time) / seconds), 1.0f);
    Vector2 side = Vector2{-along.y, along.x} * (std::lerp(width, lastWidth, age) / 2);
    Vertex vertex;
    vertex.SetColor(Lerp(color, lastColor, age));
    vertex.position = points[i].position + side;
    vertex.uv = {std::lerp(uv.max.x, uv.min.x, age), uv.max.y};
    corners.push_back(vertex);
    vertex.position = points[i].position - side;
    vertex.uv.y = uv.min.y;
    corners.push_back(vertex);
    if (i == 0) continue;
    auto last = static_cast<std::uint32_t>(corners.size()) - 1;
    // Two triangles join this pair of corners to the pair before. For the second point, "last" is
    // 3, which gives 0, 1, 3 and 0, 3, 2.
    order.insert(order.end(), {last - 3, last - 2, last, last - 3, last, last - 1});
  }
  list.Add(sprite ? sprite->texture : nullptr, Material(), corners, order);
}

}  // namespace engine
