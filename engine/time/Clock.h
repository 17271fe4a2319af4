#pragma once

#include <algorithm>
#include <cstdint>

namespace engine {

// The time that the game runs by. Scaled time stands still while the game is paused, real time
// never does. Both move once a frame, so that all who ask within a frame agree. Physics moves in
// steps of a fixed length, counted rather than summed.
class Clock {
 public:
  static constexpr double stepLength = 0.02;

  // Begins a frame that took this many real seconds. For the scaled time, a frame longer
  // than the limit (a dragged window, a debugger) counts as the limit.
  void BeginFrame(double realSeconds);
  // Begins the next physics step that is due in this frame; false when there is none.
  bool BeginStep();

  // 0 pauses, 1 is normal speed.
  void SetScale(double newScale) { scale = newScale; }
  double Scale() const { return scale; }

  // Seconds since the frame before.
  float Delta() const { return static_cast<float>(delta); }
  float RealDelta() const { return static_cast<float>(realDelta); }
  // Seconds since the start.
  double Time() const { return time; }
  double RealTime() const { return realTime; }

  static constexpr float StepDelta() { return static_cast<float>(stepLength); }
  std::int64_t Steps() const { return steps; }
  double StepTime() const { return static_cast<double>(steps) * stepLength; }
  // How far the frame lies between the last two steps, from 0 to 1. For drawing. A pause that
  // starts within a frame leaves more than one step unspent; without the limit, bodies that have
  // just landed would be drawn inside the ground.
  float InterpolationAlpha() const {
    return static_cast<float>(std::min(unspent / stepLength, 1.0));
  }
  // The number of steps that a wait of this many seconds takes: 0.1 s is five, not six.
  static std::int64_t StepsIn(double seconds);

  std::int64_t Frames() const { return frames; }

 private:
  static constexpr double longestFrame = 0.25;

  double scale = 1;
  double time = 0;
  double delta = 0;
  double realTime = 0;
  double realDelta = 0;
  double unspent = 0;
  std::int64_t steps = 0;
  std::int64_t frames = 0;
};

}  // namespace engine
