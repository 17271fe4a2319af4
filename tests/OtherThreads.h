#pragma once

#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <functional>
#include <iterator>
#include <optional>
#include <stdexcept>
#include <string>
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

// How often each other thread has gone to sleep so far. None while one is at work.
inline std::optional<std::string> SleepOfOtherThreads() {
  std::string sleep;
  for (const auto& thread : std::filesystem::directory_iterator("/proc/self/task")) {
    if (thread.path().filename() == std::to_string(gettid())) continue;
    std::ifstream status(thread.path() / "status");
    for (std::string line; std::getline(status, line);) {
      if (line.starts_with("State:") && line.find("S (sleeping)") == line.npos) return std::nullopt;
      if (line.find("ctxt_switches") != line.npos) sleep += line + "\n";
    }
  }
  return sleep;
}

// Until all other threads sleep at once. Those of the graphics driver never end, but what the game
// has begun is done then.
inline void WaitForThreads() {
  const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
  for (auto sleep = SleepOfOtherThreads();;) {
    const auto before = std::exchange(sleep, SleepOfOtherThreads());
    if (sleep && sleep == before) return;
    if (std::chrono::steady_clock::now() > end) throw std::runtime_error("a thread works for ever");
    std::this_thread::sleep_for(std::chrono::microseconds(100));
  }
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
