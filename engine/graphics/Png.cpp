/*
 * Reads and writes PNG files with libpng's simplified interface, as RGBA with rows from the top
 * down. Failures are thrown as exceptions with the path and libpng's message. ReadPngSize stops
 * after the file's header, so its result has a size but no pixels.
 */
#include "engine/graphics/Png.h"

#include <png.h>

#include <stdexcept>

namespace engine {

Pixels ReadPng(const std::filesystem::path& path) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  Pixels pixels;
  if (png_image_begin_read_from_file(&image, path.c_str())) {
    // This has to follow the call above, which fills in the file's own format. libpng then
    // converts to four bytes per pixel, and PNG_IMAGE_SIZE depends on it.
    image.format = PNG_FORMAT_RGBA;
    pixels.width = static_cast<int>(image.width);
    pixels.height = static_cast<int>(image.height);
    pixels.rgba.resize(PNG_IMAGE_SIZE(image));
    if (png_image_finish_read(&image, nullptr, pixels.rgba.data(), 0, nullptr)) return pixels;
  }
  throw std::runtime_error(path.string() + ": " + image.message);
}

Pixels ReadPngSize(const std::filesystem::path& path) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_file(&image, path.c_str())) {
    throw std::runtime_error(path.string() + ": " + image.message);
  }
  Pixels size{static_cast<int>(image.width), static_cast<int>(image.height), {}};
  // Reading stops before png_image_finish_read, which would otherwise release libpng's memory.
  png_image_free(&image);
  return size;
}

void WritePng(const std::filesystem::path& path, const Pixels& pixels) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.format = PNG_FORMAT_RGBA;
  image.flags = PNG_IMAGE_FLAG_FAST;  // files are a third larger, but written much faster
  image.width = static_cast<unsigned>(pixels.width);
  image.height = static_cast<unsigned>(pixels.height);
  if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path());
  if (!png_image_write_to_file(&image, path.c_str(), 0, pixels.rgba.data(), 0, nullptr)) {
    throw std::runtime_error(path.string() + ": " + image.message);
  }
}

}  // namespace engine
