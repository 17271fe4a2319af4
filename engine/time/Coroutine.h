#pragma once

#include <coroutine>
#include <type_traits>

#include "engine/object/Tracked.h"

namespace engine {

// Whether a coroutine may have these parameters. A coroutine outlives the call that starts it, so a
// reference or the captures of a lambda would dangle. There is one exception: the first parameter
// may refer to a Tracked object, because in a method it is the object on which the method is
// called.
//
// In a statement with co_yield or co_await, g++ 12 destroys some temporaries twice: lambdas with
// captures that own memory, structs without a constructor, and objects created by the operator ?:.
// Create such objects as local variables on the line before.
template <class... Params>
inline constexpr bool safeForCoroutine = (!std::is_reference_v<Params> && ...);
template <class First, class... Rest>
inline constexpr bool safeForCoroutine<First, Rest...> =
    (!std::is_reference_v<First> ||
     std::is_base_of_v<Tracked, std::remove_cvref_t<First>>)&&(!std::is_reference_v<Rest> && ...);

}  // namespace engine

// For std::coroutine_traits: defines the promise type of a coroutine, and refuses to compile
// coroutines with parameters by reference.
#define ENGINE_COROUTINE(...)                                                                     \
  static_assert(engine::safeForCoroutine<Params...>,                                              \
                "a coroutine takes its parameters by value and is never a lambda with captures"); \
  using promise_type = typename __VA_ARGS__::promise_type
