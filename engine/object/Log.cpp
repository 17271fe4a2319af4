#include "engine/object/Log.h"

#include <cstdio>

namespace engine {

Event<LogKind, std::string_view> LogWritten;

namespace {

bool printed = true;
bool always = false;

void Write(LogKind kind, const char* prefix, std::string_view message) {
  if (printed) {
    std::fprintf(stderr, "%s%.*s\n", prefix, static_cast<int>(message.size()), message.data());
  }
  LogWritten(kind, message);
}

}  // namespace

void LogInfo(std::string_view message) { Write(LogKind::Info, "", message); }
void LogWarning(std::string_view message) { Write(LogKind::Warning, "warning: ", message); }
void LogError(std::string_view message) { Write(LogKind::Error, "error: ", message); }
void PrintLog(bool on) { printed = on || always; }
void AlwaysPrintLog() { printed = always = true; }

}  // namespace engine
