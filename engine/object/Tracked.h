#pragma once

#include <cstdint>
#include <utility>

namespace engine {

// Base of all classes that a Ref can point to, or that can listen to an Event. Costs four bytes per
// object, and a few more once there is a reference to it. Only for objects that are used on the
// main thread.
class Tracked {
 public:
  Tracked() = default;
  // A copy is another object: references to the original don't refer to it.
  Tracked(const Tracked&) {}
  Tracked& operator=(const Tracked&) { return *this; }

 protected:
  ~Tracked() { EndTracking(); }

  // Turns all references to this object into "destroyed" ones.
  void EndTracking() {
    if (slot != 0) Release(std::exchange(slot, 0));
  }

 private:
  friend class Identity;
  static std::uint32_t Take();
  static void Release(std::uint32_t slot);
  // For each slot, the number of destroyed objects that have used it. An Identity stores this
  // number when it is created. If the number is higher now, the object of the Identity is
  // destroyed.
  static std::uint32_t* generations;

  mutable std::uint32_t slot = 0;
};

// Identifies one tracked object among all that ever existed, even after it is destroyed.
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
