#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/time/Routine.h"
#include "game/loot/IAdditionalDrops.h"
#include "game/world/locations/RealmEntity.h"

namespace game {

// Drops money and items from the loot of its location. Also drops the items of all IAdditionalDrops
// that were passed to AddDrops.
class Dropper : public engine::Component, public IInitializable<Location&>, public IDropper {
 public:
  void Initialize(Location& location) override { currentLocation = &location; }
  void AddDrops(IAdditionalDrops& drops) override { additionalDrops.push_back(&drops); }
  void Drop(Player& player);

  static void Describe(engine::Description<Dropper>& d);

 private:
  engine::Routine DropItems(engine::Ref<Player> player);

  engine::Ref<engine::SceneObject> dropPoint;
  float delay = 0;
  float dropEvery = 0;
  float flyPower = 0;
  float currencyDropPower = 1;
  float quantity = 0;
  float quality = 0;
  std::vector<engine::Ref<IAdditionalDrops>> additionalDrops;
  engine::Ref<Location> currentLocation;
};

struct RealmChestData {
  // Play time of the hero at which the current cooldown began. 0 if the chest isn't in cooldown.
  std::int64_t lot = 0;

  static void Describe(engine::Description<RealmChestData>& d);
};

// A chest that is full again after a cooldown. In a location of type Realm, the cooldown also goes
// on after the hero has left. In other locations the chest is full again when the hero enters the
// location the next time.
class RealmChest : public engine::Component,
                   public IInitializable<Location&>,
                   public ISavableEntity<RealmChestData> {
 public:
  using Data = RealmChestData;

  std::string Id() const override { return id; }
  void Initialize(Location& location) override;
  void TryOpen(Player& player);

  Data GetState() const override { return {cooldownHandler->LastTimeStarted()}; }
  void RestoreState(const Data& state) override;

  static void Describe(engine::Description<RealmChest>& d);

 private:
  struct Events {
    engine::AuthoredEvent<> InitializedOpened;
    engine::AuthoredEvent<> InitializedClosed;
    engine::AuthoredEvent<Player&> Opened;
    engine::AuthoredEvent<> CooldownEnded;

    static void Describe(engine::Description<Events>& d);
  };

  void OnCooldownEnded();

  std::string id;
  float cooldownDuration = 300;  // in seconds of play time
  engine::Ref<game::Dropper> dropper;
  Events events;
  std::optional<CooldownHandler> cooldownHandler;
  bool opened = false;
};

}  // namespace game
