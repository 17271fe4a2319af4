#pragma once

#include <type_traits>

namespace engine {
template <class T>
struct Format;
class Reader;
class Writer;
}  // namespace engine

namespace game {

// A number that is set in the JSON, and that a skill's rank changes. Reset brings back the number
// from the JSON, the base value. Then the bonuses of the new rank can be added. Calculating with a
// Cached gives a changed copy with the same base value.
template <class T>
class Cached {
 public:
  Cached(T base = 0) : baseValue(base) {}

  T BaseValue() const { return baseValue; }
  operator T() const { return isSet ? value : baseValue; }
  // Also marks the number as set, which IsBase checks.
  T Value() {
    SetValue(*this);
    return value;
  }
  void SetValue(T changed) {
    value = changed;
    isSet = true;
  }
  void Reset() { SetValue(baseValue); }
  // Whether the number has been set and equals its base. False before the first call of Value,
  // SetValue or Reset.
  bool IsBase() const { return isSet && value == baseValue; }

  Cached& operator+=(T number) { return *this = *this + number; }
  Cached& operator-=(T number) { return *this = *this - number; }
  Cached& operator*=(T number) { return *this = *this * number; }
  Cached& operator/=(T number) { return *this = *this / number; }

 private:
  template <class N>
  using IfNumber = std::enable_if_t<std::is_arithmetic_v<N>, Cached>;

  template <class N>
  friend IfNumber<N> operator+(const Cached& cached, N number) {
    return cached.With(T(cached) + number);
  }
  template <class N>
  friend IfNumber<N> operator-(const Cached& cached, N number) {
    return cached.With(T(cached) - number);
  }
  template <class N>
  friend IfNumber<N> operator*(const Cached& cached, N number) {
    return cached.With(T(cached) * number);
  }
  template <class N>
  friend IfNumber<N> operator/(const Cached& cached, N number) {
    return cached.With(T(cached) / number);
  }
  Cached With(T changed) const {
    Cached copy = *this;
    copy.SetValue(changed);
    return copy;
  }

  T baseValue;
  T value = 0;
  bool isSet = false;
};

using CachedFloat = Cached<float>;
using CachedInt = Cached<int>;

}  // namespace game

// The JSON contains only the base value.
template <class T>
struct engine::Format<game::Cached<T>> {
  static void Read(const Reader& reader, game::Cached<T>& value) {
    T base = value.BaseValue();
    Format<T>::Read(reader, base);
    value = base;
  }
  static void Write(const game::Cached<T>& value, Writer& writer) {
    Format<T>::Write(value.BaseValue(), writer);
  }
};
