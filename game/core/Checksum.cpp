/*
 * Appends a CRC-32 to the text of a JSON object as its last field, and splits it off again. The
 * sum covers everything before the field, including the comma that joins it, so writing and
 * checking must cut the text at the same place. The field has a fixed length of 18 characters, so
 * it is found by counting from the end.
 */
#include "game/core/Checksum.h"

#include <zlib.h>

#include <cstdio>

namespace game {
namespace {

constexpr std::string_view field = "\"$sum\":\"";
constexpr std::string_view end = "\"}";
constexpr std::size_t digits = 8;
constexpr std::size_t length = field.size() + digits + end.size();

std::string Sum(std::string_view text) {
  char sum[digits + 1];
  std::snprintf(sum, sizeof(sum), "%08lx",
                crc32_z(0, reinterpret_cast<const Bytef*>(text.data()), text.size()));
  return sum;
}

std::string_view StoredSumOf(std::string_view text) {
  if (text.size() <= length) return {};
  std::string_view checksum = text.substr(text.size() - length);
  std::string_view sum = checksum.substr(field.size(), digits);
  if (checksum.starts_with(field)) return sum;
  // If only the name of the checksum field is damaged, the digits after it are still the right
  // checksum of the text. Accept them.
  return sum == Sum(text.substr(0, text.size() - length)) ? sum : std::string_view();
}

}  // namespace

std::string WithChecksum(std::string text) {
  if (!text.starts_with('{') || !text.ends_with('}')) return text;
  text.pop_back();
  // An empty object gets no comma: "{}" is summed as "{", but {"a":1} as {"a":1, with the comma.
  if (text.size() > 1) text += ',';
  std::string sum = Sum(text);
  text.append(field).append(sum).append(end);
  return text;
}

std::string ChecksumOf(std::string_view text) {
  std::string_view checksum = StoredSumOf(text);
  return checksum.empty() ? Sum(text) : std::string(checksum);
}

Checksum TakeChecksum(std::string& text) {
  std::string_view checksum = StoredSumOf(text);
  if (checksum.empty()) return Checksum::None;
  // Compare before resizing, because the checksum is a view into this text.
  bool isWhole = text.ends_with(end) && checksum == Sum({text.data(), text.size() - length});
  text.resize(text.size() - length);
  if (text.ends_with(',')) text.pop_back();
  text += '}';
  return isWhole ? Checksum::Whole : Checksum::Broken;
}

}  // namespace game
