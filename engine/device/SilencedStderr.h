#pragma once

namespace engine {

// Discards everything that is written to the terminal's error output while this object exists. Use
// it around calls of libraries that print errors there which the game detects and reports itself,
// such as a missing sound card.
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
