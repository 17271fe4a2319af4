#pragma once

#include <cstddef>
#include <functional>

namespace bake {

// Calls work(0) … work(count - 1) on all cores, in no certain order, and returns when all are done.
// The first exception is thrown again here.
void OnAllCores(std::size_t count, const std::function<void(std::size_t)>& work);

}  // namespace bake
