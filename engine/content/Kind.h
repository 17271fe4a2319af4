// Describes classes for people who write content files (JSON): which fields a class has, and how
// the value of each field is written.
#pragma once

#include <string>
#include <typeindex>

#include "engine/content/Format.h"

namespace engine {

class ClassInfo;
struct RegisteredClass;

// How a value of this type is written in JSON, such as "number", "text" or "[x, y]". For a
// reference it is the class that the reference leads to, such as "Sprite".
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

// The text that --describe prints for a class: its fields, the components that it needs, its
// methods and its events.
std::string Describe(const RegisteredClass& described);

}  // namespace engine
