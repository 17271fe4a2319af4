#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// The values of an enumeration with their names, in the order of their declaration.
template <class E>
using EnumNames = std::vector<std::pair<E, std::string>>;

template <class E>
concept NamedEnum = requires {
  EnumNamesOf(E{});
};

template <NamedEnum E>
const EnumNames<E>& NamesOf() {
  return EnumNamesOf(E{});
}

// Empty for a number that has no name.
template <NamedEnum E>
std::string_view NameOf(E value) {
  for (const auto& [known, name] : NamesOf<E>()) {
    if (known == value) return name;
  }
  return {};
}

bool SameLetters(std::string_view a, std::string_view b);  // but for upper and lower case, ASCII

template <NamedEnum E>
std::optional<E> ByName(std::string_view text, bool ignoreCase = false) {
  for (const auto& [value, name] : NamesOf<E>()) {
    if (name == text || (ignoreCase && SameLetters(name, text))) return value;
  }
  return std::nullopt;
}

// Reads "One, Two = 5, Three" as the compiler does.
std::vector<std::pair<std::int64_t, std::string>> ParseEnum(std::string_view list);

template <class E>
EnumNames<E> MakeEnumNames(std::string_view list) {
  EnumNames<E> names;
  for (auto& [value, name] : ParseEnum(list)) names.emplace_back(static_cast<E>(value), name);
  return names;
}

}  // namespace engine

// An enumeration that knows the names of its values:
//   ENGINE_ENUM(Side, int, None = -1, Player, Enemy)
#define ENGINE_ENUM(Type, Underlying, ...)                                   \
  enum class Type : Underlying { __VA_ARGS__ };                              \
  [[maybe_unused]] inline const engine::EnumNames<Type>& EnumNamesOf(Type) { \
    static const auto names = engine::MakeEnumNames<Type>(#__VA_ARGS__);     \
    return names;                                                            \
  }                                                                          \
  static_assert(true)
