#pragma once

namespace game {

class Player;

// A part of the game's screen that shows something of the player, or works for him. The interface
// finds all of them, hidden ones too, and hands them the player before play begins.
class IPlayerView {
 public:
  virtual ~IPlayerView() = default;
  virtual void Initialize(Player& player) = 0;
};

}  // namespace game
