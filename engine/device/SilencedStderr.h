#pragma once

namespace engine {

// Discards everything that is written to the terminal's error output while this object exists. Use
// it around calls of libraries that print an error, such as a missing sound card, although the game
// reports the error itself.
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
