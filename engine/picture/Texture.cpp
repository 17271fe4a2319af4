/*
 * Keeps a picture on the graphics card under a handle that the first write creates and Forget
 * drops, so a later write begins with new storage.
 */
#include "engine/picture/Texture.h"

#include <SDL.h>
#include <epoxy/gl.h>

namespace engine {

Texture::Texture(int columns, int rows, Filter ownFilter)
    : width(columns), height(rows), filter(ownFilter) {}

Texture::~Texture() { Forget(); }

void Texture::Forget() {
  if (handle && SDL_GL_GetCurrentContext()) glDeleteTextures(1, &handle);
  // Zero even without a context, so that the next Write creates the texture anew.
  handle = 0;
}

void Texture::Write(int x, int y, int columns, int rows, std::span<const std::uint8_t> rgba) {
  if (!SDL_GL_GetCurrentContext()) return;
  bool isNew = !handle;
  if (isNew) glGenTextures(1, &handle);
  glBindTexture(GL_TEXTURE_2D, handle);
  if (isNew) {
    bool isWhole = columns == width && rows == height;
    std::vector<std::uint8_t> nothing;
    // A smaller first write needs the rest zeroed, thus transparent: OpenGL leaves storage made
    // without data undefined.
    if (!isWhole)
      nothing.resize(static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 isWhole ? rgba.data() : nothing.data());
    int how = filter == Filter::Smooth ? GL_LINEAR : GL_NEAREST;
    // OpenGL's default for shrinking wants mipmaps, and without them the texture would be
    // incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, how);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, how);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    if (isWhole) return;
  }
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, columns, rows, GL_RGBA, GL_UNSIGNED_BYTE, rgba.data());
}

}  // namespace engine
