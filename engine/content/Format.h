// How values of each type are written in JSON. Describe.h includes this header.
#pragma once

#include <array>
#include <concepts>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/content/ClassInfo.h"
#include "engine/content/Enum.h"
#include "engine/content/Reader.h"
#include "engine/content/Writer.h"
#include "engine/object/Authored.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class SceneObject;

// Reads and writes values of type T as JSON; specialized for each type that content or save files
// can hold. If the JSON doesn't fit, Read keeps the old value, except that a map becomes empty and
// an optional gets a default value.
template <class T>
struct Format;

template <class T>
concept Readable = requires(const Reader& reader, T& value) {
  Format<T>::Read(reader, value);
};

template <class T>
concept Described = requires(Description<T>& description) {
  T::Describe(description);
};

template <class T>
requires std::is_arithmetic_v<T>
struct Format<T> {
  static void Read(const Reader& reader, T& value) {
    if constexpr (std::is_same_v<T, bool> || std::is_floating_point_v<T> || sizeof(T) >= 4) {
      reader.Read(value);
    } else {
      std::int32_t wide = value;
      if (!reader.Read(wide)) return;
      if (std::in_range<T>(wide)) {
        value = static_cast<T>(wide);
      } else {
        reader.Expected("a number that fits into its field");
      }
    }
  }
  static void Write(T value, Writer& writer) {
    if constexpr (std::is_same_v<T, bool>) {
      writer.Bool(value);
    } else if constexpr (std::is_same_v<T, float>) {
      writer.Float(value);
    } else if constexpr (std::is_floating_point_v<T>) {
      writer.Double(value);
    } else {
      writer.Int(static_cast<std::int64_t>(value));
    }
  }
};

template <>
struct Format<std::string> {
  static void Read(const Reader& reader, std::string& value) { reader.Read(value); }
  static void Write(const std::string& value, Writer& writer) { writer.Text(value); }
};

// In content files, an enumeration value is its name or its number. In save files it is the number.
template <NamedEnum E>
struct Format<E> {
  static void Read(const Reader& reader, E& value) {
    if (!reader.IsText()) {
      std::int64_t number = 0;
      if (reader.Read(number)) value = static_cast<E>(number);
      return;
    }
    std::string name;
    reader.Read(name);
    if (auto known = ByName<E>(name)) {
      value = *known;
      return;
    }
    std::string names;
    for (const auto& [each, text] : NamesOf<E>()) names += (names.empty() ? "" : ", ") + text;
    reader.Expected("one of " + names);
  }
  static void Write(E value, Writer& writer) { writer.Int(static_cast<std::int64_t>(value)); }
};

// In content files, a vector is [x, y], or one number for both. In save files it is {"x": …, "y":
// …}.
template <>
struct Format<Vector2> {
  static void Read(const Reader& reader, Vector2& value);
  static void Write(Vector2 value, Writer& writer);
};
template <>
struct Format<Cell> {
  static void Read(const Reader& reader, Cell& value);
  static void Write(Cell value, Writer& writer);
};
// A rectangle is written as [left, bottom, right, top].
template <>
struct Format<Rect> {
  static void Read(const Reader& reader, Rect& value);
  static void Write(const Rect& value, Writer& writer);
};
// A color is written as "#rrggbb" or "#rrggbbaa".
template <>
struct Format<Color> {
  static void Read(const Reader& reader, Color& value);
  static void Write(const Color& value, Writer& writer);
};

template <class T>
struct Format<std::vector<T>> {
  static void Read(const Reader& reader, std::vector<T>& value) {
    if (!reader.IsArray()) {
      reader.Expected("a list");
      return;
    }
    value.clear();
    reader.ForEach([&value](const Reader& element) {
      T read{};
      Format<T>::Read(element, read);
      value.push_back(std::move(read));
    });
  }
  static void Write(const std::vector<T>& value, Writer& writer) {
    writer.BeginArray();
    for (const T& element : value) {
      writer.Element();
      Format<T>::Write(element, writer);
    }
    writer.EndArray();
  }
};

template <class T, std::size_t count>
struct Format<std::array<T, count>> {
  static void Read(const Reader& reader, std::array<T, count>& value) {
    std::size_t i = 0;
    reader.ForEach([&](const Reader& element) {
      if (i < count) Format<T>::Read(element, value[i]);
      ++i;
    });
    if (i > count) reader.Expected("no more than " + std::to_string(count) + " elements");
  }
  static void Write(const std::array<T, count>& value, Writer& writer) {
    writer.BeginArray();
    for (const T& element : value) {
      writer.Element();
      Format<T>::Write(element, writer);
    }
    writer.EndArray();
  }
};

template <class T>
struct Format<std::optional<T>> {
  static void Read(const Reader& reader, std::optional<T>& value) {
    if (reader.IsNull()) {
      value.reset();
    } else {
      Format<T>::Read(reader, value.emplace());
    }
  }
  static void Write(const std::optional<T>& value, Writer& writer) {
    value ? Format<T>::Write(*value, writer) : writer.Null();
  }
};

template <class T>
struct Format<std::map<std::string, T>> {
  static void Read(const Reader& reader, std::map<std::string, T>& value) {
    value.clear();
    reader.ForEachMember([&value](std::string_view name, const Reader& member) {
      Format<T>::Read(member, value[std::string(name)]);
    });
  }
  static void Write(const std::map<std::string, T>& value, Writer& writer) {
    writer.BeginObject();
    for (const auto& [name, element] : value) {
      writer.Member(name);
      Format<T>::Write(element, writer);
    }
    writer.EndObject();
  }
};

// A record (a struct with a Describe function) is written as a JSON object whose members are its
// fields.
template <Described T>
struct Format<T> {
  static void Read(const Reader& reader, T& value) { InfoOf<T>().Read(&value, reader); }
  static void Write(const T& value, Writer& writer) { InfoOf<T>().Write(&value, writer); }
};

template <class... Args>
struct Format<AuthoredEvent<Args...>> {
  static void Read(const Reader& reader, AuthoredEvent<Args...>& value) { value.Read(reader); }
  static void Write(const AuthoredEvent<Args...>&, Writer& writer) { writer.Null(); }
};

// These functions read a reference whose class is known only at run time. They report an error when
// the object or asset doesn't exist.
Asset* ReadAsset(const Reader& reader, const std::type_info& type);
SceneObject* ReadSceneObject(const Reader& reader);
// Reads a reference to a component, such as "../Gate": any fitting component of the object Gate.
// "../Gate:Door" also names the component's class.
Component* ReadComponent(const Reader& reader, const std::function<bool(Component&)>& fits,
                         const std::type_info& type);
std::unique_ptr<Authored> ReadInline(const Reader& reader);

// A reference to an asset is written as the asset's key. In an object template, a reference can
// also lead to another object of the template, or to a component there. It is then written as a
// path that starts at the referring object, such as "../Gate". "^Window" in a path stands for the
// nearest parent that has a component of the class Window or of a subclass.
template <class T>
struct Format<Ref<T>> {
  static void Read(const Reader& reader, Ref<T>& value) {
    if (reader.IsNull()) {
      value = nullptr;
    } else if constexpr (std::is_same_v<std::remove_const_t<T>, SceneObject>) {
      value = ReadSceneObject(reader);
    } else if constexpr (std::is_base_of_v<Asset, T>) {
      Asset* asset = ReadAsset(reader, typeid(T));
      if (!asset) return;
      if (auto* fitting = dynamic_cast<T*>(asset)) {
        value = fitting;
      } else {
        reader.Expected("a " + PlainName(typeid(T)) + "; that asset is a " +
                        PlainName(typeid(*asset)));
      }
    } else {
      Component* component = ReadComponent(reader, &IsA, typeid(T));
      if (component) value = dynamic_cast<T*>(component);
    }
  }
  static void Write(const Ref<T>& value, Writer& writer) {
    if constexpr (std::is_base_of_v<Asset, T>) {
      if (value) return writer.Text(value->key);
    }
    writer.Null();
  }

 private:
  static bool IsA(Component& each) {
    if constexpr (std::is_base_of_v<T, Component>) {
      return true;
    } else {
      return dynamic_cast<T*>(&each) != nullptr;
    }
  }
};

// An object that only this field refers to. It is written in place, with its class: {"$class":
// "InstantHeal", ...}
template <std::derived_from<Authored> T>
struct Format<std::unique_ptr<T>> {
  static void Read(const Reader& reader, std::unique_ptr<T>& value) {
    if (reader.IsNull()) return value.reset();
    std::unique_ptr<Authored> made = ReadInline(reader);
    if (!made) return;
    if (auto* fitting = dynamic_cast<T*>(made.get())) {
      made.release();
      value.reset(fitting);
    } else {
      reader.Expected("the class of a " + PlainName(typeid(T)));
    }
  }
  static void Write(const std::unique_ptr<T>&, Writer& writer) { writer.Null(); }
};
template <std::derived_from<Authored> T>
struct Format<std::shared_ptr<T>> {
  static void Read(const Reader& reader, std::shared_ptr<T>& value) {
    std::unique_ptr<std::remove_const_t<T>> made;
    Format<std::unique_ptr<std::remove_const_t<T>>>::Read(reader, made);
    if (made || reader.IsNull()) value = std::move(made);
  }
  static void Write(const std::shared_ptr<T>&, Writer& writer) { writer.Null(); }
};

}  // namespace engine
