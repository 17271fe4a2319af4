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

// A player's progress in a seasonal event, as it is saved.
struct EventData {
  int p = 0;                       // progress
  std::vector<std::string> rrids;  // ids of the rewards that the player has claimed
  // The year in which the event began. Save files without this field can only come from 2026, the
  // first year with events.
  int y = 2026;

  static void Describe(engine::Description<EventData>& d);
};

struct EventReward {
  const EventRewardAsset& asset;
  bool received = false;
};

// An active seasonal event with the player's progress in it.
class GameEvent : public engine::Tracked {
 public:
  // Ignores the saved data if they are from an earlier year.
  GameEvent(const EventAsset& definition, const EventData& data);

  const EventAsset& Asset() const { return asset; }
  int Progress() const { return progress; }
  int MaxProgress() const;
  const std::vector<EventReward>& Rewards() const { return rewards; }
  EventData GetData() const;
  // Whether the player can claim the reward now.
  bool IsWaiting(const EventReward& reward) const;

  void AddProgress(int amount);
  // If this is the item that the event counts, adds to the progress, and shows the gained progress
  // as a text at this position.
  void OnItemPickedUp(const Item& item, engine::Vector2 position);
  void TryClaimReward(int index, Player& player);

  engine::Event<> ProgressChangedEvent;
  engine::Event<> RewardReceivedEvent;

 private:
  const EventAsset& asset;
  int progress = 0;
  std::vector<EventReward> rewards;
};

}  // namespace game
