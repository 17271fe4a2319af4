// Assets that stand for a number. The JSON refers to such an asset, and doesn't contain the number
// itself, if several files share the number, or if only the running game knows it, such as the
// hero's level.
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
