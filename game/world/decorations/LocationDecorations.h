#pragma once

#include <string>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routines.h"
#include "game/foundation/Contracts.h"
#include "game/items/ItemAssetInfo.h"

namespace game {

class Location;
class Player;

// What can be bought for a place, as a buyer sees it.
class IDecorationEntry {
 public:
  virtual ~IDecorationEntry() = default;
  virtual std::string Name() const = 0;
  virtual bool Unlocked() const = 0;
  // Not before those that it stands on.
  virtual bool Available() const = 0;
  virtual const std::vector<ItemAssetInfo>& Price() const = 0;
  // Those that the player's class can use.
  virtual std::vector<ItemAssetInfo> GetFilteredRewards(const Player& player) const = 0;
};

// One piece of scenery. What it shows before and after is wired in content.
class DecorationEntry : public engine::Component, public IDecorationEntry {
 public:
  int Id() const { return id; }
  std::string Name() const override;
  bool Unlocked() const override { return unlocked; }
  bool Available() const override;
  const std::vector<ItemAssetInfo>& Price() const override { return price; }
  std::vector<ItemAssetInfo> GetFilteredRewards(const Player& player) const override;
  // From where it is seen best; may be none.
  engine::Ref<engine::SceneObject> CameraTeleportPoint() const { return cameraTeleportPoint; }

  void Initialize(bool isUnlocked);
  void Unlock();

  static void Describe(engine::Description<DecorationEntry>& d);

 private:
  int id = 0;  // saved; unique over all places
  std::vector<ItemAssetInfo> price;
  std::vector<ItemAssetInfo> rewards;
  std::vector<engine::Ref<DecorationEntry>> requiredEntries;
  engine::Ref<engine::SceneObject> cameraTeleportPoint;
  engine::AuthoredEvent<> InitLockedEvent;
  engine::AuthoredEvent<> InitUnlockedEvent;
  engine::AuthoredEvent<> UnlockedEvent;
  bool unlocked = false;
};

// All that can be bought for its place: the entries below it. Each character has its own.
class LocationDecorations : public engine::Component, public IInitializable<Location&> {
 public:
  void Initialize(Location& location) override;
  const std::string& Name() const { return name; }
  std::vector<IDecorationEntry*> DecorationEntries() const;
  // For its price; shows what has come. False when it can't be had.
  bool TryUnlock(IDecorationEntry& wanted, Player& player);

  static void Describe(engine::Description<LocationDecorations>& d);

 private:
  void Save() const;
  engine::Routine Introduce(engine::Ref<engine::SceneObject> from);

  std::string id = "christmas_decorations";
  std::string name = "Decorations";              // the key of a text
  engine::Ref<engine::SceneObject> cameraPoint;  // the camera looks here while it is active
  int viewDuration = 4;                          // in seconds
  std::vector<DecorationEntry*> entries;         // they go with this object
  std::string savePath;
  engine::RoutineHandle introduction;
};

}  // namespace game
