#include "tools/bake/Png.h"

#include <png.h>

#include <stdexcept>

#include "tools/bake/Files.h"

namespace bake {

RawImage ReadPng(const std::filesystem::path& path) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  RawImage image;
  if (png_image_begin_read_from_file(&png, path.c_str())) {
    png.format = PNG_FORMAT_RGBA;
    image.width = static_cast<int>(png.width);
    image.height = static_cast<int>(png.height);
    image.rgba.resize(PNG_IMAGE_SIZE(png));
    png_image_finish_read(&png, nullptr, image.rgba.data(), 0, nullptr);
  }
  if (PNG_IMAGE_FAILED(png))
    throw std::runtime_error("can't read " + path.string() + ": " + png.message);
  return image;
}

void WritePng(const std::filesystem::path& path, const RawImage& image) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  png.width = static_cast<png_uint_32>(image.width);
  png.height = static_cast<png_uint_32>(image.height);
  png.format = PNG_FORMAT_RGBA;
  // Three times as quick for a tenth more bytes.
  png.flags = PNG_IMAGE_FLAG_FAST;
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
  std::string bytes(size, '\0');
  if (!png_image_write_to_memory(&png, bytes.data(), &size, 0, image.rgba.data(), 0, nullptr))
    throw std::runtime_error("can't write " + path.string() + ": " + png.message);
  WriteFile(path, std::string_view(bytes).substr(0, size));
}

}  // namespace bake
