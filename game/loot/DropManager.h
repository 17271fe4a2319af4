#pragma once

#include <memory>
#include <vector>

#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/loot/Drop.h"

namespace game {

class CurrencyWorld;
class Item;
struct ItemAssetInfo;
enum class CurrencyType : int;

// Everything that falls out of monsters, chests and plants goes through here.
class DropManager {
 public:
  // By how much a level makes things better or more.
  static float DropQualityLvlIncrease(int lvl);
  static float DropCrystalsLvlIncrease(int lvl);
  static float DropGoldLvlIncrease(int lvl);

  static int GetGoldAmount(float dropPower, int lvl);
  static float GetCrystalsAmount(float dropPower, int lvl);
  // In heaps, the largest first. What is left of a crystal may be a whole one.
  static std::vector<int> GetGoldPiles(int amount);
  static std::vector<int> GetCrystalPiles(float amount);
  static void DropGold(float dropPower, int lvl, engine::Vector2 position);
  static void DropCrystals(float dropPower, int lvl, engine::Vector2 position);
  static CurrencyWorld& DropPile(CurrencyType currency, int amount, engine::Vector2 position);

  // Whether who has this level may leave it besides what the place has to give, and a chest there
  // may hold it: unique gear from its own level on, gems and runes as precious as the level allows.
  static bool Fits(const ItemAsset& asset, int lvl);
  // Of this level, if the item has one.
  static std::shared_ptr<Item> Make(const ItemAsset& asset, int lvl);
  // Jumps up and to a side, unless told how it flies.
  static void DropItem(const std::shared_ptr<Item>& item, engine::Vector2 position);
  static void DropItem(const std::shared_ptr<Item>& item, engine::Vector2 position,
                       engine::Vector2 flyOutVelocity);
  static void DropItem(const ItemAssetInfo& info, engine::Vector2 position);
  static void DropItem(const ItemAsset& asset, int lvl, engine::Vector2 position);
  // Those that come up this time; false when none did.
  static bool DropItems(const std::vector<Drop>& drops, int lvl, engine::Vector2 position);

  // What the place that the player is in has to give this time.
  static std::vector<engine::Ref<ItemAsset>> GetDefaultItems(float quantity, float quality,
                                                             int lvl);
  // The same, dropped, and never above the player's level.
  static void DropDefaultItems(float quantity, float quality, int lvl, engine::Vector2 position);
};

}  // namespace game
