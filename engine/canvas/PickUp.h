#pragma once

namespace engine {

// A button that may stand for a thing on the ground. Whoever taps there goes on with the next one,
// seen or not, but never with anything else (see Pointers).
class IPickUp {
 public:
  virtual ~IPickUp() = default;
  virtual bool IsPickUp() const = 0;
};

}  // namespace engine
