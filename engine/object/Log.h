// What the program says to its developers. Players are told things in the game.
#pragma once

#include <string_view>

#include "engine/object/Event.h"

namespace engine {

enum class LogKind { Info, Warning, Error };

void LogInfo(std::string_view message);
void LogWarning(std::string_view message);
void LogError(std::string_view message);

// Hears everything, printed or not.
extern Event<LogKind, std::string_view> LogWritten;
// Whether it is printed too. On at first.
void PrintLog(bool on);
// Prints it to the end, whatever is said of it later: for those who work on the program.
void AlwaysPrintLog();

}  // namespace engine
