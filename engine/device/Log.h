// What the program says to its developers. Players are told things in the game.
#pragma once

#include <string_view>

namespace engine {

enum class LogKind { Info, Warning, Error };

void LogInfo(std::string_view message);
void LogWarning(std::string_view message);
void LogError(std::string_view message);

}  // namespace engine
