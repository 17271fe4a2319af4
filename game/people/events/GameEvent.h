#pragma once

#include <string>
#include <vector>

#include "engine/object/Event.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

class EventAsset;
class Item;
class Player;
struct EventRewardAsset;

// How far a player has come in a season, as it is saved.
struct EventData {
  int p = 0;                       // progress
  std::vector<std::string> rrids;  // ids of the rewards that were received
  int y = 2026;                    // in which it began; older saves don't say, and know only one

  static void Describe(engine::Description<EventData>& d);
};

// One step of a season.
struct EventReward {
  const EventRewardAsset& asset;
  bool received = false;
};

// A season that is on.
class GameEvent : public engine::Tracked {
 public:
  // What was reached in an earlier year doesn't count.
  GameEvent(const EventAsset& definition, const EventData& data);

  const EventAsset& Asset() const { return asset; }
  int Progress() const { return progress; }
  int MaxProgress() const;
  const std::vector<EventReward>& Rewards() const { return rewards; }
  EventData GetData() const;
  // Whether it is earned, and not received yet.
  bool IsWaiting(const EventReward& reward) const;

  void AddProgress(int amount);
  // Counts what belongs to the season, and says so where it was found.
  void OnItemPickedUp(const Item& item, engine::Vector2 position);
  // Nothing unless it is waiting.
  void TryClaimReward(int index, Player& player);

  engine::Event<> ProgressChangedEvent;
  engine::Event<> RewardReceivedEvent;

 private:
  const EventAsset& asset;
  int progress = 0;
  std::vector<EventReward> rewards;
};

}  // namespace game
