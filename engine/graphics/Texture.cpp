/*
 * Creates the OpenGL texture at the first Write, updates it with later ones, reads it back through
 * a framebuffer and frees it. The handle tells the state: 0 means no pixels, and memoryOfAll
 * changes exactly when the handle is set or cleared. Without a current context, no OpenGL function
 * is called.
 */
#include "engine/graphics/Texture.h"

#include <SDL.h>
#include <epoxy/gl.h>

namespace engine {

Texture::Texture(int columns, int rows, Filter ownFilter, IPixelSource* ownSource)
    : width(columns), height(rows), filter(ownFilter), source(ownSource) {}

Texture::~Texture() { Forget(); }

void Texture::Forget() {
  if (!handle) return;
  // Even without a context, the handle and the memory count are reset.
  if (SDL_GL_GetCurrentContext()) glDeleteTextures(1, &handle);
  handle = 0;
  memoryOfAll -= Memory();
}

void Texture::Write(int x, int y, int columns, int rows, std::span<const std::uint8_t> rgba) {
  if (!SDL_GL_GetCurrentContext()) return;
  bool isNew = !handle;
  if (isNew) {
    glGenTextures(1, &handle);
    memoryOfAll += Memory();
  }
  glBindTexture(GL_TEXTURE_2D, handle);
  if (isNew) {
    bool isWhole = columns == width && rows == height;
    std::vector<std::uint8_t> nothing;
    // If the first write covers only a part, the whole texture still needs storage. It begins as
    // transparent zeros, and the part is copied in at the end.
    if (!isWhole) nothing.resize(Memory());
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 isWhole ? rgba.data() : nothing.data());
    // The filter must be set: OpenGL's default for minifying needs mipmaps, which aren't made
    // here, and the texture would be incomplete.
    int how = filter == Filter::Smooth ? GL_LINEAR : GL_NEAREST;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, how);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, how);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    if (isWhole) return;
  }
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, columns, rows, GL_RGBA, GL_UNSIGNED_BYTE, rgba.data());
}

std::vector<std::uint8_t> Texture::Read(int x, int y, int columns, int rows) const {
  if (!handle || !SDL_GL_GetCurrentContext()) return {};
  unsigned buffer = 0;
  glGenFramebuffers(1, &buffer);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, buffer);
  glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle, 0);
  std::vector<std::uint8_t> rgba(static_cast<std::size_t>(columns) *
                                 static_cast<std::size_t>(rows) * 4);
  // Row 0 is the first row that was written, so y counts from the top as in Write, and nothing has
  // to be flipped.
  glReadPixels(x, y, columns, rows, GL_RGBA, GL_UNSIGNED_BYTE, rgba.data());
  glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
  glDeleteFramebuffers(1, &buffer);
  return rgba;
}

float Texture::OpacityAt(int x, int y) const {
  const std::vector<std::uint8_t> pixel = Read(x, y, 1, 1);
  return pixel.empty() ? 1 : static_cast<float>(pixel[3]) / 255;
}

}  // namespace engine
