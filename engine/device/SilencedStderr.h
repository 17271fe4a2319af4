#pragma once

namespace engine {

// While it lives, nothing is written to the terminal's error output. For calls of libraries that
// complain there about what the game finds out and says itself, such as a missing sound card.
class SilencedStderr {
 public:
  SilencedStderr();
  ~SilencedStderr();
  SilencedStderr(const SilencedStderr&) = delete;
  SilencedStderr& operator=(const SilencedStderr&) = delete;

 private:
  int output;
};

}  // namespace engine
