#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/object/Color.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class Material;
class Texture;

struct Vertex {
  Vector2 position;
  Vector2 uv;                                    // 0 to 1, from the texture's upper left
  std::uint8_t color[4] = {255, 255, 255, 255};  // premultiplied

  void SetColor(const Color& straight);
};

// Triangles in the order in which they are painted. Neighbours that share texture, material and
// clip become one draw call. Built without a graphics context; the renderer paints it.
class DrawList {
 public:
  struct Batch {
    Ref<Texture> texture;    // none: plain white
    Ref<Material> material;  // none: the ordinary one
    Rect clip;               // in the list's coordinates
    bool clipped = false;
    std::uint32_t firstIndex = 0;
    std::uint32_t indexCount = 0;
  };

  void Clear();
  // Indices count from the first of these vertices.
  void Add(Ref<Texture> texture, Ref<Material> material, std::span<const Vertex> corners,
           std::span<const std::uint32_t> order);
  // Four corners: lower left, lower right, upper right, upper left.
  void AddQuad(Ref<Texture> texture, Ref<Material> material, const Vertex (&corners)[4]);
  // Appends what was built before, as it is.
  void Add(const DrawList& other);

  // Cuts off what is added from here on; nested clips intersect.
  void PushClip(const Rect& clip);
  void PopClip();

  std::span<const Vertex> Vertices() const { return vertices; }
  std::span<const std::uint32_t> Indices() const { return indices; }
  std::span<const Batch> Batches() const { return batches; }

 private:
  std::vector<Vertex> vertices;
  std::vector<std::uint32_t> indices;
  std::vector<Batch> batches;
  std::vector<Rect> clips;
};

}  // namespace engine
