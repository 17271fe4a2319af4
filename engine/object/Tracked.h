#pragma once

#include <cstdint>
#include <utility>

namespace engine {

// Base of everything that a Ref can point to or that can listen to an Event. Costs four bytes
// until the first reference is made. For the main thread only.
class Tracked {
 public:
  Tracked() = default;
  // A copy is another object: references to the source don't follow it.
  Tracked(const Tracked&) {}
  Tracked& operator=(const Tracked&) { return *this; }

 protected:
  ~Tracked() { EndTracking(); }

  // From here on all references to this object say "destroyed".
  void EndTracking() {
    if (slot != 0) Release(std::exchange(slot, 0));
  }

 private:
  friend class Identity;
  static std::uint32_t Take();
  static void Release(std::uint32_t slot);
  // How often each slot has changed hands.
  static std::uint32_t* generations;

  mutable std::uint32_t slot = 0;
};

// Tells one tracked object from all others that ever were, also after its end.
class Identity {
 public:
  Identity() = default;
  explicit Identity(const Tracked* object) {
    if (!object) return;
    if (object->slot == 0) object->slot = Tracked::Take();
    slot = object->slot;
    generation = Tracked::generations[slot];
  }

  bool IsNone() const { return slot == 0; }
  bool IsLive() const { return slot != 0 && Tracked::generations[slot] == generation; }
  bool operator==(const Identity&) const = default;

 private:
  std::uint32_t slot = 0;
  std::uint32_t generation = 0;
};

}  // namespace engine
