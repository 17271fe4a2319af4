// Messages for developers. What players need to know is shown in the game instead.
#pragma once

#include <string_view>

#include "engine/object/Event.h"

namespace engine {

enum class LogKind { Info, Warning, Error };

void LogInfo(std::string_view message);
void LogWarning(std::string_view message);
void LogError(std::string_view message);
// Logs the exception that is being handled, as an error. Call it in a catch block only. "where"
// says what has thrown the exception, for example "a method of Gate".
void LogException(std::string_view where);

// Raised for every message, even while printing is off. Messages that a listener of this event
// causes are only printed.
extern Event<LogKind, std::string_view> LogWritten;
// Turns printing to the standard error output on or off. It is on when the program starts.
void PrintLog(bool on);
// Turns printing on until the program ends: later calls of PrintLog don't turn it off. For
// development.
void AlwaysPrintLog();

}  // namespace engine
