/*
 * Reads and writes whole files as bytes, in binary mode so that line ends stay as they are, and
 * turns stream failures into exceptions.
 */
#include "tools/bake/Files.h"

#include <fstream>
#include <sstream>
#include <stdexcept>

namespace bake {

std::string ReadFile(const std::filesystem::path& path) {
  std::ifstream in(path, std::ios::binary);
  std::ostringstream text;
  if (!in || !(text << in.rdbuf())) throw std::runtime_error("can't read " + path.string());
  return text.str();
}

void WriteFile(const std::filesystem::path& path, std::string_view bytes) {
  if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path());
  std::filesystem::path beside = path;
  beside += ".new";
  {
    std::ofstream out(beside, std::ios::binary);
    out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    // Closing writes out what is still buffered, so that the check below notices a failure before
    // the rename.
    out.close();
    if (!out) throw std::runtime_error("can't write " + beside.string());
  }
  std::filesystem::rename(beside, path);
}

}  // namespace bake
