#pragma once

namespace engine {
class App;
}

namespace game {

// Simulates heroes from the first level to the last, some who play carefully and some who don't.
// Prints what they find, wear, earn and buy on the way, and how many hours it takes. Runs for some
// minutes.
void PrintProgression(engine::App& app);

}  // namespace game
