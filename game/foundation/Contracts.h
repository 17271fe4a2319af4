// Interfaces through which an owner, such as a location, controls the components that belong to it.
#pragma once

#include "engine/object/Component.h"

namespace game {

// A component that its owner initializes. When a location has been built, it calls
// IInitializable<Location&> for everything in it. IInitializable<> has no owner, and is called at
// the start of the program.
template <class... Owners>
class IInitializable {
 public:
  virtual ~IInitializable() = default;
  // Components with a higher order are initialized first.
  virtual int Order() const { return 0; }
  virtual void Initialize(Owners... owners) = 0;
};

// Base class of components that their owner initializes.
template <class... Owners>
class InitializableBehaviour : public engine::Component, public IInitializable<Owners...> {};

// Something that its owner updates. deltaTime is the time since the last update in seconds.
class IUpdatable {
 public:
  virtual ~IUpdatable() = default;
  virtual void Update(float deltaTime) = 0;
};

// A component that is notified when its location is destroyed.
class ITerminatable {
 public:
  virtual ~ITerminatable() = default;
  virtual void Terminate() = 0;
};

}  // namespace game
