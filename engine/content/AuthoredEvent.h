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

// One method call that a content file (JSON) attaches to an event. The method belongs to an object,
// a component or an asset. It gets either a fixed argument or the event's own arguments.
struct AuthoredCall {
  Identity owner;
  void* target = nullptr;
  const MethodInfo* method = nullptr;
  std::shared_ptr<const void> argument;

  void Run(const void* const* arguments) const;
};

// Reads a list of calls:
//   [{"on": "../Gate:Door", "call": "Open"}, {"on": ".", "call": "SetActive", "value": false}]
std::vector<AuthoredCall> ReadCalls(const Reader& reader,
                                    const std::vector<std::type_index>& eventArguments);

// An event to which content files (JSON) can attach method calls: "when opened, call Play on that
// object with 3". When the event is raised, these calls run first, in the order in which they are
// written. Then the listeners that code has added are notified.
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
