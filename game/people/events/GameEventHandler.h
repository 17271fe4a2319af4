#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/AssetFolder.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/characters/actors/IPlayerView.h"
#include "game/foundation/Singleton.h"

namespace game {

class EventAsset;
class GameEvent;
class Item;

// Knows the seasons that are on for the player who has just come in. The network's calendar says
// so, once: until it answers there are none, and one that ends meanwhile stays to the end of the
// visit.
class GameEventHandler : public engine::Component,
                         public IPlayerView,
                         public SceneSingleton<GameEventHandler> {
 public:
  // False where nobody knows of seasons.
  static bool IsActive(const EventAsset& event);

  void Initialize(Player& player) override;

  const std::vector<std::unique_ptr<GameEvent>>& ActiveEvents() const { return activeEvents; }
  bool IsEventActive(const EventAsset& event) const;
  engine::Event<const EventAsset&, bool> EventStatusChanged;
  // Something earned can be taken, as long as its season is on.
  bool IsRewardWaiting() const;
  // A season has begun for the player, or he has come farther in one, or taken something.
  engine::Event<> Changed;

  static void Describe(engine::Description<GameEventHandler>& d);

 private:
  void CreateActiveEvents(std::int64_t networkTime);
  void OnProgress();
  void SaveActiveEvents();
  void OnItemPickedUp(Item& item, engine::Vector2 position);

  engine::AssetFolder<EventAsset> events;
  std::vector<std::unique_ptr<GameEvent>> activeEvents;
  std::string saveKey;  // none before there is a player
};

// Raises one of two events of content when it wakes.
class EventChecker : public engine::Component {
 public:
  void Check();

  static void Describe(engine::Description<EventChecker>& d);

 protected:
  void Awake() override { Check(); }

 private:
  engine::Ref<EventAsset> gameEvent;
  engine::AuthoredEvent<> activeCallback;
  engine::AuthoredEvent<> inactiveCallback;
};

}  // namespace game
