#pragma once

namespace engine {

template <class T>
class Description;

// Base of everything that content makes by the name of its class: components, assets, and small
// objects written inside them. Such a class lists what content may set and call in
//
//   static void Describe(Description<Door>& door);
//
// and is made known to the loader, both in its source file, with ENGINE_CLASS(game::Door).
class Authored {
 public:
  virtual ~Authored() = default;
};

}  // namespace engine
