#pragma once

#include <vector>

namespace game {

class MobCharacter;

// A fight that the player has to win before he can go on, for whoever tells him how it stands.
class IFight {
 public:
  virtual ~IFight() = default;
  // From its beginning until all rounds are won.
  virtual bool GoesOn() const { return Left() > 0; }
  // From 1. After one that is won, the next.
  virtual int CurrentRound() const { return 1; }
  virtual int RoundCount() const { return 1; }
  // Who has to be beaten yet in this round, there or still to come.
  virtual int Left() const = 0;
  // Those of them who are there.
  virtual std::vector<MobCharacter*> Foes() const = 0;
};

}  // namespace game
