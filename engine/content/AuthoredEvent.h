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
  // Like Run, but an exception is logged and doesn't reach the caller.
  void RunGuarded(const void* const* arguments) const;
};

// Reads a list of calls:
//   [{"on": "../Gate:Door", "call": "Open"}, {"on": ".", "call": "SetActive", "value": false}]
std::vector<AuthoredCall> ReadCalls(const Reader& reader,
                                    const std::vector<std::type_index>& eventArguments);

// An event to which content files (JSON) can attach method calls: "when opened, call Play on that
// object with 3". When the event is raised, these calls run first, in the order in which they are
// written. Then the listeners that code has added are notified. An exception in an attached call is
// logged, as in a listener.
template <class... Args>
class AuthoredEvent : public Event<Args...> {
 public:
  void operator()(Args... args) const {
    RunCalls(&AuthoredCall::RunGuarded, args...);
    Event<Args...>::operator()(static_cast<Args>(args)...);
  }
  // Raises the event for a caller that can't go on if an attached call fails. The first exception
  // of an attached call reaches the caller, and nothing more is called.
  void CallOrThrow(Args... args) const {
    RunCalls(&AuthoredCall::Run, args...);
    Event<Args...>::operator()(static_cast<Args>(args)...);
  }

  void Read(const Reader& reader) { calls = ReadCalls(reader, {std::type_index(typeid(Args))...}); }
  bool HasListeners() const { return !calls.empty() || Event<Args...>::HasListeners(); }

 private:
  void RunCalls(void (AuthoredCall::*run)(const void* const*) const, Args&... args) const {
    if (calls.empty()) return;
    const std::array<const void*, sizeof...(Args) + 1> pointers{std::addressof(args)..., nullptr};
    auto present = calls;
    for (const AuthoredCall& call : present) (call.*run)(pointers.data());
  }

  std::vector<AuthoredCall> calls;
};

}  // namespace engine
