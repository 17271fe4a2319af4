#pragma once

#include "engine/App.h"

namespace game {

// Prints for each item how many of it a player gets in an hour, where it comes from, and what it is
// used for. Then prints what a death costs.
void PrintResources(engine::App& app, const engine::App::Options& options);

}  // namespace game
