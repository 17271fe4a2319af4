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

// Runs the work, and waits until the threads that it has started have ended. Use this when a test
// needs their results: the frames of a TestWorld don't wait for threads.
inline void RunWithThreads(const std::function<void()>& work) {
  const auto count = [] {
    using Entries = std::filesystem::directory_iterator;
    return std::distance(Entries("/proc/self/task"), Entries());
  };
  const auto before = count();
  work();
  while (count() > before) std::this_thread::sleep_for(std::chrono::microseconds(100));
}

// Returns a text that tells how often each of the other threads has gone to sleep so far. If two
// calls return the same text, no thread has worked in between. Returns nullopt while one of these
// threads is running.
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

// Waits until all other threads sleep at the same time: by then, all work that the game has started
// in threads is done. Waiting for the threads to end isn't possible, since the threads of the
// graphics driver never end.
inline void WaitForThreads() {
  const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
  for (auto sleep = SleepOfOtherThreads();;) {
    const auto before = std::exchange(sleep, SleepOfOtherThreads());
    if (sleep && sleep == before) return;
    if (std::chrono::steady_clock::now() > end)
      throw std::runtime_error("another thread never comes to rest");
    std::this_thread::sleep_for(std::chrono::microseconds(100));
  }
}

// Runs frames until the condition is met, and returns false if that takes too long. Pauses after
// each frame: otherwise all frames would be over before the thread that the test waits for has done
// its work.
inline bool RunUntil(const std::function<bool()>& happens, const std::function<void()>& frames) {
  for (int i = 0; i < 10'000 && !happens(); ++i) {
    frames();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return happens();
}

}  // namespace engine
