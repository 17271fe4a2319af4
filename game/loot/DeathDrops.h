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

// Whether a chance grows with what the place does to the monster's loot.
ENGINE_ENUM(DifficultyInfluence, int, ScaleWithDifficulty, DontScaleWithDifficulty);

// Base of what a special monster leaves besides, whoever killed it: stands on its object or below.
// The kinds stand in DeathDrops.cpp.
class DeathDrops : public engine::Component {
 public:
  // All that it may leave.
  virtual std::vector<engine::Ref<ItemAsset>> ItemAssets() const = 0;

  static void Describe(engine::Description<DeathDrops>&) {}

 protected:
  void Awake() override;

  virtual void DropItems(Character* killer) = 0;
  Character& Enemy() const { return *enemy; }
  // For the player's class, and for its level.
  bool Suits(const ItemAsset& asset) const;
  // Where it fell, unless that is nothing for its level.
  void Drop(const ItemAsset& asset) const;
  void Drop(const ItemAssetInfo& info) const;
  // By which chances are multiplied.
  float Factor(DifficultyInfluence scale) const;

 private:
  void OnDeath(Character* killer);
  engine::Vector2 Place() const;

  engine::Ref<Character> enemy;
};

}  // namespace game
