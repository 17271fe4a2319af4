#include "tools/bake/Png.h"

#include <png.h>

#include <stdexcept>

#include "tools/bake/Files.h"

namespace bake {
namespace {

// Removes the gamma value that some old PNG files contain. The PNG library would adjust the colors
// by this value, but the pictures were painted to be shown without any adjustment.
std::string WithoutGamma(const std::string& png) {
  constexpr std::size_t signature = 8, aroundData = 12;
  std::string result = png.substr(0, signature);
  for (std::size_t at = signature; at + aroundData <= png.size();) {
    std::size_t length = aroundData;
    for (std::size_t i = 0; i < 4; ++i)
      length += std::size_t(static_cast<unsigned char>(png[at + i])) << (24 - 8 * i);
    if (png.compare(at + 4, 4, "gAMA") != 0) result += png.substr(at, length);
    at += length;
  }
  return result;
}

}  // namespace

RawImage ReadPng(const std::filesystem::path& path) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  RawImage image;
  std::string bytes = WithoutGamma(ReadFile(path));
  if (png_image_begin_read_from_memory(&png, bytes.data(), bytes.size())) {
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
  // Use the fast compression: it takes a third of the time, and the files are only a tenth larger.
  png.flags = PNG_IMAGE_FLAG_FAST;
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
  std::string bytes(size, '\0');
  if (!png_image_write_to_memory(&png, bytes.data(), &size, 0, image.rgba.data(), 0, nullptr))
    throw std::runtime_error("can't write " + path.string() + ": " + png.message);
  WriteFile(path, std::string_view(bytes).substr(0, size));
}

}  // namespace bake
