#pragma once

#include <array>
#include <cstddef>
#include <cstring>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/object/Tracked.h"

namespace engine {

// Holds any Delegate, whatever the types of its arguments are (type erasure). So code that isn't a
// template can store and compare delegates.
class AnyDelegate {
 public:
  // False if a call would do nothing, because the delegate is empty or its object is destroyed.
  explicit operator bool() const { return invoke && (!object || owner.IsLive()); }
  bool operator==(const AnyDelegate&) const = default;

  // Calls the delegate. Args must be exactly those of the Delegate that was stored here.
  template <class... Args>
  void Call(Args... args) const {
    if (*this) reinterpret_cast<Invoke<Args...>>(invoke)(*this, static_cast<Args>(args)...);
  }
  // Like Call, but an exception is logged and doesn't reach the caller.
  template <class... Args>
  void CallGuarded(Args... args) const {
    try {
      Call<Args...>(static_cast<Args>(args)...);
    } catch (...) {
      ReportException();
    }
  }

 private:
  template <class...>
  friend class Delegate;
  template <class... Args>
  using Invoke = void (*)(const AnyDelegate&, Args...);
  static constexpr std::size_t methodSize = 2 * sizeof(void*);

  template <class Method>
  void Store(Method value) {
    static_assert(sizeof(Method) <= methodSize);
    std::memcpy(method.data(), &value, sizeof(Method));
  }
  template <class Method>
  Method Stored() const {
    Method value;
    std::memcpy(&value, method.data(), sizeof(Method));
    return value;
  }
  void ReportException() const;

  Identity owner;
  const void* object = nullptr;
  std::array<std::byte, methodSize> method{};
  void (*invoke)() = nullptr;  // an Invoke<Args...>, cast to a type without Args
  // The class that declares the method, for error messages. Null for a free function.
  const std::type_info* declaredBy = nullptr;
};

// A method of one object, or a free function, that can be called later and compared with others.
// Calling it does nothing once the object is destroyed. The method may have no parameters: it then
// ignores the arguments.
template <class... Args>
class Delegate : public AnyDelegate {
 public:
  Delegate() = default;

  template <class Listener, class Class, class Result, class... Params>
  requires std::is_base_of_v<Class, Listener> Delegate(Listener* listener,
                                                       Result (Class::*method)(Params...)) {
    Bind<Params...>(static_cast<Class*>(listener), listener, method);
  }
  template <class Listener, class Class, class Result, class... Params>
  requires std::is_base_of_v<Class, Listener> Delegate(Listener* listener,
                                                       Result (Class::*method)(Params...) const) {
    Bind<Params...>(static_cast<const Class*>(listener), listener, method);
  }
  Delegate(void (*function)(Args...)) {
    Store(function);
    InvokeBy([](const AnyDelegate& self, Args... args) {
      self.Stored<void (*)(Args...)>()(static_cast<Args>(args)...);
    });
  }

  void operator()(Args... args) const { Call<Args...>(static_cast<Args>(args)...); }

 private:
  template <class... Params, class Class, class Listener, class Method>
  void Bind(Class* target, Listener* listener, Method method) {
    static_assert(std::is_base_of_v<Tracked, std::remove_const_t<Listener>>,
                  "a listener must be Tracked, so that its subscription ends when it is destroyed");
    owner = Identity(listener);
    object = target;
    declaredBy = &typeid(Class);
    Store(method);
    InvokeBy([](const AnyDelegate& self, [[maybe_unused]] Args... args) {
      auto* to = static_cast<Class*>(const_cast<void*>(self.object));
      if constexpr (sizeof...(Params) == 0) {
        (to->*self.Stored<Method>())();
      } else {
        (to->*self.Stored<Method>())(static_cast<Args>(args)...);
      }
    });
  }
  void InvokeBy(Invoke<Args...> function) { invoke = reinterpret_cast<void (*)()>(function); }
};

using Action = Delegate<>;

// The listeners of one event. They may be added and removed while the event is being raised.
class Listeners {
 public:
  Listeners() = default;
  ~Listeners();
  // When the owner of an event is copied, the copy has no listeners.
  Listeners(const Listeners&) {}
  Listeners& operator=(const Listeners&) { return *this; }

  void Add(const AnyDelegate& listener);
  void Remove(const AnyDelegate& listener);
  void Clear();
  bool AreThere() const;
  // The current listeners. Later changes don't affect the returned list. Null when there are none.
  std::shared_ptr<const std::vector<AnyDelegate>> Present() const { return list; }

 private:
  // Returns the list of listeners, so that it can be changed. If the event is being raised, a loop
  // runs over this list. In that case the list is first replaced by a copy.
  std::vector<AnyDelegate>& Change();

  std::shared_ptr<std::vector<AnyDelegate>> list;
};

// An event, usually a public member to which other objects listen: health.Died.Add(this,
// &Spawner::OnDeath). Calling the event notifies all listeners that were there when the call began,
// the oldest first. Listeners that are destroyed during the call are skipped. A listener may add
// and remove listeners, raise the event again, or destroy the owner of the event. An exception in a
// listener is logged. It reaches neither the other listeners nor the caller, so that a faulty
// window can't stop a trade halfway.
template <class... Args>
class Event {
 public:
  void Add(const Delegate<Args...>& listener) { listeners.Add(listener); }
  template <class Listener, class Method>
  void Add(Listener* listener, Method method) {
    Add(Delegate<Args...>(listener, method));
  }

  // Removes one subscription of this listener, the one that was added last. Does nothing when there
  // is none.
  void Remove(const Delegate<Args...>& listener) { listeners.Remove(listener); }
  template <class Listener, class Method>
  void Remove(Listener* listener, Method method) {
    Remove(Delegate<Args...>(listener, method));
  }
  void Clear() { listeners.Clear(); }

  bool HasListeners() const { return listeners.AreThere(); }

  void operator()(Args... args) const {
    auto present = listeners.Present();
    if (!present) return;
    for (const auto& listener : *present) {
      listener.template CallGuarded<Args...>(static_cast<Args>(args)...);
    }
  }

 private:
  Listeners listeners;
};

}  // namespace engine
