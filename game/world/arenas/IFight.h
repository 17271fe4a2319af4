#pragma once

#include <vector>

namespace game {

class MobCharacter;

// The state of a fight that the hero has to win before the way forward opens. EnemiesLeft shows it
// to the player.
class IFight {
 public:
  virtual ~IFight() = default;
  // Whether the fight has begun and isn't won yet. This default implementation also returns false
  // during a pause between two rounds, because no enemies are left then.
  virtual bool GoesOn() const { return Left() > 0; }
  // The first round has the number 1. As soon as a round is won, this is the number of the next
  // one.
  virtual int CurrentRound() const { return 1; }
  virtual int RoundCount() const { return 1; }
  // The number of enemies that have to be beaten in this round: those alive and those still to
  // come.
  virtual int Left() const = 0;
  // The living enemies that have already appeared.
  virtual std::vector<MobCharacter*> Foes() const = 0;
};

}  // namespace game
