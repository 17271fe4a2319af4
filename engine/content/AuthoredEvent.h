#pragma once

#include <array>
#include <memory>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "engine/object/Event.h"
#include "engine/object/Ref.h"

namespace engine {

class Authored;
class Reader;
struct MethodInfo;

// One authored call: a method of an object, a component or an asset, with a fixed argument or
// the event's own ones.
struct AuthoredCall {
  Identity owner;
  void* target = nullptr;
  const MethodInfo* method = nullptr;
  std::shared_ptr<const void> argument;

  void Run(const void* const* arguments) const;
};

// [{"on": "../Gate:Door", "call": "Open"}, {"on": ".", "call": "SetActive", "value": false}]
std::vector<AuthoredCall> ReadCalls(const Reader& reader,
                                    const std::vector<std::type_index>& eventArguments);

// An event that content can wire: "when opened, call Play on that object with 3". The authored
// calls run first, in their order, then those that code has added.
template <class... Args>
class AuthoredEvent : public Event<Args...> {
 public:
  void operator()(Args... args) const {
    if (!calls.empty()) {
      const std::array<const void*, sizeof...(Args) + 1> pointers{std::addressof(args)..., nullptr};
      auto present = calls;
      for (const AuthoredCall& call : present) call.Run(pointers.data());
    }
    Event<Args...>::operator()(static_cast<Args>(args)...);
  }

  void Read(const Reader& reader) { calls = ReadCalls(reader, {std::type_index(typeid(Args))...}); }
  bool HasListeners() const { return !calls.empty() || Event<Args...>::HasListeners(); }

 private:
  std::vector<AuthoredCall> calls;
};

}  // namespace engine
