/*
 * Turns draw lists into OpenGL draw calls. Begin or BeginInto chooses the target, clears it and
 * sets toPixels, which Paint applies to positions, so one of them has to come before Paint. Paint
 * lets Join group the list's batches into calls and fill "units", uploads vertices, units and
 * indices, and then sets scissor, shader and textures for each call. Shaders are compiled by name
 * and number of textures, and stay in the map until the renderer is destroyed. The OpenGL context
 * must be current throughout, also in the destructor.
 */
#include "engine/graphics/GpuRenderer.h"

#include <epoxy/gl.h>

#include <bit>
#include <stdexcept>

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Shaders.h"
#include "engine/graphics/Texture.h"
#include "engine/object/Log.h"

namespace engine {
namespace {

unsigned CompilePart(GLenum kind, const std::string& source) {
  unsigned shader = glCreateShader(kind);
  const char* text = source.c_str();
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  int compiled = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
  if (!compiled) {
    char reason[1000] = "";
    glGetShaderInfoLog(shader, sizeof(reason), nullptr, reason);
    throw std::runtime_error(std::string("a shader doesn't compile: ") + reason);
  }
  return shader;
}

// If a draw list needs at most this many draw calls, each call uses a single texture. For longer
// lists, one call can use several textures. That saves calls, but is slower on some devices,
// because the shader then reads all of its textures for each pixel.
constexpr std::size_t callsWithOneTexture = 16;

}  // namespace

GpuRenderer::GpuRenderer(World&) {
  // These two single pixels let HandleOf return a usable texture when there is no picture: white
  // for plain colour, clear for nothing visible.
  white = std::make_unique<Texture>(1, 1);
  constexpr std::uint8_t whitePixel[] = {255, 255, 255, 255};
  white->Write(whitePixel);
  clear = std::make_unique<Texture>(1, 1);
  constexpr std::uint8_t clearPixel[] = {0, 0, 0, 0};
  clear->Write(clearPixel);

  glGenVertexArrays(1, &vertexArray);
  glGenBuffers(1, &vertexBuffer);
  glGenBuffers(1, &unitBuffer);
  glGenBuffers(1, &indexBuffer);
  // The vertex array remembers the index buffer and, for each attribute, the buffer that was bound
  // to GL_ARRAY_BUFFER when its pointer was set. So Paint gets all of this back by binding the
  // vertex array, and the order of the bind calls here matters.
  glBindVertexArray(vertexArray);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
  auto attribute = [](unsigned index, int size, GLenum type, bool normalized, std::size_t offset) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, size, type, normalized, sizeof(Vertex),
                          reinterpret_cast<const void*>(offset));
  };
  attribute(0, 2, GL_FLOAT, false, offsetof(Vertex, position));
  attribute(1, 2, GL_FLOAT, false, offsetof(Vertex, uv));
  attribute(2, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color));
  glBindBuffer(GL_ARRAY_BUFFER, unitBuffer);
  glEnableVertexAttribArray(3);
  // The "I" variant hands over the byte as an integer, since it is the index of a texture. The
  // colour above is normalized instead, from 0 to 255 down to 0 to 1.
  glVertexAttribIPointer(3, 1, GL_UNSIGNED_BYTE, 1, nullptr);
}

GpuRenderer::~GpuRenderer() {
  for (const auto& [key, shader] : shaders) glDeleteProgram(shader.program);
  glDeleteBuffers(1, &vertexBuffer);
  glDeleteBuffers(1, &unitBuffer);
  glDeleteBuffers(1, &indexBuffer);
  glDeleteVertexArrays(1, &vertexArray);
  if (frameBuffer) glDeleteFramebuffers(1, &frameBuffer);
}

void GpuRenderer::Begin(Vector2 size, const Color& background) {
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  // "zoom" applies here but not in BeginInto, so it doesn't move or scale what is painted into
  // textures.
  Clear(size, background, zoom);
}

void GpuRenderer::BeginInto(Texture& target, Vector2 screenSize, const Color& background) {
  const Vector2 size(static_cast<float>(target.Width()), static_cast<float>(target.Height()));
  if (!frameBuffer) glGenFramebuffers(1, &frameBuffer);
  glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target.Handle(), 0);
  // Turn the image upside down: rows of textures go from the top down, those of the screen go up.
  const Vector2 scale(size.x / screenSize.x, -size.y / screenSize.y);
  // For a texture 256 pixels high and a screen 720 high, y = 0 goes to 256 and y = 720 goes to 0.
  Clear(size, background, Transform2D::From({0, size.y}, 0, scale));
}

void GpuRenderer::Clear(Vector2 size, const Color& background, const Transform2D& ownToPixels) {
  screen = size;
  toPixels = ownToPixels;
  drawCalls = 0;
  glViewport(0, 0, static_cast<int>(size.x), static_cast<int>(size.y));
  // glClear respects the scissor rectangle, so a test that is still on would leave part of the old
  // image.
  glDisable(GL_SCISSOR_TEST);
  glEnable(GL_BLEND);
  glClearColor(background.r, background.g, background.b, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}

const GpuRenderer::Shader& GpuRenderer::Find(const std::string& name, int textures) {
  auto known = shaders.find({name, textures});
  if (known != shaders.end()) return known->second;
  // Starting the driver's shader compiler takes longer than compiling a shader, and the compiler
  // takes more memory than all shaders. So the first call compiles all shaders that are always
  // needed, and then releases the compiler.
  if (shaders.empty()) {
    for (int usual : {1, 2, 4, 8, texturesPerCall}) Compile("Plain", usual);
    // These are also needed for several textures: when several characters are hit in the same
    // moment, their sprites can share a draw call.
    for (int usual : {1, 2, 4}) Compile("Flash", usual), Compile("Silhouette", usual);
    Compile("Dissolve", 1);
  }
  const Shader& shader = Compile(name, textures);
  glReleaseShaderCompiler();
  return shader;
}

const GpuRenderer::Shader& GpuRenderer::Compile(const std::string& name, int textures) {
  auto [known, isNew] = shaders.try_emplace({name, textures});
  Shader& shader = known->second;
  if (!isNew) return shader;
  std::string source = FragmentShader(name, textures);
  // The replacement is stored under the unknown name, so the error is logged once for each name
  // and number of textures, not in each frame.
  if (source.empty()) {
    LogError("there is no shader \"" + name + "\"");
    source = FragmentShader("Plain", textures);
  }
  unsigned vertex = CompilePart(GL_VERTEX_SHADER, std::string(vertexShader));
  unsigned fragment = CompilePart(GL_FRAGMENT_SHADER, source);
  shader.program = glCreateProgram();
  glAttachShader(shader.program, vertex);
  glAttachShader(shader.program, fragment);
  glLinkProgram(shader.program);
  // Detach both parts from the program, or they would stay in memory with all that the compiler
  // made.
  for (unsigned part : {vertex, fragment}) {
    glDetachShader(shader.program, part);
    glDeleteShader(part);
  }

  // glUniform1i acts on the program in use, so this comes before the samplers are set. Sampler i
  // then keeps reading texture unit i, and Paint only has to bind the textures.
  glUseProgram(shader.program);
  shader.view = glGetUniformLocation(shader.program, "view");
  for (int i = 0; i < textures; ++i) {
    std::string picture = "pictures[" + std::to_string(i) + "]";
    glUniform1i(glGetUniformLocation(shader.program, picture.c_str()), i);
  }
  int count = 0;
  glGetProgramiv(shader.program, GL_ACTIVE_UNIFORMS, &count);
  for (int i = 0; i < count; ++i) {
    char property[100] = "";
    int size = 0;
    GLenum type = 0;
    glGetActiveUniform(shader.program, static_cast<unsigned>(i), sizeof(property), nullptr, &size,
                       &type, property);
    // The names of uniforms for materials begin with "_". All others are set by the engine itself.
    if (property[0] != '_') continue;
    shader.properties.push_back({property, glGetUniformLocation(shader.program, property), type});
  }
  return shader;
}

// An empty reference means plain white. One that is set but has no texture to show, or whose
// handle is 0, gives the clear pixel, so that nothing appears instead of a white area.
unsigned GpuRenderer::HandleOf(const Ref<Texture>& texture) const {
  if (texture.IsNone()) return white->Handle();
  unsigned handle = texture ? texture->Show() : 0;
  return handle ? handle : clear->Handle();
}

const GpuRenderer::Shader& GpuRenderer::Use(const Material* material, int textures) {
  const Shader& shader = Find(material ? material->shader : "Plain", textures);
  glUseProgram(shader.program);
  bool isLight = material && material->blending == Blending::Light;
  // Colours are premultiplied, so the source factor is 1 in both cases. Light gives source +
  // target * (1 - source): 0.5 over 0.5 becomes 0.75, and the result is never darker than the
  // target.
  glBlendFunc(GL_ONE, isLight ? GL_ONE_MINUS_SRC_COLOR : GL_ONE_MINUS_SRC_ALPHA);
  if (!material) return shader;
  // Set all uniforms, also those for which this material has no value: the program keeps the values
  // of the material that was used before.
  auto find = [](const auto& values, const std::string& name, const auto& otherwise) {
    auto found = values.find(name);
    return found == values.end() ? otherwise : found->second;
  };
  // The units below this number belong to the pictures of the draw call, which Paint binds after
  // Use.
  int unit = texturesPerCall;
  for (const Shader::Property& property : shader.properties) {
    if (property.type == GL_FLOAT) {
      glUniform1f(property.place, find(material->floats, property.name, 1.0f));
    } else if (property.type == GL_FLOAT_VEC4) {
      Color color = find(material->colors, property.name, Color());
      glUniform4f(property.place, color.r, color.g, color.b, color.a);
    } else {
      Ref<Texture> texture = find(material->textures, property.name, Ref<Texture>(clear.get()));
      glActiveTexture(GL_TEXTURE0 + static_cast<unsigned>(unit));
      glBindTexture(GL_TEXTURE_2D, HandleOf(texture));
      glUniform1i(property.place, unit++);
    }
  }
  return shader;
}

// Groups consecutive batches into draw calls. The batches of a call differ only in their textures,
// of which there are at most "maxTextures".
void GpuRenderer::Join(const DrawList& list, std::size_t maxTextures) {
  calls.clear();
  units.resize(list.Vertices().size());
  auto batches = list.Batches();
  for (std::size_t i = 0; i < batches.size(); ++i) {
    const DrawList::Batch& batch = batches[i];
    unsigned texture = HandleOf(batch.texture);
    bool joins = false;
    if (!calls.empty()) {
      const DrawList::Batch& last = batches[calls.back().batch];
      const auto& textures = calls.back().textures;
      // With room for two textures, batches with the textures A, B, A become one call with A and
      // B, and their vertices get the units 0, 1, 0. A call that is full still takes batches whose
      // texture it already has.
      joins = last.material == batch.material && last.clipped == batch.clipped &&
              last.clip == batch.clip &&
              (textures.size() < maxTextures || std::ranges::count(textures, texture) > 0);
    }
    if (!joins) calls.push_back({i, batch.firstIndex, 0, {}});
    Call& call = calls.back();
    // The indices of consecutive batches follow each other without gaps, so a call stays one
    // range.
    call.indexCount += batch.indexCount;
    auto known = std::ranges::find(call.textures, texture);
    auto unit = static_cast<std::uint8_t>(known - call.textures.begin());
    if (known == call.textures.end()) call.textures.push_back(texture);
    for (std::uint32_t index : list.Indices().subspan(batch.firstIndex, batch.indexCount)) {
      units[index] = unit;
    }
  }
}

void GpuRenderer::Paint(const DrawList& list, const Transform2D& place) {
  const Transform2D toScreen = toPixels * place;
  if (list.Indices().empty()) return;
  for (const DrawList::Batch& batch : list.Batches()) {
    if (batch.texture) batch.texture->Fetch();
  }
  // The first grouping shows how many calls are needed with one texture each. Above the limit it
  // is replaced: 17 batches that alternate between two textures, with the same material and clip,
  // shrink to one call.
  Join(list, 1);
  if (calls.size() > callsWithOneTexture) Join(list, texturesPerCall);
  glBindVertexArray(vertexArray);
  auto upload = [](GLenum target, auto values) {
    glBufferData(target, static_cast<GLsizeiptr>(values.size_bytes()), values.data(),
                 GL_STREAM_DRAW);
  };
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
  upload(GL_ARRAY_BUFFER, list.Vertices());
  glBindBuffer(GL_ARRAY_BUFFER, unitBuffer);
  upload(GL_ARRAY_BUFFER, std::span(units));
  upload(GL_ELEMENT_ARRAY_BUFFER, list.Indices());

  // OpenGL expects coordinates from -1 to 1 instead of pixels.
  Transform2D view = Transform2D::From({-1, -1}, 0, {2 / screen.x, 2 / screen.y}) * toScreen;
  const float matrix[] = {view.x.x, view.x.y, view.y.x, view.y.y, view.origin.x, view.origin.y};
  for (const Call& call : calls) {
    const DrawList::Batch& batch = list.Batches()[call.batch];
    if (batch.clipped) {
      Rect clip = toScreen.Bounds(batch.clip);
      // Both edges are rounded before the size is taken, so clips that share an edge meet without
      // a gap: 10.4 to 20.6 gives x = 10 and the width 21 - 10 = 11. OpenGL rejects negative
      // sizes, hence the lower limit of 0.
      auto x = static_cast<int>(std::lround(clip.min.x));
      auto y = static_cast<int>(std::lround(clip.min.y));
      glEnable(GL_SCISSOR_TEST);
      glScissor(x, y, std::max(static_cast<int>(std::lround(clip.max.x)) - x, 0),
                std::max(static_cast<int>(std::lround(clip.max.y)) - y, 0));
    } else {
      glDisable(GL_SCISSOR_TEST);
    }
    // Rounding up to a power of two keeps the number of shader variants small: 5 textures use the
    // shader for 8.
    auto textures = static_cast<int>(std::bit_ceil(call.textures.size()));
    const Shader& shader = Use(batch.material.Get(), std::min(textures, texturesPerCall));
    // Uniforms belong to a program, so the matrix is set again after each Use, which may have
    // switched to another one.
    glUniformMatrix3x2fv(shader.view, 1, false, matrix);
    for (std::size_t unit = 0; unit < call.textures.size(); ++unit) {
      glActiveTexture(GL_TEXTURE0 + static_cast<unsigned>(unit));
      glBindTexture(GL_TEXTURE_2D, call.textures[unit]);
    }
    // The offset is in bytes: index 6 starts at byte 24.
    glDrawElements(GL_TRIANGLES, static_cast<int>(call.indexCount), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(call.firstIndex * sizeof(std::uint32_t)));
    ++drawCalls;
  }
  glActiveTexture(GL_TEXTURE0);
  glDisable(GL_SCISSOR_TEST);
}

Pixels GpuRenderer::Read() const {
  Pixels pixels{static_cast<int>(screen.x), static_cast<int>(screen.y), {}};
  auto row = static_cast<std::size_t>(pixels.width) * 4;
  std::vector<std::uint8_t> upward(row * static_cast<std::size_t>(pixels.height));
  glReadPixels(0, 0, pixels.width, pixels.height, GL_RGBA, GL_UNSIGNED_BYTE, upward.data());
  for (std::size_t i = 3; i < upward.size(); i += 4) upward[i] = 255;
  pixels.rgba.reserve(upward.size());
  // OpenGL delivers the lowest row first, but Pixels starts with the top one, so the rows are
  // copied in reverse. The test lets y run from height - 1 down to 0, and fails at once for an
  // empty image.
  for (auto y = static_cast<std::ptrdiff_t>(pixels.height); y-- > 0;) {
    auto begin = upward.begin() + y * static_cast<std::ptrdiff_t>(row);
    pixels.rgba.insert(pixels.rgba.end(), begin, begin + static_cast<std::ptrdiff_t>(row));
  }
  return pixels;
}

}  // namespace engine
