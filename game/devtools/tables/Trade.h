#pragma once

namespace engine {
class App;
}

namespace game {

class Player;

// What an hour brings to a hero who sells what falls, or melts it.
struct Income {
  int lvl = 1;
  double gold = 0, sold = 0, crystals = 0, substance = 0;

  // In gold, with everything sold.
  double All() const;
};
Income GetIncome(engine::App& app, Player& hero, int lvl);

// The same at each level, and how many minutes of play things cost then.
void PrintTrade(engine::App& app);
// The part of it that a death costs, in the gear of each rarity.
void PrintDeaths(engine::App& app);

}  // namespace game
