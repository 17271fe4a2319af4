#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <vector>

#include "engine/content/Describe.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/World.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace game {
namespace {

// Draws the marker of an area that an attack will hit. The lower edge follows the ground: slopes,
// steps, lifts and the bottoms of pools. The marker has gaps where there are walls or pits. The
// upper edge stays at the top of the area.
//
// If there is no ground at all, the marker is a plain rectangle. But if the only ground was a lift,
// and the lift moves away, the marker disappears.
class GroundMark : public engine::SpriteRenderer {
 public:
  engine::Rect WorldBounds() const override {
    const engine::Rect flat = SpriteRenderer::WorldBounds();
    return {flat.min - engine::Vector2{0, farthestDown}, flat.max};
  }

  static void Describe(engine::Description<GroundMark>& d) { d.Base<SpriteRenderer>(); }

 protected:
  void OnEnable() override {
    SpriteRenderer::OnEnable();
    searchedArea = {};
  }
  void LateUpdate() override {
    const engine::Rect zone = SpriteRenderer::WorldBounds();
    isOnGround = isOnGround && zone == searchedArea;
    searchedArea = zone;
    columns.clear();
    for (int i = ColumnAt(searchedArea.min.x); i <= ColumnAt(searchedArea.max.x); ++i) {
      const float middle = (static_cast<float>(i) + 0.5f) * columnWidth;
      columns.push_back(
          FindGround(searchedArea, std::clamp(middle, searchedArea.min.x, searchedArea.max.x)));
    }
    isOnGround |= std::ranges::any_of(columns, &std::optional<Ground>::has_value);
    if (!isOnGround) columns.clear();
  }

  void Paint(engine::DrawList& list) const override {
    if (columns.empty() || !Sprite()) return SpriteRenderer::Paint(list);
    engine::DrawList flat;
    SpriteRenderer::Paint(flat);
    const std::span<const engine::Vertex> corners = flat.Vertices();
    for (std::size_t i = 0; i + 4 <= corners.size(); i += 4) {
      PaintOnGround(list, corners.subspan(i).first<4>());
    }
  }

 private:
  // The ground below one column of the marker: a point on the ground and its slope. A column is as
  // wide as half a cell of the tilemap.
  struct Ground {
    engine::Vector2 point;
    float slope;
    float At(float x) const { return point.y + slope * (x - point.x); }
  };
  static constexpr float columnWidth = 8;
  static constexpr float asDeepAsGrass = 6;
  // Search for ground this far below the area, in world units. A character on such ground is tall
  // enough to reach up into the area.
  static constexpr float farthestDown = 36;

  static int ColumnAt(float x) { return static_cast<int>(std::floor(x / columnWidth)); }

  std::optional<Ground> FindGround(const engine::Rect& zone, float x) const {
    const float middle = zone.Center().y;
    // The top of the area may lie inside a ceiling. If so, search down from the middle.
    for (float from : {zone.max.y, middle}) {
      const auto hits = World().Get<engine::Physics>().RayCast(
          {x, from}, {0, -1}, from - zone.min.y + farthestDown, PhysicalLayers::DefaultLayer,
          engine::Triggers::Skip);
      if (!hits.empty() && hits.front().distance == 0) continue;
      for (const engine::RayHit& hit : hits) {
        if (hit.collider->IsOneWay() && hit.point.y > middle) continue;
        const float slope = hit.normal.y > 0 ? -hit.normal.x / hit.normal.y : 0;
        return Ground{hit.point, slope};
      }
    }
    return std::nullopt;
  }

  // Draws one quad of the flat sprite, cut into pieces that follow the ground.
  void PaintOnGround(engine::DrawList& list, std::span<const engine::Vertex, 4> piece) const {
    const auto& [lowerLeft, lowerRight, upperRight, upperLeft] =
        std::array{piece[0], piece[1], piece[2], piece[3]};
    const float from = lowerLeft.position.x;
    const float to = lowerRight.position.x;
    const int offset = ColumnAt(searchedArea.min.x);
    for (int i = ColumnAt(std::min(from, to)); i <= ColumnAt(std::max(from, to)); ++i) {
      const auto number = static_cast<std::size_t>(std::max(i - offset, 0));
      if (number >= columns.size() || !columns[number]) continue;
      const float left = std::max(static_cast<float>(i) * columnWidth, std::min(from, to));
      const float right = std::min(static_cast<float>(i + 1) * columnWidth, std::max(from, to));
      if (left >= right) continue;
      auto corner = [&](const engine::Vertex& one, const engine::Vertex& other, float x) {
        engine::Vertex cut = one;
        const float share = (x - from) / (to - from);
        cut.uv = engine::Lerp(one.uv, other.uv, share);
        cut.position = {x, HeightOn(columns[number]->At(x), one.position.y)};
        return cut;
      };
      list.AddQuad(Sprite()->texture, Material(),
                   {corner(lowerLeft, lowerRight, left), corner(lowerLeft, lowerRight, right),
                    corner(upperLeft, upperRight, right), corner(upperLeft, upperRight, left)});
    }
  }

  // Returns the height at which to draw a point of the sprite. `flat` is the height of this point
  // in the flat sprite, and `ground` the height of the ground below it. The lower border of the
  // sprite is raised a little, so that the grass doesn't hide it. The rest of the sprite is
  // stretched or squeezed to fit.
  float HeightOn(float ground, float flat) const {
    constexpr float least = 3;
    constexpr float tallest = 1.35f;
    const float border = Sprite()->border.bottom / Sprite()->pixelsPerUnit;
    const float strip = std::min(border, searchedArea.Height() * 0.8f);
    const float taller = std::clamp((searchedArea.Height() - least) / strip, 1.0f, tallest);
    const float lowest = ground - asDeepAsGrass;
    const float above = flat - searchedArea.min.y - strip;
    if (above <= 0) return lowest + (flat - searchedArea.min.y) * taller;
    const float begin = lowest + strip * taller;
    const float room = searchedArea.Height() - strip;
    return std::lerp(begin, std::max(searchedArea.max.y, begin + least), above / room);
  }

  engine::Rect searchedArea;  // the area for which the ground was searched last
  bool isOnGround = false;    // whether any ground was found since the area last changed
  std::vector<std::optional<Ground>> columns;
};
ENGINE_CLASS(GroundMark);

}  // namespace
}  // namespace game
