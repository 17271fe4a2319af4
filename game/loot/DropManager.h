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

// Drops items and money into the world. All loot of monsters, chests and plants goes through this
// class.
class DropManager {
 public:
  // The factors by which the level of a monster or a chest increases the quality or the amount of
  // its loot.
  static float DropQualityLvlIncrease(int lvl);
  static float DropCrystalsLvlIncrease(int lvl);
  static float DropGoldLvlIncrease(int lvl);

  static int GetGoldAmount(float dropPower, int lvl);
  static float GetCrystalsAmount(float dropPower, int lvl);
  // Both split an amount of money into piles, the largest first. If the number of crystals isn't
  // whole, its fraction is the chance for one more crystal.
  static std::vector<int> GetGoldPiles(int amount);
  static std::vector<int> GetCrystalPiles(float amount);
  static void DropGold(float dropPower, int lvl, engine::Vector2 position);
  static void DropCrystals(float dropPower, int lvl, engine::Vector2 position);
  static CurrencyWorld& DropPile(CurrencyType currency, int amount, engine::Vector2 position);

  // Whether a monster or a chest of the level "lvl" may drop the item as an additional drop. Unique
  // gear must not have a higher level than "lvl", and cards must fit gear of this level. Gems and
  // runes must not be too expensive; see LootFiles::StoneWorthFormula.
  static bool Fits(const ItemAsset& asset, int lvl);
  // Creates an item. If items of this kind have a level, the new item gets the level "lvl".
  static std::shared_ptr<Item> Make(const ItemAsset& asset, int lvl);
  // All DropItem methods drop one item. It flies up and to a random side, unless a velocity is
  // given.
  static void DropItem(const std::shared_ptr<Item>& item, engine::Vector2 position);
  static void DropItem(const std::shared_ptr<Item>& item, engine::Vector2 position,
                       engine::Vector2 flyOutVelocity);
  static void DropItem(const ItemAssetInfo& info, engine::Vector2 position);
  static void DropItem(const ItemAsset& asset, int lvl, engine::Vector2 position);
  // Drops each of these items with its own chance. Returns false if none of them drops.
  static bool DropItems(const std::vector<Drop>& drops, int lvl, engine::Vector2 position);

  // Chooses items at random from the loot of the current location. Returns an empty list if there
  // is no current location.
  static std::vector<engine::Ref<ItemAsset>> GetDefaultItems(float quantity, float quality,
                                                             int lvl);
  // Chooses items at random from the loot of the current location and drops them. No item gets a
  // higher level than the hero has.
  static void DropDefaultItems(float quantity, float quality, int lvl, engine::Vector2 position);
};

}  // namespace game
