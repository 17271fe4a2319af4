#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstring>
#include <memory>
#include <type_traits>
#include <vector>

#include "engine/object/Tracked.h"

namespace engine {

// A method of one object, or a free function, that can be called later and compared. Calling it
// does nothing once the object is gone. The method may leave out all arguments.
template <class... Args>
class Delegate {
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
    invoke = [](const Delegate& self, Args... args) {
      self.Stored<void (*)(Args...)>()(static_cast<Args>(args)...);
    };
  }

  // Whether a call would reach anything.
  explicit operator bool() const { return invoke && (!object || owner.IsLive()); }
  void operator()(Args... args) const {
    if (*this) invoke(*this, static_cast<Args>(args)...);
  }

  bool operator==(const Delegate&) const = default;

 private:
  static constexpr std::size_t methodSize = 2 * sizeof(void*);

  template <class... Params, class Class, class Listener, class Method>
  void Bind(Class* target, Listener* listener, Method method) {
    static_assert(std::is_base_of_v<Tracked, std::remove_const_t<Listener>>,
                  "who listens must be Tracked, so that the subscription can end with it");
    owner = Identity(listener);
    object = target;
    Store(method);
    invoke = [](const Delegate& self, [[maybe_unused]] Args... args) {
      auto* to = static_cast<Class*>(const_cast<void*>(self.object));
      if constexpr (sizeof...(Params) == 0) {
        (to->*self.Stored<Method>())();
      } else {
        (to->*self.Stored<Method>())(static_cast<Args>(args)...);
      }
    };
  }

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

  Identity owner;
  const void* object = nullptr;
  std::array<std::byte, methodSize> method{};
  void (*invoke)(const Delegate&, Args...) = nullptr;
};

using Action = Delegate<>;

// A public member that others listen to: health.Died.Add(this, &Spawner::OnDeath). Calling it
// tells, in order, everyone who listened when the call began and still lives; listeners may add,
// remove, raise again or destroy the event's owner meanwhile.
template <class... Args>
class Event {
 public:
  Event() = default;
  // A copied owner starts without listeners.
  Event(const Event&) {}
  Event& operator=(const Event&) { return *this; }

  void Add(Delegate<Args...> listener) { Change().push_back(std::move(listener)); }
  template <class Listener, class Method>
  void Add(Listener* listener, Method method) {
    Add(Delegate<Args...>(listener, method));
  }

  // Takes away one subscription, the one added last; nothing when there is none.
  void Remove(const Delegate<Args...>& listener) {
    if (!listeners) return;
    auto last = std::find(listeners->rbegin(), listeners->rend(), listener);
    if (last == listeners->rend()) return;
    auto index = std::distance(last, listeners->rend()) - 1;
    auto& list = Change(false);
    list.erase(list.begin() + index);
  }
  template <class Listener, class Method>
  void Remove(Listener* listener, Method method) {
    Remove(Delegate<Args...>(listener, method));
  }
  void Clear() { listeners.reset(); }

  bool HasListeners() const {
    return listeners && std::any_of(listeners->begin(), listeners->end(),
                                    [](const auto& listener) { return bool(listener); });
  }

  void operator()(Args... args) const {
    if (!listeners) return;
    auto present = listeners;
    for (const auto& listener : *present) listener(static_cast<Args>(args)...);
  }

 private:
  using List = std::vector<Delegate<Args...>>;

  // The list, safe to change: a copy while a raise walks it. Growing drops listeners that died.
  List& Change(bool growing = true) {
    if (!listeners) {
      listeners = std::make_shared<List>();
    } else if (listeners.use_count() > 1) {
      listeners = std::make_shared<List>(*listeners);
    }
    if (growing && listeners->size() == listeners->capacity()) {
      std::erase_if(*listeners, [](const auto& listener) { return !listener; });
    }
    return *listeners;
  }

  std::shared_ptr<List> listeners;
};

}  // namespace engine
