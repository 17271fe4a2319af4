#pragma once

#include "engine/object/Tracked.h"

namespace game {

class Goal;
class Location;
class Player;

// Counts the progress of one goal of one player. Each Goal creates its own modules and calls the
// functions below.
class GoalModule : public engine::Tracked {
 public:
  virtual ~GoalModule() = default;

  // Initialize is called when the player takes the quest, Terminate when the quest leaves the quest
  // log.
  void Initialize(Goal& ownGoal);
  void Terminate();

  // BeginTrack is called when the goal's step becomes the current one, EndTrack when another step
  // follows or the quest ends.
  virtual void BeginTrack() {}
  virtual void EndTrack() {}
  // Called when the player hands the quest in.
  virtual void OnQuestFinish() {}

 protected:
  virtual void OnInitialize() {}
  virtual void OnTerminate() {}

  game::Goal& Goal() const { return *goal; }
  Player& Owner() const;
  // The player's current location if it is one of the goal's locations, otherwise null. Always null
  // for a goal without locations.
  const Location* CurrentLocation() const;

 private:
  game::Goal* goal = nullptr;
};

}  // namespace game
