/*
 * Collects triangles for painting, grouped into batches that each cover one run of the index
 * array. Both ways of adding end in the first Add, which takes the clip rectangle from the top of
 * the stack "clips", so PushClip affects what is added after it and not what is already there.
 * Clear also empties that stack, and each PopClip needs an earlier PushClip.
 */
#include "engine/graphics/DrawList.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/Texture.h"

namespace engine {

// Multiplies by the clamped opacity before rounding: red 1 at opacity 0.5 becomes 127.5, stored as
// 128.
void Vertex::SetColor(const Color& straight) {
  auto byte = [](float value) {
    return static_cast<std::uint8_t>(std::lround(std::clamp(value, 0.0f, 1.0f) * 255));
  };
  float a = std::clamp(straight.a, 0.0f, 1.0f);
  color[0] = byte(straight.r * a);
  color[1] = byte(straight.g * a);
  color[2] = byte(straight.b * a);
  color[3] = byte(a);
}

void DrawList::Clear() {
  vertices.clear();
  indices.clear();
  batches.clear();
  clips.clear();
}

void DrawList::Add(Ref<Texture> texture, Ref<Material> material, std::span<const Vertex> corners,
                   std::span<const std::uint32_t> order) {
  bool clipped = !clips.empty();
  Rect clip = clipped ? clips.back() : Rect{};
  // Compares with the last batch alone: joining an earlier one would change the order of painting.
  if (batches.empty() || !(batches.back().texture == texture) ||
      !(batches.back().material == material) || batches.back().clipped != clipped ||
      batches.back().clip != clip) {
    batches.push_back(
        {texture, material, clip, clipped, static_cast<std::uint32_t>(indices.size()), 0});
  }
  auto first = static_cast<std::uint32_t>(vertices.size());
  vertices.insert(vertices.end(), corners.begin(), corners.end());
  for (std::uint32_t index : order) indices.push_back(first + index);
  batches.back().indexCount += static_cast<std::uint32_t>(order.size());
}

void DrawList::AddQuad(Ref<Texture> texture, Ref<Material> material, const Vertex (&corners)[4]) {
  static constexpr std::uint32_t order[] = {0, 1, 2, 0, 2, 3};
  Add(texture, material, corners, order);
}

void DrawList::Add(const DrawList& other) {
  for (const Batch& batch : other.batches) {
    // PushClip cuts the rectangle down to the clip that is active in this list.
    if (batch.clipped) PushClip(batch.clip);
    // Copy only the vertices of this batch. They lie together, from the lowest index to the
    // highest.
    std::uint32_t low = UINT32_MAX;
    std::uint32_t high = 0;
    auto own = std::span(other.indices).subspan(batch.firstIndex, batch.indexCount);
    for (std::uint32_t index : own) {
      low = std::min(low, index);
      high = std::max(high, index);
    }
    std::vector<std::uint32_t> order(own.begin(), own.end());
    // Add counts indices from the first corner it gets, so 8 to 11 become 0 to 3.
    for (std::uint32_t& index : order) index -= low;
    Add(batch.texture, batch.material, std::span(other.vertices).subspan(low, high - low + 1),
        order);
    if (batch.clipped) PopClip();
  }
}

void DrawList::PushClip(const Rect& clip) {
  if (clips.empty()) {
    clips.push_back(clip);
    return;
  }
  const Rect& outer = clips.back();
  Rect both{{std::max(outer.min.x, clip.min.x), std::max(outer.min.y, clip.min.y)},
            {std::min(outer.max.x, clip.max.x), std::min(outer.max.y, clip.max.y)}};
  // Rectangles that don't overlap give an empty one instead of a negative size: x from 0 to 10 and
  // from 20 to 30 gives 20 to 20.
  both.max = {std::max(both.min.x, both.max.x), std::max(both.min.y, both.max.y)};
  clips.push_back(both);
}

void DrawList::PopClip() { clips.pop_back(); }

}  // namespace engine
