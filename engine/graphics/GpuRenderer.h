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

// An image in memory: rows from the top down, four bytes per pixel (RGBA).
struct Pixels {
  int width = 0;
  int height = 0;
  std::vector<std::uint8_t> rgba;
};

// Paints draw lists onto the screen or into a texture. Only this class and Texture send work to the
// graphics card.
class GpuRenderer {
 public:
  explicit GpuRenderer(World&);
  ~GpuRenderer();

  // Begins a new frame on the screen. The size is in pixels.
  void Begin(Vector2 size, const Color& background);
  // Begins to paint into a texture instead of onto the screen. The texture must already have
  // pixels. Positions are still in pixels of a screen of this size, and the whole screen is scaled
  // to fill the texture.
  void BeginInto(Texture& target, Vector2 screenSize, const Color& background);
  // "toScreen" converts the list's coordinates to pixels from the screen's lower left corner.
  void Paint(const DrawList& list, const Transform2D& toScreen = {});
  // Returns a copy of what has been painted since Begin. All of its pixels are opaque.
  Pixels Read() const;

  // Moves and scales everything that is painted onto the screen. FrameRenderer uses this to take
  // screenshots that are larger than the screen, piece by piece.
  Transform2D zoom;

  // The number of draw calls since Begin or BeginInto was last called.
  int DrawCalls() const { return drawCalls; }

 private:
  struct Shader {
    unsigned program = 0;
    int view = -1;
    // A uniform variable of the shader that materials can set.
    struct Property {
      std::string name;
      int place;
      unsigned type;
    };
    std::vector<Property> properties;
  };
  // Consecutive batches that are painted with one draw call.
  struct Call {
    std::size_t batch;  // index of its first batch
    std::uint32_t firstIndex;
    std::uint32_t indexCount = 0;
    std::vector<unsigned> textures;
  };

  void Join(const DrawList& list, std::size_t maxTextures);
  void Clear(Vector2 size, const Color& background, const Transform2D& ownToPixels);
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
  unsigned frameBuffer = 0;  // for painting into textures; 0 until it is needed
  Vector2 screen;
  Transform2D toPixels;
  int drawCalls = 0;
  std::vector<Call> calls;
  std::vector<std::uint8_t> units;  // for each vertex, the index of its texture in Call::textures
};

}  // namespace engine
