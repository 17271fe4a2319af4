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

// Knows which seasonal events are active for the current player. Determines them once, as soon as
// the network time is known. Until then, no event is active. An event that ends while the player is
// in the game stays active until the player leaves the game.
class GameEventHandler : public engine::Component,
                         public IPlayerView,
                         public SceneSingleton<GameEventHandler> {
 public:
  // False if the scene has no GameEventHandler.
  static bool IsActive(const EventAsset& event);

  void Initialize(Player& player) override;

  const std::vector<std::unique_ptr<GameEvent>>& ActiveEvents() const { return activeEvents; }
  bool IsEventActive(const EventAsset& event) const;
  engine::Event<const EventAsset&, bool> EventStatusChanged;
  // Whether the player can claim a reward of an active event.
  bool IsRewardWaiting() const;
  // Raised when the active events are known, and when the player makes progress or claims a reward.
  engine::Event<> Changed;

  static void Describe(engine::Description<GameEventHandler>& d);

 private:
  void CreateActiveEvents(std::int64_t networkTime);
  void OnProgress();
  void SaveActiveEvents();
  void OnItemPickedUp(Item& item, engine::Vector2 position);

  engine::AssetFolder<EventAsset> events;
  std::vector<std::unique_ptr<GameEvent>> activeEvents;
  std::string saveKey;  // empty before the player is known
};

// Raises one of two events when its object awakes, depending on whether the seasonal event is
// active. The listeners of both events are set in content files (JSON).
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
