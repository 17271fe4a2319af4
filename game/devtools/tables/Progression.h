#pragma once

namespace engine {
class App;
}

namespace game {

// Two heroes on their way from the first level to the last, a careful one and a lazy one: what they
// find, wear, earn and buy, and how long it takes. Some minutes' work.
void PrintProgression(engine::App& app);

}  // namespace game
