#include "engine/content/Json.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

// An iterator over the text that records how far the parser has read, for error messages.
struct Position {
  using iterator_category = std::input_iterator_tag;
  using value_type = char;
  using difference_type = std::ptrdiff_t;
  using pointer = const char*;
  using reference = const char&;

  const char* at;
  const char** reached;

  const char& operator*() const { return *at; }
  Position& operator++() {
    *reached = ++at;
    return *this;
  }
  bool operator==(const Position& other) const { return at == other.at; }
};

// The line and column of the last character that was read.
std::string PlaceAtEnd(std::string_view read) {
  std::string_view before = read.substr(0, read.empty() ? 0 : read.size() - 1);
  std::string_view line = read.substr(before.rfind('\n') + 1);
  // False for the second and further bytes of a UTF-8 character.
  auto isLetter = [](char c) { return (c & 0xc0) != 0x80; };
  return "line " + std::to_string(1 + std::ranges::count(before, '\n')) + ", column " +
         std::to_string(std::ranges::count_if(line, isLetter));
}

// Builds the document from what the parser finds. The library has a builder of its own, but that
// one doesn't notice a key that occurs twice. It also accepts any depth, and recursive code could
// then overflow the stack.
class Builder : public nlohmann::json_sax<Json> {
 public:
  Builder(Json& result_, DoubledKeys doubled) : result(result_), doubledKeys(doubled) {}

  std::string error;

  bool null() override { return Put(nullptr); }
  bool boolean(bool value) override { return Put(value); }
  bool number_integer(number_integer_t value) override { return Put(value); }
  bool number_unsigned(number_unsigned_t value) override { return Put(value); }
  bool number_float(number_float_t value, const string_t&) override { return Put(value); }
  bool string(string_t& value) override { return Put(std::move(value)); }
  bool binary(binary_t&) override { return false; }
  bool start_object(std::size_t) override { return Open(Json::object()); }
  bool start_array(std::size_t) override { return Open(Json::array()); }
  bool end_object() override { return Close(); }
  bool end_array() override { return Close(); }

  bool key(string_t& name) override {
    Json& object = *open.back();
    if (doubledKeys == DoubledKeys::AreErrors && object.contains(name)) {
      error = "\"" + name + "\" is there twice";
      return false;
    }
    member = &Member(object, name);
    return true;
  }

  bool parse_error(std::size_t, const std::string&,
                   const nlohmann::detail::exception& problem) override {
    // Keep only the reason. The library's message is either "[json.exception.parse_error.101] parse
    // error at line 1, column 5: REASON" or "[json.exception.parse_error.101] REASON".
    std::string_view text = problem.what();
    text.remove_prefix(text.find("] ") + 2);
    if (text.starts_with("parse error at")) text.remove_prefix(text.find(": ") + 2);
    error = text;
    return false;
  }

 private:
  static constexpr std::size_t deepest = 64;

  template <class Value>
  bool Put(Value&& value) {
    Place(std::forward<Value>(value));
    return true;
  }
  Json& Place(Json value) {
    if (open.empty()) return result = std::move(value);
    if (open.back()->is_array()) {
      open.back()->push_back(std::move(value));
      return open.back()->back();
    }
    return *member = std::move(value);
  }
  bool Open(Json container) {
    if (open.size() == deepest) {
      error = "more than 64 levels deep";
      return false;
    }
    // The pointers in "open" stay valid: only the innermost container grows, so the others never
    // move their elements.
    open.push_back(&Place(std::move(container)));
    return true;
  }
  bool Close() {
    open.pop_back();
    return true;
  }

  Json& result;
  DoubledKeys doubledKeys;
  std::vector<Json*> open;
  Json* member = nullptr;
};

}  // namespace

Json& Member(Json& object, const std::string& name) {
  auto& members = object.get_ref<Json::object_t&>();
  auto known = members.find(name);
  if (known != members.end()) return known->second;
  if (members.size() == members.capacity()) {
    Json::object_t larger;
    larger.reserve(std::max<std::size_t>(1, 2 * members.size()));
    for (auto& [key, value] : members) larger.emplace_back(key, std::move(value));
    members.swap(larger);
  }
  members.emplace_back(name, nullptr);
  return members.back().second;
}

bool ParseJson(std::string_view text, Json& result, std::string& error, DoubledKeys doubledKeys) {
  result = nullptr;
  Builder builder(result, doubledKeys);
  const char* reached = text.data();
  Position begin{text.data(), &reached};
  Position end{text.data() + text.size(), &reached};
  if (Json::sax_parse(begin, end, &builder)) return true;
  error = PlaceAtEnd({text.data(), reached}) + ": " + builder.error;
  result = nullptr;
  return false;
}

}  // namespace engine
