#pragma once

#include <cassert>
#include <type_traits>

#include "engine/object/Tracked.h"

namespace engine {

// Throws std::logic_error. "function" is the signature of one that knows the class by the name T.
[[noreturn]] void ThrowUnusable(bool isNone, const char* function);

// Refers to an object without keeping it alive, and never dangles. It is "none", "live" or
// "destroyed", and true only when live. Cheap to copy. T may be an interface, as long as the
// object behind it is Tracked.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : pointer(object), identity(Track(object)) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other)
      : pointer(other.Get()), identity(other.identity) {}

  bool IsNone() const { return identity.IsNone(); }
  bool IsLive() const { return identity.IsLive(); }
  bool IsDestroyed() const { return !IsNone() && !IsLive(); }
  explicit operator bool() const { return IsLive(); }

  // Null unless live.
  T* Get() const { return IsLive() ? pointer : nullptr; }
  // Throw unless live, which ends just the callback that it happens in.
  T* operator->() const { return GetLive(); }
  T& operator*() const { return *GetLive(); }

  // Whether both mean the same object, also when it is destroyed.
  template <class U>
  bool operator==(const Ref<U>& other) const {
    return identity == other.identity;
  }
  template <class U>
  requires std::is_convertible_v<U*, const T*>
  bool operator==(U* object) const { return Get() == object && (object || IsNone()); }
  bool operator==(std::nullptr_t) const { return IsNone(); }

 private:
  template <class U>
  friend class Ref;

  T* GetLive() const {
    if (!IsLive()) [[unlikely]]
      ThrowUnusable(IsNone(), __PRETTY_FUNCTION__);
    return pointer;
  }

  static Identity Track(const T* object) {
    if constexpr (std::is_base_of_v<Tracked, T>) {
      return Identity(object);
    } else {
      const auto* tracked = dynamic_cast<const Tracked*>(object);
      assert(tracked || !object);
      return Identity(tracked);
    }
  }

  T* pointer = nullptr;
  Identity identity;
};

}  // namespace engine
