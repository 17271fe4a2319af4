#include "engine/object/Log.h"

#include <cstdio>
#include <exception>
#include <string>
#include <utility>

namespace engine {

Event<LogKind, std::string_view> LogWritten;

namespace {

bool printed = true;
bool always = false;

void Write(LogKind kind, const char* prefix, std::string_view message) {
  if (printed) {
    std::fprintf(stderr, "%s%.*s\n", prefix, static_cast<int>(message.size()), message.data());
  }
  // If a listener of LogWritten throws, its exception is logged, too. Don't call the listener again
  // then, because it would throw again and again.
  thread_local bool isRaising = false;
  if (std::exchange(isRaising, true)) return;
  LogWritten(kind, message);
  isRaising = false;
}

}  // namespace

void LogInfo(std::string_view message) { Write(LogKind::Info, "", message); }
void LogWarning(std::string_view message) { Write(LogKind::Warning, "warning: ", message); }
void LogError(std::string_view message) { Write(LogKind::Error, "error: ", message); }

void LogException(std::string_view where) {
  try {
    throw;
  } catch (const std::exception& error) {
    LogError(std::string(where) + ": " + error.what());
  } catch (...) {
    LogError(std::string(where) + ": unknown exception");
  }
}

void PrintLog(bool on) { printed = on || always; }
void AlwaysPrintLog() { printed = always = true; }

}  // namespace engine
