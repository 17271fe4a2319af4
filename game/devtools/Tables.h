#pragma once

#include <string_view>

#include "engine/App.h"

namespace game {

// Numbers to look at whenever content changes, printed without any window. Null for a name
// that is none of "--balance", "--loot" and "--resources".
using PrintTable = void (*)(engine::App& app);
PrintTable FindTable(std::string_view option);

// The table's own way through the start-up: everything in a folder that is gone afterwards.
int Print(PrintTable table, engine::App::Options options);

}  // namespace game
