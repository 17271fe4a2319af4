#include "engine/picture/Texture.h"

namespace engine {

Texture::Texture(int w, int h, Filter) : width(w), height(h) {}
Texture::~Texture() = default;
void Texture::Write(int, int, int, int, std::span<const std::uint8_t>) {}

}  // namespace engine
