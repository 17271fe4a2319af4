#pragma once

#include <coroutine>
#include <type_traits>

#include "engine/object/Tracked.h"

namespace engine {

// A coroutine outlives the call that starts it, so a reference or a lambda's captures would
// dangle. The only reference allowed is the object whose method it is.
//
// In a statement that waits, g++ 12 destroys some temporaries twice: a lambda that copies what owns
// memory, a struct without a constructor, an object that ?: makes. Name them on the line before.
template <class... Params>
inline constexpr bool safeForCoroutine = (!std::is_reference_v<Params> && ...);
template <class First, class... Rest>
inline constexpr bool safeForCoroutine<First, Rest...> =
    (!std::is_reference_v<First> ||
     std::is_base_of_v<Tracked, std::remove_cvref_t<First>>)&&(!std::is_reference_v<Rest> && ...);

}  // namespace engine

// Names the promise of a coroutine type and refuses parameters by reference.
#define ENGINE_COROUTINE(...)                                                                     \
  static_assert(engine::safeForCoroutine<Params...>,                                              \
                "a coroutine takes its parameters by value and is never a lambda with captures"); \
  using promise_type = typename __VA_ARGS__::promise_type
