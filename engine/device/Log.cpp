/*
 * Prints messages to stderr, with a prefix for warnings and errors.
 */
#include "engine/device/Log.h"

#include <cstdio>

namespace engine {
namespace {

void Write(const char* kind, std::string_view message) {
  // The length is passed, too, because a string_view needn't end with a zero byte.
  std::fprintf(stderr, "%s%.*s\n", kind, static_cast<int>(message.size()), message.data());
}

}  // namespace

void LogInfo(std::string_view message) { Write("", message); }
void LogWarning(std::string_view message) { Write("warning: ", message); }
void LogError(std::string_view message) { Write("error: ", message); }

}  // namespace engine
