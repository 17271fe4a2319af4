#pragma once

namespace engine {
class App;
}

namespace game {

// What an hour brings at each level, and how many minutes of play things cost then.
void PrintTrade(engine::App& app);
// The part of it that a death costs, in the gear of each rarity.
void PrintDeaths(engine::App& app);

}  // namespace game
