#pragma once

#include <string>
#include <vector>

namespace engine {
class App;
}

namespace game {

class Player;

// A piece of gear that somebody has worked on, once, and how good it was before and after. Of
// several that were used up, before is the best; for a new one it is what one could have found
// instead.
struct SmithsWork {
  std::string service;
  std::string recipe;  // the key of its asset; empty for a service that has none
  float before = 0;
  float after = 0;
};

// Everything that the smith does, with pieces as a hero of this level finds them. Another time
// chance gives others.
std::vector<SmithsWork> TrySmith(engine::App& app, Player& hero, int lvl);

// The same on average, from level 1 to 200.
void PrintSmith(engine::App& app);

}  // namespace game
