#pragma once

#include <type_traits>

namespace engine {
template <class T>
struct Format;
class Reader;
class Writer;
}  // namespace engine

namespace game {

// A number from the JSON that can change during the game, for example with the rank of a skill. It
// remembers the number from the JSON as its base value, and Reset returns to this value.
// Calculations such as "damage * 2" return a changed copy with the same base value.
template <class T>
class Cached {
 public:
  Cached(T base = 0) : baseValue(base) {}

  T BaseValue() const { return baseValue; }
  operator T() const { return isSet ? value : baseValue; }
  // Returns the present number. Also marks it as set, which changes the result of IsBase.
  T Value() {
    SetValue(*this);
    return value;
  }
  void SetValue(T changed) {
    value = changed;
    isSet = true;
  }
  void Reset() { SetValue(baseValue); }
  // Whether the present number equals the base value. Always false before the first call of Value,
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
