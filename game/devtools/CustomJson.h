#pragma once

#include <functional>
#include <iterator>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/device/Culture.h"

namespace game {

class CustomJson;

// One member of T that CustomJson writes, with its name in the output.
template <class T>
struct CustomJsonProperty {
  std::string Name;
  std::function<void(const T&, CustomJson&)> Write;
};

// Writes objects in a format that looks like JSON, but doesn't escape strings. Used only in an
// experiment that compares its speed with that of engine::ToJson. A class lists the members to
// write like this:
//
//   static std::vector<CustomJsonProperty<Knight>> JsonProperties() {
//     return {CustomJson::Property("name", &Knight::name)};
//   }
class CustomJson {
 public:
  template <class T>
  std::string ToJson(const T& value) {
    Write(value);
    return std::exchange(text, "");
  }

  template <class T, class Member>
  static CustomJsonProperty<T> Property(std::string name, Member T::*member) {
    return {std::move(name),
            [member](const T& object, CustomJson& json) { json.Write(object.*member); }};
  }

 private:
  template <class T>
  void Write(const T& value) {
    if constexpr (std::is_pointer_v<T>) {
      value ? Write(*value) : Append("null");
    } else if constexpr (std::is_convertible_v<T, std::string>) {
      Append("\"" + std::string(value) + "\"");
    } else if constexpr (std::is_enum_v<T>) {
      Append(std::to_string(static_cast<long long>(value)));
    } else if constexpr (std::is_same_v<T, bool>) {
      Append(value ? "1" : "0");
    } else if constexpr (std::is_arithmetic_v<T>) {
      Append(engine::Culture::Invariant().Format(value));
    } else if constexpr (requires {
                           value[0];
                           std::size(value);
                         }) {
      WriteAll("[", "]", value, [this](const auto& item) { Write(item); });
    } else {
      WriteAll("{", "}", PropertiesOf<T>(), [this, &value](const CustomJsonProperty<T>& property) {
        Append("\"" + property.Name + "\": ");
        property.Write(value, *this);
      });
    }
  }

  template <class List, class Each>
  void WriteAll(const char* begin, const char* end, const List& list, const Each& write) {
    Append(begin);
    bool isFirst = true;
    for (const auto& each : list) {
      if (!std::exchange(isFirst, false)) Append(", ");
      write(each);
    }
    Append(end);
  }

  template <class T>
  static const std::vector<CustomJsonProperty<T>>& PropertiesOf() {
    static const std::vector<CustomJsonProperty<T>> properties = [] {
      if constexpr (requires { T::JsonProperties(); }) {
        return T::JsonProperties();
      } else {
        return std::vector<CustomJsonProperty<T>>();
      }
    }();
    return properties;
  }

  void Append(std::string_view more) { text += more; }

  std::string text;
};

}  // namespace game
