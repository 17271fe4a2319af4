/*
 * Paints draw lists with OpenGL, batch by batch, through one vertex array and two buffers that are
 * filled anew for each list. Begin has to come before Paint and Read, since both work with the
 * screen size that it stores. For each batch, Paint sets the clip, lets Use choose program,
 * blending and material values, then binds the texture and draws. Programs are compiled by Find at
 * their first use and kept by name until the destructor. A graphics context has to be current
 * throughout.
 */
#include "engine/picture/Painter.h"

#include <epoxy/gl.h>

#include <stdexcept>

#include "engine/device/Log.h"
#include "engine/picture/DrawList.h"
#include "engine/picture/Material.h"
#include "engine/picture/Shaders.h"
#include "engine/picture/Texture.h"

namespace engine {
namespace {

unsigned Compile(GLenum kind, const std::string& source) {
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

// Unit 0 holds the batch's own texture, so what a material brings goes to unit 1.
constexpr int secondTexture = 1;

}  // namespace

Painter::Painter(World&) {
  // Stands in where a batch has no texture: sampling it gives 1 in every channel, which leaves the
  // corner's colour as it is, so no separate shader is needed.
  white = std::make_unique<Texture>(1, 1);
  constexpr std::uint8_t pixel[] = {255, 255, 255, 255};
  white->Write(pixel);
  glGenVertexArrays(1, &vertexArray);
  glGenBuffers(1, &vertexBuffer);
  glGenBuffers(1, &indexBuffer);
  // Bound first, because the vertex array records the index buffer and the attributes that are set
  // after it.
  glBindVertexArray(vertexArray);
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
  auto attribute = [](unsigned index, int size, GLenum type, bool normalized, std::size_t offset) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, size, type, normalized, sizeof(Vertex),
                          reinterpret_cast<const void*>(offset));
  };
  // The numbers 0, 1 and 2 must match the layout locations in the vertex shader. Colour bytes are
  // normalized, so 255 arrives there as 1.0.
  attribute(0, 2, GL_FLOAT, false, offsetof(Vertex, position));
  attribute(1, 2, GL_FLOAT, false, offsetof(Vertex, uv));
  attribute(2, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color));
}

Painter::~Painter() {
  for (const auto& [name, shader] : shaders) glDeleteProgram(shader.program);
  glDeleteBuffers(1, &vertexBuffer);
  glDeleteBuffers(1, &indexBuffer);
  glDeleteVertexArrays(1, &vertexArray);
}

void Painter::Begin(Vector2 size, const Color& background) {
  screen = size;
  drawCalls = 0;
  glViewport(0, 0, static_cast<int>(size.x), static_cast<int>(size.y));
  // glClear obeys the scissor box, so a clip left on would keep part of the old picture.
  glDisable(GL_SCISSOR_TEST);
  glEnable(GL_BLEND);
  glClearColor(background.r, background.g, background.b, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}

const Painter::Shader& Painter::Find(const std::string& name) {
  auto [known, isNew] = shaders.try_emplace(name);
  Shader& shader = known->second;
  if (!isNew) return shader;
  unsigned vertex = Compile(GL_VERTEX_SHADER, std::string(vertexShader));
  unsigned fragment =
      Compile(GL_FRAGMENT_SHADER, std::string(fragmentHead) + std::string(FragmentShader(name)));
  shader.program = glCreateProgram();
  glAttachShader(shader.program, vertex);
  glAttachShader(shader.program, fragment);
  glLinkProgram(shader.program);
  // An attached shader is only marked here; it goes when its program is deleted.
  glDeleteShader(vertex);
  glDeleteShader(fragment);
  int count = 0;
  glGetProgramiv(shader.program, GL_ACTIVE_UNIFORMS, &count);
  for (int i = 0; i < count; ++i) {
    char uniform[100] = "";
    int size = 0;
    GLenum type = 0;
    glGetActiveUniform(shader.program, static_cast<unsigned>(i), sizeof(uniform), nullptr, &size,
                       &type, uniform);
    shader.uniforms[uniform] = glGetUniformLocation(shader.program, uniform);
  }
  shader.view = Uniform(shader, "view");
  return shader;
}

// OpenGL ignores a value set at -1, so a material may carry names that its shader doesn't use.
int Painter::Uniform(const Shader& shader, std::string_view name) const {
  auto found = shader.uniforms.find(name);
  return found == shader.uniforms.end() ? -1 : found->second;
}

const Painter::Shader& Painter::Use(const Material* material) {
  const Shader& shader = Find(material ? material->shader : "Plain");
  glUseProgram(shader.program);
  bool isLight = material && material->blending == Blending::Light;
  // Colours are premultiplied, hence GL_ONE for the source. With Light, 0.5 on 0.6 gives 0.5 + 0.6
  // * 0.5 = 0.8: it brightens, but never passes 1.
  glBlendFunc(GL_ONE, isLight ? GL_ONE_MINUS_SRC_COLOR : GL_ONE_MINUS_SRC_ALPHA);
  if (!material) return shader;
  for (const auto& [name, value] : material->floats) glUniform1f(Uniform(shader, name), value);
  for (const auto& [name, c] : material->colors) {
    glUniform4f(Uniform(shader, name), c.r, c.g, c.b, c.a);
  }
  for (const auto& [name, texture] : material->textures) {
    glActiveTexture(GL_TEXTURE0 + secondTexture);
    glBindTexture(GL_TEXTURE_2D, texture ? texture->Handle() : white->Handle());
    // Paint binds the batch's texture to whichever unit is active, so unit 0 has to be active
    // again.
    glActiveTexture(GL_TEXTURE0);
    glUniform1i(Uniform(shader, name), secondTexture);
  }
  return shader;
}

void Painter::Paint(const DrawList& list, const Placement& toScreen) {
  if (list.Indices().empty()) return;
  glBindVertexArray(vertexArray);
  // Unlike the index buffer, this binding isn't part of the vertex array, and the upload below
  // goes to whatever is bound.
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
  auto upload = [](GLenum target, auto values) {
    glBufferData(target, static_cast<GLsizeiptr>(values.size_bytes()), values.data(),
                 GL_STREAM_DRAW);
  };
  upload(GL_ARRAY_BUFFER, list.Vertices());
  upload(GL_ELEMENT_ARRAY_BUFFER, list.Indices());

  // Pixels from the lower left become -1 to 1.
  Placement view = Placement::From({-1, -1}, 0, {2 / screen.x, 2 / screen.y}) * toScreen;
  // Column by column, as mat3x2 expects: both axes, then the origin. On a screen 1280 wide, pixel
  // 640 becomes 640 * 2 / 1280 - 1 = 0, the middle.
  const float matrix[] = {view.x.x, view.x.y, view.y.x, view.y.y, view.origin.x, view.origin.y};
  for (const DrawList::Batch& batch : list.Batches()) {
    if (batch.clipped) {
      Rect clip = toScreen.Bounds(batch.clip);
      auto x = static_cast<int>(std::lround(clip.min.x));
      auto y = static_cast<int>(std::lround(clip.min.y));
      glEnable(GL_SCISSOR_TEST);
      // The size comes from the rounded edges, so clips that share an edge neither overlap nor
      // leave a gap: 10.4 to 20.6 starts at 10 and is 11 wide. An empty clip could give a negative
      // size, which OpenGL refuses, hence the 0.
      glScissor(x, y, std::max(static_cast<int>(std::lround(clip.max.x)) - x, 0),
                std::max(static_cast<int>(std::lround(clip.max.y)) - y, 0));
    } else {
      glDisable(GL_SCISSOR_TEST);
    }
    const Shader& shader = Use(batch.material.Get());
    // Uniforms belong to the program in use, and Use may just have changed it.
    glUniformMatrix3x2fv(shader.view, 1, false, matrix);
    glBindTexture(GL_TEXTURE_2D, batch.texture ? batch.texture->Handle() : white->Handle());
    // The offset is in bytes: a first index of 6 means 24.
    glDrawElements(GL_TRIANGLES, static_cast<int>(batch.indexCount), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(batch.firstIndex * sizeof(std::uint32_t)));
    ++drawCalls;
  }
  glDisable(GL_SCISSOR_TEST);
}

Pixels Painter::Read() const {
  Pixels pixels{static_cast<int>(screen.x), static_cast<int>(screen.y), {}};
  auto row = static_cast<std::size_t>(pixels.width) * 4;
  std::vector<std::uint8_t> upward(row * static_cast<std::size_t>(pixels.height));
  glReadPixels(0, 0, pixels.width, pixels.height, GL_RGBA, GL_UNSIGNED_BYTE, upward.data());
  // Blending leaves its own opacity in the frame, so the picture is made fully opaque.
  for (std::size_t i = 3; i < upward.size(); i += 4) upward[i] = 255;
  pixels.rgba.reserve(upward.size());
  // OpenGL gives the lowest row first, while Pixels starts at the top. With a height of 3, y runs
  // 2, 1, 0.
  for (auto y = static_cast<std::ptrdiff_t>(pixels.height); y-- > 0;) {
    auto begin = upward.begin() + y * static_cast<std::ptrdiff_t>(row);
    pixels.rgba.insert(pixels.rgba.end(), begin, begin + static_cast<std::ptrdiff_t>(row));
  }
  return pixels;
}

}  // namespace engine
