#pragma once

#include <chrono>
#include <functional>
#include <string>

namespace game::Testing {

// Measures how long a block of code takes: made at its top, it prints a line at its end.
class SimpleStopwatch {
 public:
  using Clock = std::chrono::steady_clock;
  using PrintTo = std::function<void(const std::string&)>;

  // Prints to the log.
  explicit SimpleStopwatch(std::string ownName = "");
  // Nothing when there is nowhere to print to.
  SimpleStopwatch(std::string ownName, PrintTo ownPrintTo)
      : name(std::move(ownName)), printTo(std::move(ownPrintTo)) {}
  ~SimpleStopwatch() {
    if (isRunning) Dispose();
  }
  SimpleStopwatch(const SimpleStopwatch&) = delete;
  SimpleStopwatch& operator=(const SimpleStopwatch&) = delete;

  // Stops and prints. Again, it prints the same time again.
  void Dispose();

  // 00:00:01.2500000, after days if there are any.
  static std::string ToString(Clock::duration time);

 private:
  Clock::time_point start = Clock::now();
  Clock::duration elapsed{};
  bool isRunning = true;
  std::string name;
  PrintTo printTo;
};

}  // namespace game::Testing
