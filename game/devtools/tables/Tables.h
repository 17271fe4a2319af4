#pragma once

#include <string_view>

#include "engine/App.h"

namespace game {

// A function that prints numbers about the game's balance. Developers check them whenever content
// files change. FindTable returns the function for a command line option, or null if there is none.
using PrintTable = void (*)(engine::App& app, const engine::App::Options& options);
PrintTable FindTable(std::string_view option);

// Starts the game without a window, prints the table, and ends. Saves go into a temporary folder,
// so the player's own aren't touched.
int Print(PrintTable table, engine::App::Options options);

}  // namespace game
