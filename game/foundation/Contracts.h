// What an owner tells the things that belong to it.
#pragma once

#include "engine/object/Component.h"

namespace game {

// Made ready by its owner: IInitializable<Location&> by the location it stands in, once that is
// complete; IInitializable<> at the start of the program.
template <class... Owners>
class IInitializable {
 public:
  virtual ~IInitializable() = default;
  // The highest comes first.
  virtual int Order() const { return 0; }
  virtual void Initialize(Owners... owners) = 0;
};

// Base of components that their owner makes ready.
template <class... Owners>
class InitializableBehaviour : public engine::Component, public IInitializable<Owners...> {};

// Advanced by its owner, by this many seconds.
class IUpdatable {
 public:
  virtual ~IUpdatable() = default;
  virtual void Update(float deltaTime) = 0;
};

// Told when its location goes.
class ITerminatable {
 public:
  virtual ~ITerminatable() = default;
  virtual void Terminate() = 0;
};

}  // namespace game
