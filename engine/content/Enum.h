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

// Parses the values of an enumeration, such as "One, Two = 5, Three", and numbers them as the
// compiler does.
std::vector<std::pair<std::int64_t, std::string>> ParseEnum(std::string_view list);

// An enumeration whose values have names. Most are declared with ENGINE_ENUM, which provides
// DeclarationOf. An enumeration can also define EnumNamesOf itself.
template <class E>
concept NamedEnum = requires {
  DeclarationOf(E{});
}
|| requires { EnumNamesOf(E{}); };

template <NamedEnum E>
const EnumNames<E>& NamesOf() {
  if constexpr (requires { EnumNamesOf(E{}); }) {
    return EnumNamesOf(E{});
  } else {
    static const auto names = [] {
      EnumNames<E> made;
      for (auto& [value, name] : ParseEnum(DeclarationOf(E{}))) {
        made.emplace_back(static_cast<E>(value), std::move(name));
      }
      return made;
    }();
    return names;
  }
}

// The name of a value. Empty when the enumeration has no such value.
template <NamedEnum E>
std::string_view NameOf(E value) {
  for (const auto& [known, name] : NamesOf<E>()) {
    if (known == value) return name;
  }
  return {};
}

// Compares two texts without regard to upper and lower case. Knows only ASCII letters.
bool SameLetters(std::string_view a, std::string_view b);

template <NamedEnum E>
std::optional<E> ByName(std::string_view text, bool ignoreCase = false) {
  for (const auto& [value, name] : NamesOf<E>()) {
    if (name == text || (ignoreCase && SameLetters(name, text))) return value;
  }
  return std::nullopt;
}

}  // namespace engine

// Declares an enumeration whose values can be converted from and to their names:
//   ENGINE_ENUM(Side, int, None = -1, Player, Enemy)
#define ENGINE_ENUM(Type, Underlying, ...)                                                 \
  enum class Type : Underlying { __VA_ARGS__ };                                            \
  [[maybe_unused]] constexpr std::string_view DeclarationOf(Type) { return #__VA_ARGS__; } \
  static_assert(true)
