// An older design of loot: templates from which a table for one player is made. The game doesn't
// use it.
#pragma once

#include <memory>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/collections/SerializablePair.h"

namespace game {
class ItemAsset;
class ItemBaseGroup;
class Player;
}  // namespace game

namespace game::DropV4 {

// What increases the chances of a group. The values are bit flags.
ENGINE_ENUM(Boosters, int, None, Quantity, Quality, QuantityAndQuality);

class ILootGroup {
 public:
  virtual ~ILootGroup() = default;
};

struct LootGroup : ILootGroup {
  float Chance = 0;
  DropV4::Boosters Boosters = DropV4::Boosters::None;
  std::vector<engine::Ref<ItemAsset>> itemAssets;
};

struct QualityLootGroup : ILootGroup {
  float Chance = 0;
  DropV4::Boosters Boosters = DropV4::Boosters::Quantity;
  std::vector<std::shared_ptr<ILootGroup>> groups;
};

struct LootTable {
  std::vector<std::shared_ptr<ILootGroup>> groups;
};

class ILootGroupTemplate {
 public:
  virtual ~ILootGroupTemplate() = default;
  virtual std::vector<engine::Ref<ItemAsset>> GetItemAssets() const = 0;
  // Creates a group of loot from this template, with only those items that the player's class can
  // use.
  virtual std::shared_ptr<ILootGroup> GetInstance(const Player& player) const = 0;
};

class LootGroupTemplate : public engine::Component, public ILootGroupTemplate {
 public:
  float Chance() const { return chance; }

  static void Describe(engine::Description<LootGroupTemplate>& d);

 private:
  float chance = 0;
};

class SimpleLootGroupTemplate : public LootGroupTemplate {
 public:
  std::vector<engine::Ref<ItemAsset>> GetItemAssets() const override { return itemAssets; }
  std::shared_ptr<ILootGroup> GetInstance(const Player& player) const override;

  static void Describe(engine::Description<SimpleLootGroupTemplate>& d);

 private:
  std::vector<engine::Ref<ItemAsset>> itemAssets;
  Boosters boosters = Boosters::QuantityAndQuality;
};

// Several pools of items, each with its chance.
class QualityLootGroupTemplate : public LootGroupTemplate {
 public:
  std::vector<engine::Ref<ItemAsset>> GetItemAssets() const override;
  std::shared_ptr<ILootGroup> GetInstance(const Player& player) const override;

  static void Describe(engine::Description<QualityLootGroupTemplate>& d);

 private:
  SerializablePairs<engine::Ref<ItemBaseGroup>, float> entries;
};

// Makes a loot table of all groups on this object and its children.
class LootTableTemplate : public engine::Component {
 public:
  std::vector<engine::Ref<ItemAsset>> GetItemAssets();
  LootTable GetInstance(const Player& player);

  static void Describe(engine::Description<LootTableTemplate>&) {}

 private:
  const std::vector<ILootGroupTemplate*>& GroupAssets();

  std::vector<ILootGroupTemplate*> groupAssets;
};

}  // namespace game::DropV4
