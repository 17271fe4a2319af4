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
  std::uint8_t color[4] = {255, 255, 255, 255};  // RGBA, premultiplied

  void SetColor(const Color& straight);
};

// Triangles in the order in which they are painted. Consecutive triangles with the same texture,
// material and clip rectangle form a batch. Building a list needs no graphics context; GpuRenderer
// paints it.
class DrawList {
 public:
  struct Batch {
    Ref<Texture> texture;    // null: plain white
    Ref<Material> material;  // null: the shader "Plain"
    Rect clip;               // in the same coordinates as the vertices
    bool clipped = false;
    std::uint32_t firstIndex = 0;
    std::uint32_t indexCount = 0;
  };

  void Clear();
  // Adds triangles. For each of them, "order" has three indices into "corners".
  void Add(Ref<Texture> texture, Ref<Material> material, std::span<const Vertex> corners,
           std::span<const std::uint32_t> order);
  // Adds a quadrilateral. Its corners are in this order: lower left, lower right, upper right,
  // upper left.
  void AddQuad(Ref<Texture> texture, Ref<Material> material, const Vertex (&corners)[4]);
  // Appends all triangles of another list.
  void Add(const DrawList& other);

  // Triangles that are added until the matching PopClip are painted only inside this rectangle. If
  // calls are nested, all their rectangles apply.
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
