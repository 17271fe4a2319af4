#include "engine/picture/Texture.h"

#include <SDL.h>
#include <epoxy/gl.h>

namespace engine {

Texture::Texture(int columns, int rows, Filter filter) : width(columns), height(rows) {
  if (!SDL_GL_GetCurrentContext()) return;
  glGenTextures(1, &handle);
  glBindTexture(GL_TEXTURE_2D, handle);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  int how = filter == Filter::Smooth ? GL_LINEAR : GL_NEAREST;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, how);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, how);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

Texture::~Texture() {
  if (handle && SDL_GL_GetCurrentContext()) glDeleteTextures(1, &handle);
}

void Texture::Write(int x, int y, int columns, int rows, std::span<const std::uint8_t> rgba) {
  if (!handle) return;
  glBindTexture(GL_TEXTURE_2D, handle);
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, columns, rows, GL_RGBA, GL_UNSIGNED_BYTE, rgba.data());
}

}  // namespace engine
