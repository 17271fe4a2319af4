#pragma once

#include <string_view>

#include "engine/App.h"

namespace game {

// Numbers to look at whenever content changes, printed without any window. Null for an option that
// names none.
using PrintTable = void (*)(engine::App& app, const engine::App::Options& options);
PrintTable FindTable(std::string_view option);

// The table's own way through the start-up: everything in a folder that is gone afterwards.
int Print(PrintTable table, engine::App::Options options);

}  // namespace game
