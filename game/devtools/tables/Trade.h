#pragma once

namespace engine {
class App;
}

namespace game {

class Player;

// What a hero earns in an hour of play. "sold" is the gold for selling everything that the hero
// finds. "substance" is the magic substance for melting the gear among the finds. A hero gets only
// one of the two for the same piece.
struct Income {
  int lvl = 1;
  double gold = 0, sold = 0, crystals = 0, substance = 0;

  // The whole income in gold, if the hero sells all finds.
  double All() const;
};
Income GetIncome(engine::App& app, Player& hero, int lvl);

// Prints the income at several levels, and how many minutes of play various things cost at each
// level.
void PrintTrade(engine::App& app);
// Prints only how many minutes of play a death costs with gear of each rarity.
void PrintDeaths(engine::App& app);

}  // namespace game
