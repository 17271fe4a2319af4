#pragma once

#include "engine/App.h"

namespace game {

// Of each thing: how much an hour brings, where it comes from, and what it is for. Below, what a
// death costs.
void PrintResources(engine::App& app, const engine::App::Options& options);

}  // namespace game
