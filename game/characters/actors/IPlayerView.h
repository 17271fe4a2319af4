#pragma once

namespace game {

class Player;

// Implemented by parts of the game's user interface that show or control something of the hero.
// GameUI finds all of them, also on inactive objects, and calls Initialize before play begins.
class IPlayerView {
 public:
  virtual ~IPlayerView() = default;
  virtual void Initialize(Player& player) = 0;
};

}  // namespace game
