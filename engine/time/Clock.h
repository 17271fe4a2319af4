#pragma once

#include <algorithm>
#include <cstdint>

namespace engine {

// Measures the time that the game runs by. Scaled time stands still while the game is paused; real
// time never does. Both change only at the beginning of a frame, so that they are the same for all
// code that runs within it. Physics runs in steps of a fixed length. Their time is computed from
// the number of steps, so that rounding errors can't add up.
class Clock {
 public:
  static constexpr double stepLength = 0.02;

  // Begins a frame that took this many real seconds. Scaled time moves on by longestFrame at most:
  // a frame can take much longer while the window is dragged or a debugger has stopped the program.
  void BeginFrame(double realSeconds);
  // Begins the next physics step that is due in this frame. Returns false if none is due.
  bool BeginStep();

  // 0 pauses, 1 is normal speed.
  void SetScale(double newScale) { scale = newScale; }
  double Scale() const { return scale; }

  // Seconds since the previous frame.
  float Delta() const { return static_cast<float>(delta); }
  float RealDelta() const { return static_cast<float>(realDelta); }
  // Seconds since the program was started.
  double Time() const { return time; }
  double RealTime() const { return realTime; }

  static constexpr float StepDelta() { return static_cast<float>(stepLength); }
  std::int64_t Steps() const { return steps; }
  double StepTime() const { return static_cast<double>(steps) * stepLength; }
  // How far the current frame lies between the last two physics steps, from 0 to 1. Drawing uses it
  // to interpolate positions. The limit of 1 is for pauses: if one begins in the middle of a frame,
  // steps that were still due stay in "unspent", which can then be longer than a step. Without the
  // limit, bodies that have just landed would be drawn inside the ground.
  float InterpolationAlpha() const {
    return static_cast<float>(std::min(unspent / stepLength, 1.0));
  }
  // The number of physics steps that a wait of this many seconds takes. Allows for rounding errors:
  // 0.1 s is five steps, not six.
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
