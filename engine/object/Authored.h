#pragma once

namespace engine {

template <class T>
class Description;

// Base class of everything that content files (JSON) can create by the name of its class:
// components, assets, and small objects written inside them. Such a class lists the members that
// content files may set and call in a static function,
//
//   static void Describe(Description<Door>& door);
//
// and is registered with ENGINE_CLASS(game::Door). Both stand in the source file of the class.
class Authored {
 public:
  virtual ~Authored() = default;
};

}  // namespace engine
