/*
 * Points the process's error descriptor at /dev/null and later back, so output written past the C
 * stream is silenced too.
 */
#include "engine/device/SilencedStderr.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdio>

namespace engine {

SilencedStderr::SilencedStderr() {
  std::fflush(stderr);
  output = dup(STDERR_FILENO);
  if (output < 0) return;
  if (int nowhere = open("/dev/null", O_WRONLY); nowhere >= 0) {
    dup2(nowhere, STDERR_FILENO);
    close(nowhere);
  }
}

SilencedStderr::~SilencedStderr() {
  if (output < 0) return;
  // Empties the buffer while the descriptor still leads to /dev/null.
  std::fflush(stderr);
  dup2(output, STDERR_FILENO);
  close(output);
}

}  // namespace engine
