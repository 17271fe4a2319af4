#pragma once

#include <string>
#include <vector>

namespace engine {
class App;
}

namespace game {

class Player;

// The result of one service of the smith: the gear score before and after. If the service uses up
// several pieces, "before" is the score of the best one. If it makes a new piece out of materials,
// "before" is the score that the same piece has when it is found as loot.
struct SmithsWork {
  std::string service;
  std::string recipe;  // key of the recipe's asset; empty if the service has no recipe
  float before = 0;
  float after = 0;
};

// Tries each of the smith's services once, with gear that a hero of this level can find. The pieces
// are random, so another call gives other results.
std::vector<SmithsWork> TrySmith(engine::App& app, Player& hero, int lvl);

// Prints the average results for levels from 1 to 200.
void PrintSmith(engine::App& app);

}  // namespace game
