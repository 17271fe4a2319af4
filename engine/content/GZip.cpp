/*
 * Packs and unpacks whole strings in memory with zlib, using the gzip header and trailer.
 */
#include "engine/content/GZip.h"

#include <zlib.h>

namespace engine {
namespace {

// zlib's number for its largest window (15) in the gzip format (+ 16).
constexpr int gzipWindow = 15 + 16;

// zlib asks for a pointer to data that can be changed, but it never changes the input.
unsigned char* InputOf(std::string_view data) {
  return reinterpret_cast<unsigned char*>(const_cast<char*>(data.data()));
}
unsigned char* OutputOf(std::string& data) { return reinterpret_cast<unsigned char*>(data.data()); }

}  // namespace

// Looks only at the two bytes that open every gzip file, so the rest can still turn out to be
// damaged.
bool IsGZip(std::string_view data) { return data.starts_with("\x1f\x8b"); }

std::string GZip(std::string_view data) {
  z_stream stream{};
  deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzipWindow, 8, Z_DEFAULT_STRATEGY);
  // deflateBound gives the largest possible size, so a single call with Z_FINISH can write
  // everything. The string is cut to the real size afterwards.
  std::string packed(deflateBound(&stream, data.size()), '\0');
  stream.next_in = InputOf(data);
  stream.avail_in = static_cast<unsigned>(data.size());
  stream.next_out = OutputOf(packed);
  stream.avail_out = static_cast<unsigned>(packed.size());
  deflate(&stream, Z_FINISH);
  packed.resize(stream.total_out);
  deflateEnd(&stream);
  return packed;
}

std::optional<std::string> GUnzip(std::string_view data, std::size_t limit) {
  z_stream stream{};
  if (inflateInit2(&stream, gzipWindow) != Z_OK) return std::nullopt;
  stream.next_in = InputOf(data);
  stream.avail_in = static_cast<unsigned>(data.size());
  std::string text;
  std::string part(65536, '\0');
  int result = Z_OK;
  // The limit is checked after each part, so the text exceeds it by at most 65536 bytes before the
  // loop stops.
  while (result == Z_OK && text.size() <= limit) {
    stream.next_out = OutputOf(part);
    stream.avail_out = static_cast<unsigned>(part.size());
    result = inflate(&stream, Z_NO_FLUSH);
    text.append(part, 0, part.size() - stream.avail_out);
  }
  inflateEnd(&stream);
  // Data that is cut short doesn't reach Z_STREAM_END and gives no partial text.
  if (result != Z_STREAM_END || text.size() > limit) return std::nullopt;
  return text;
}

}  // namespace engine
