#pragma once

namespace engine {
class App;
}

namespace game {

// Prints how many basic attacks it takes to kill an ordinary monster, and how many of its attacks
// kill the hero. Covers the first twenty levels, with the starting gear and with gear that can be
// found at these levels.
void PrintBalance(engine::App& app);
// Prints the numbers of PrintBalance for levels up to the highest, with the passive tree learned.
void PrintGrowth(engine::App& app);

}  // namespace game
