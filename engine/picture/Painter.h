#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/Color.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class DrawList;
class Material;
class Texture;
class World;

// Pixels in memory: rows from the top down, four bytes each, opacity not premultiplied.
struct Pixels {
  int width = 0;
  int height = 0;
  std::vector<std::uint8_t> rgba;
};

// Puts draw lists on the screen. The only one who speaks to the graphics card, beside textures.
class Painter {
 public:
  explicit Painter(World&);
  ~Painter();

  // Begins a picture of this size in pixels.
  void Begin(Vector2 size, const Color& background);
  // Begins one that the texture will show: what is painted for a screen of this size fills it.
  void BeginInto(Texture& target, Vector2 screenSize, const Color& background);
  // "toScreen" takes the list's coordinates to pixels from the lower left.
  void Paint(const DrawList& list, const Placement& toScreen = {});
  // What has been painted so far.
  Pixels Read() const;

  // Moves and scales everything that is painted on the screen, to look at a part of it.
  Placement zoom;

  // Since Begin.
  int DrawCalls() const { return drawCalls; }

 private:
  struct Shader {
    unsigned program = 0;
    int view = -1;
    // What materials set, by name.
    struct Property {
      std::string name;
      int place;
      unsigned type;
    };
    std::vector<Property> properties;
  };
  // Batches that go to the graphics card together.
  struct Call {
    std::size_t batch;  // the first
    std::uint32_t firstIndex;
    std::uint32_t indexCount = 0;
    std::vector<unsigned> textures;
  };

  void Join(const DrawList& list, std::size_t mostTextures);
  void Clear(Vector2 size, const Color& background, const Placement& ownToPixels);
  const Shader& Use(const Material* material, int textures);
  const Shader& Find(const std::string& name, int textures);
  const Shader& Compile(const std::string& name, int textures);
  unsigned HandleOf(const Ref<Texture>& texture) const;

  std::map<std::pair<std::string, int>, Shader> shaders;
  std::unique_ptr<Texture> white;
  std::unique_ptr<Texture> clear;
  unsigned vertexArray = 0;
  unsigned vertexBuffer = 0;
  unsigned unitBuffer = 0;
  unsigned indexBuffer = 0;
  unsigned frameBuffer = 0;  // of textures that are painted into
  Vector2 screen;
  Placement toPixels;
  int drawCalls = 0;
  std::vector<Call> calls;
  std::vector<std::uint8_t> units;  // for each corner, which of its call's textures it shows
};

}  // namespace engine
