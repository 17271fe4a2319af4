#pragma once

#include <functional>
#include <utility>

#include "engine/object/Event.h"

namespace game {

// A setting in memory. If there is a correction, for example to an allowed range, it is applied to
// each new value. Changed is raised only if the corrected value differs from the old one.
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
