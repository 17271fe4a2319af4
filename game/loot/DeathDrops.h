#pragma once

#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace game {

class Character;
class ItemAsset;
struct ItemAssetInfo;

// Whether the DropQuality of the location increases the chance of a drop.
ENGINE_ENUM(DifficultyInfluence, int, ScaleWithDifficulty, DontScaleWithDifficulty);

// Base class of additional drops of special monsters. The component is on the monster's object or
// on one of its children. It drops its items no matter who killed the monster. Some subclasses are
// in DeathDrops.cpp.
class DeathDrops : public engine::Component {
 public:
  // All items that can drop.
  virtual std::vector<engine::Ref<ItemAsset>> ItemAssets() const = 0;

  static void Describe(engine::Description<DeathDrops>&) {}

 protected:
  void Awake() override;

  virtual void DropItems(Character* killer) = 0;
  Character& Enemy() const { return *enemy; }
  // Whether the player's class can use the item, and the monster's level is high enough to drop it.
  bool Suits(const ItemAsset& asset) const;
  // Both drop the item at the position of the dead monster, but only if the monster's level is high
  // enough for this item.
  void Drop(const ItemAsset& asset) const;
  void Drop(const ItemAssetInfo& info) const;
  // Returns the factor by which to multiply the chance of a drop: the DropQuality of the location,
  // or 1 for DontScaleWithDifficulty.
  float Factor(DifficultyInfluence scale) const;

 private:
  void OnDeath(Character* killer);
  engine::Vector2 Place() const;

  engine::Ref<Character> enemy;
};

}  // namespace game
