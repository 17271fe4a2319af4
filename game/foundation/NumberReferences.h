// Assets that stand for a number. A JSON file can name such an asset instead of containing the
// number itself. This is useful if several files share the number, or if it is known only while the
// game runs, such as the hero's level.
#pragma once

#include "engine/content/Asset.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

class IntReference : public engine::Asset {
 public:
  virtual int GetInt() const = 0;
  operator int() const { return GetInt(); }
};

class FloatReference : public engine::Asset {
 public:
  virtual float Get() const = 0;
  operator float() const { return Get(); }
};

class FloatValue : public FloatReference {
 public:
  float Get() const override { return value; }

  static void Describe(engine::Description<FloatValue>& d);

 private:
  float value = 0;
};

}  // namespace game
