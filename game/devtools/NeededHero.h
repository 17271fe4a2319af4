#pragma once

#include <stdexcept>

#include "game/characters/actors/Player.h"

namespace game {

// Returns the hero for a developer's tool that can't work without one. If there is no hero, the
// exception tells the developer how to begin with one.
inline Player& NeededHero() {
  Player* hero = Player::Current();
  if (!hero) {
    throw std::runtime_error(
        R"(there is no hero; begin with "show devtools/start_warrior" and "wait 1.5")");
  }
  return *hero;
}

}  // namespace game
