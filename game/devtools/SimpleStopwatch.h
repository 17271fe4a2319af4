#pragma once

#include <chrono>
#include <functional>
#include <string>

namespace game::Testing {

// Measures the time from its construction to its destruction, and prints it. To measure a block of
// code, create a SimpleStopwatch at the top of the block.
class SimpleStopwatch {
 public:
  using Clock = std::chrono::steady_clock;
  using PrintTo = std::function<void(const std::string&)>;

  // Prints to the log.
  explicit SimpleStopwatch(std::string ownName = "");
  // An empty ownPrintTo prints nothing.
  SimpleStopwatch(std::string ownName, PrintTo ownPrintTo)
      : name(std::move(ownName)), printTo(std::move(ownPrintTo)) {}
  ~SimpleStopwatch() {
    if (isRunning) Dispose();
  }
  SimpleStopwatch(const SimpleStopwatch&) = delete;
  SimpleStopwatch& operator=(const SimpleStopwatch&) = delete;

  // Stops the stopwatch and prints its time. Another call prints the same time again.
  void Dispose();

  // Hours, minutes and seconds, such as 00:00:01.2500000. Longer times begin with the days:
  // 2.03:00:00.
  static std::string ToString(Clock::duration time);

 private:
  Clock::time_point start = Clock::now();
  Clock::duration elapsed{};
  bool isRunning = true;
  std::string name;
  PrintTo printTo;
};

}  // namespace game::Testing
