#pragma once

#include <functional>
#include <utility>

#include "engine/object/Event.h"

namespace game {

// A setting in memory. Corrects a new value before using it, and raises Changed only if the value
// is really another one.
template <class T>
class SettingsValue {
 public:
  explicit SettingsValue(T start = {}, std::function<T(T)> correction = {})
      : validator(std::move(correction)), value(validator ? validator(start) : start) {}

  T Value() const { return value; }
  operator T() const { return value; }

  void SetValue(T newValue) {
    if (validator) newValue = validator(newValue);
    if (newValue == value) return;
    value = newValue;
    Changed(newValue);
  }

  engine::Event<T> Changed;

 private:
  std::function<T(T)> validator;
  T value;
};

}  // namespace game
