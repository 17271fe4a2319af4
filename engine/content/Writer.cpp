#include "engine/content/Writer.h"

#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

template <class T>
std::string Shortest(T value) {
  if (!std::isfinite(value)) return "0";
  char digits[32];
  auto end = std::to_chars(digits, digits + sizeof(digits), value).ptr;
  return {digits, end};
}

}  // namespace

void Writer::Int(std::int64_t value) { Raw(std::to_string(value)); }
void Writer::Float(float value) { Raw(Shortest(value)); }
void Writer::Double(double value) { Raw(Shortest(value)); }

void Writer::Text(std::string_view value) {
  using Json = nlohmann::json;
  Raw(Json(value).dump(-1, ' ', false, Json::error_handler_t::replace));
}

void Writer::Member(std::string_view name) {
  Next();
  Text(name);
  Raw(indented ? ": " : ":");
}

void Writer::Open(char bracket) {
  text += bracket;
  ++depth;
  first = true;
}

void Writer::Close(char bracket) {
  --depth;
  if (!first) NewLine();
  text += bracket;
  first = false;
}

void Writer::Next() {
  if (!first) text += ',';
  first = false;
  NewLine();
}

void Writer::NewLine() {
  if (!indented) return;
  text += '\n';
  text.append(static_cast<std::size_t>(depth) * 2, ' ');
}

}  // namespace engine
