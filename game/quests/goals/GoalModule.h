#pragma once

#include "engine/object/Tracked.h"

namespace game {

class Goal;
class Location;
class Player;

// Counts the progress of one goal of one player. Goals make their own and tell them when to begin
// and when to stop.
class GoalModule : public engine::Tracked {
 public:
  virtual ~GoalModule() = default;

  // When its quest is taken, and when that leaves the player's log.
  void Initialize(Goal& ownGoal);
  void Terminate();

  // When its step becomes the current one, and when it no longer is.
  virtual void BeginTrack() {}
  virtual void EndTrack() {}
  // When the player hands the quest in.
  virtual void OnQuestFinish() {}

 protected:
  virtual void OnInitialize() {}
  virtual void OnTerminate() {}

  game::Goal& Goal() const { return *goal; }
  Player& Owner() const;
  // Where the player is, if the goal can be done there; null elsewhere.
  const Location* CurrentLocation() const;

 private:
  game::Goal* goal = nullptr;
};

}  // namespace game
