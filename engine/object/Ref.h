#pragma once

#include <cassert>
#include <type_traits>

#include "engine/object/Tracked.h"

namespace engine {

// Throws std::logic_error. "function" is the __PRETTY_FUNCTION__ of a method of Ref<T>. The message
// takes the name of the class T from it.
[[noreturn]] void ThrowUnusable(bool isNone, const char* function);

// A weak reference: refers to an object without keeping it alive, and notices when the object is
// destroyed. A reference is "none", "live" or "destroyed", and converts to true only when it is
// live. Cheap to copy. T may be an interface if the object's class derives from Tracked.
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

  // Null unless the object is live.
  T* Get() const { return IsLive() ? pointer : nullptr; }
  // Throw an exception unless the object is live. The engine catches and logs it, so only the
  // current callback ends.
  T* operator->() const { return GetLive(); }
  T& operator*() const { return *GetLive(); }

  // Whether both refer to the same object, even if it is destroyed already.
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
