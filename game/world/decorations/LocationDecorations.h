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

// A decoration that can be bought for a location, as the DecorationPanel shows it.
class IDecorationEntry {
 public:
  virtual ~IDecorationEntry() = default;
  virtual std::string Name() const = 0;
  virtual bool Unlocked() const = 0;
  // False while other decorations have to be bought first.
  virtual bool Available() const = 0;
  virtual const std::vector<ItemAssetInfo>& Price() const = 0;
  // Leaves out the rewards that the hero's class can't use.
  virtual std::vector<ItemAssetInfo> GetFilteredRewards(const Player& player) const = 0;
};

// A piece of scenery that can be bought. The content files (JSON) connect its events with the
// objects that are visible before and after the purchase.
class DecorationEntry : public engine::Component, public IDecorationEntry {
 public:
  int Id() const { return id; }
  std::string Name() const override;
  bool Unlocked() const override { return unlocked; }
  bool Available() const override;
  const std::vector<ItemAssetInfo>& Price() const override { return price; }
  std::vector<ItemAssetInfo> GetFilteredRewards(const Player& player) const override;
  // The position that the camera shows after the decoration was bought. Null if the camera stays
  // with the hero.
  engine::Ref<engine::SceneObject> CameraTeleportPoint() const { return cameraTeleportPoint; }

  void Initialize(bool isUnlocked);
  void Unlock();

  static void Describe(engine::Description<DecorationEntry>& d);

 private:
  // Must be unique among all locations: one saved list holds the ids of all bought decorations.
  int id = 0;
  std::vector<ItemAssetInfo> price;
  std::vector<ItemAssetInfo> rewards;
  std::vector<engine::Ref<DecorationEntry>> requiredEntries;
  engine::Ref<engine::SceneObject> cameraTeleportPoint;
  engine::AuthoredEvent<> InitLockedEvent;
  engine::AuthoredEvent<> InitUnlockedEvent;
  engine::AuthoredEvent<> UnlockedEvent;
  bool unlocked = false;
};

// Sells the decorations of a location: all DecorationEntry components on this object and its
// children. The bought decorations are saved for each hero separately.
class LocationDecorations : public engine::Component, public IInitializable<Location&> {
 public:
  void Initialize(Location& location) override;
  const std::string& Name() const { return name; }
  std::vector<IDecorationEntry*> DecorationEntries() const;
  // Buys a decoration, and shows it with the camera for a moment. Returns false when the decoration
  // isn't available or the hero can't pay for it.
  bool TryUnlock(IDecorationEntry& wanted, Player& player);

  static void Describe(engine::Description<LocationDecorations>& d);

 private:
  void Save() const;
  engine::Routine Introduce(engine::Ref<engine::SceneObject> from);

  std::string id = "christmas_decorations";
  std::string name = "Decorations";  // localization key
  // While this object is active, the camera looks at it.
  engine::Ref<engine::SceneObject> cameraPoint;
  int viewDuration = 4;  // in seconds
  // Plain pointers are safe: the entries belong to child objects, which live as long as this one.
  std::vector<DecorationEntry*> entries;
  std::string savePath;
  engine::RoutineHandle introduction;
};

}  // namespace game
