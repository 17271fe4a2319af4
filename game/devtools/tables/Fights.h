#pragma once

namespace engine {
class App;
}

namespace game {

// How many ordinary blows it takes: the first twenty levels in what one begins with and finds.
void PrintBalance(engine::App& app);
// The same up to the last level, with the passive tree learned.
void PrintGrowth(engine::App& app);

}  // namespace game
