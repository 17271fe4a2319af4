#pragma once

#include <chrono>
#include <filesystem>
#include <functional>
#include <iterator>
#include <thread>

namespace engine {

// Waits for the threads that the work has started, too: the test's clock doesn't.
inline void RunWithThreads(const std::function<void()>& work) {
  const auto count = [] {
    using Entries = std::filesystem::directory_iterator;
    return std::distance(Entries("/proc/self/task"), Entries());
  };
  const auto before = count();
  work();
  while (count() > before) std::this_thread::sleep_for(std::chrono::microseconds(100));
}

// For what threads do beside the frames, which would be through before. False when it never
// happens.
inline bool RunUntil(const std::function<bool()>& happens, const std::function<void()>& frames) {
  for (int i = 0; i < 10'000 && !happens(); ++i) {
    frames();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return happens();
}

}  // namespace engine
