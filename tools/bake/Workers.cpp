/*
 * Shares numbered jobs among threads through one atomic counter: each thread takes the next number
 * until none is left, so a slow job doesn't hold up the others.
 */
#include "tools/bake/Workers.h"

#include <algorithm>
#include <atomic>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

namespace bake {

void OnAllCores(std::size_t count, const std::function<void(std::size_t)>& work) {
  std::atomic<std::size_t> next = 0;
  std::exception_ptr failure;
  std::mutex failureGuard;
  auto run = [&] {
    for (std::size_t i; (i = next++) < count;) {
      try {
        work(i);
      } catch (...) {
        std::lock_guard lock(failureGuard);
        if (!failure) failure = std::current_exception();
      }
    }
  };
  {
    // The threads are joined at the end of this block, before `failure` is read.
    std::vector<std::jthread> threads;
    std::size_t cores = std::max(1u, std::thread::hardware_concurrency());
    for (std::size_t i = 1; i < std::min(cores, count); ++i) threads.emplace_back(run);
    run();
  }
  if (failure) std::rethrow_exception(failure);
}

}  // namespace bake
