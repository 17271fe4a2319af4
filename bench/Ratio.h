#pragma once

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <functional>
#include <vector>

namespace bench {

// Returns how many seconds one call takes. Measures several rounds of many calls each and uses the
// fastest round, because other programs on the machine can only make a round slower.
inline double Seconds(const std::function<void()>& call, double roundSeconds = 0.02) {
  using Clock = std::chrono::steady_clock;
  auto measure = [&call](int calls) {
    auto start = Clock::now();
    for (int i = 0; i < calls; ++i) call();
    return std::chrono::duration<double>(Clock::now() - start).count();
  };
  int calls = 1;
  while (measure(calls) < roundSeconds) calls *= 2;
  double fastest = measure(calls);
  for (int i = 0; i < 15; ++i) fastest = std::min(fastest, measure(calls));
  return fastest / calls;
}

// The exit code for main. Becomes 1 when a value is larger than its aim.
inline int result = 0;

inline void Print(const char* what, double value, double aim) {
  const bool missed = value > aim;
  if (missed) result = 1;
  std::printf("%-72s %7.2f   (aim: at most %g)%s\n", what, value, aim, missed ? "   MISSED" : "");
}

// Prints `seconds` divided by `baseline`: 2 means that the measured code takes twice as long as the
// baseline.
inline void PrintRatio(const char* what, double seconds, double baseline, double aim) {
  Print(what, seconds / baseline, aim);
}

}  // namespace bench
