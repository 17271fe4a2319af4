#pragma once

namespace engine {
class App;
}

namespace game {

// Of each resource: where it comes from, and what wants it. Below, what a death costs.
void PrintResources(engine::App& app);

}  // namespace game
