#pragma once

#include <cstddef>
#include <functional>

namespace bake {

// A parallel for: calls work(0) to work(count - 1) on all cores, in any order, and returns when all
// of them are done. If calls throw exceptions, the first of these is thrown again here.
void OnAllCores(std::size_t count, const std::function<void(std::size_t)>& work);

}  // namespace bake
