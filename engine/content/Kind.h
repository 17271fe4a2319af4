// What content can give a class, in words: for those who write content, not for the game.
#pragma once

#include <string>
#include <typeindex>

#include "engine/content/Format.h"

namespace engine {

class ClassInfo;
struct RegisteredClass;

// "number", "text", "Sprite", "[x, y]"
std::string KindOfType(std::type_index type);
std::string KindOfRecord(const ClassInfo& info);

template <class T>
std::string KindOf() {
  if constexpr (NamedEnum<T>) {
    std::string names;
    for (const auto& [value, name] : NamesOf<T>()) names += (names.empty() ? "" : " | ") + name;
    return names;
  } else if constexpr (Described<T>) {
    return KindOfRecord(InfoOf<T>());
  } else if constexpr (requires(T value) { value.has_value(); }) {
    return KindOf<typename T::value_type>() + " | null";
  } else if constexpr (requires { typename T::mapped_type; }) {
    return "{name: " + KindOf<typename T::mapped_type>() + "}";
  } else if constexpr (requires(T list) { list.emplace_back(); }) {
    return "list of " + KindOf<typename T::value_type>();
  } else {
    return KindOfType(typeid(T));
  }
}

// Fields, methods and events of a class, a line each.
std::string Describe(const RegisteredClass& described);

}  // namespace engine
