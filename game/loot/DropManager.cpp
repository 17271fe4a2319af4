/*
 * Turns drop power, level and chances into piles of money and items in the world. An amount of
 * money is first split into a list of piles, then each pile becomes an object from the Pooler. The
 * DropItem overloads all end in the one that takes a velocity, which fills a holder from the
 * Pooler. No state is kept here: the formulas come from ItemFiles, the templates from LootFiles
 * and the default loot from the current location, so the templates must be loaded before anything
 * drops.
 */
#include "game/loot/DropManager.h"

#include <algorithm>
#include <array>

#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/Formulas.h"
#include "game/foundation/Chance.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Pools.h"
#include "game/items/ItemAssetInfo.h"
#include "game/items/ItemFiles.h"
#include "game/items/ItemInstance.h"
#include "game/items/equipment/ISocketable.h"
#include "game/items/kinds/CardItem.h"
#include "game/loot/DropTable.h"
#include "game/loot/ILootLocation.h"
#include "game/loot/LootFiles.h"
#include "game/loot/pickups/CurrencyWorld.h"
#include "game/loot/pickups/ItemDropHolder.h"

namespace game {
namespace {

constexpr std::array pileSizes{200, 50, 20, 10, 5, 1};
// Money falls in at most this many piles of the largest size. If an amount would need more of them,
// the piles get larger instead, because each pile costs time to move and to draw.
constexpr int maxLargestPiles = 12;

// A random velocity up and to one side, for items that fly out without a given direction.
engine::Vector2 RandomFlyOut() {
  // PlusMinus chooses the side. Both parts are at least 27, so the item visibly leaves the place
  // where it drops.
  auto& random = engine::SharedRandom();
  const auto aside = static_cast<float>(random.Range(27, 100));
  const auto up = static_cast<float>(random.Range(27, 100));
  return {aside * static_cast<float>(PlusMinus()), up};
}

}  // namespace

float DropManager::DropQualityLvlIncrease(int lvl) {
  return ItemFiles::Instance()->EnemyDropQualityFormula->Evaluate(static_cast<float>(lvl));
}
float DropManager::DropCrystalsLvlIncrease(int lvl) {
  return ItemFiles::Instance()->EnemyCrystalDropFormula->Evaluate(static_cast<float>(lvl));
}
float DropManager::DropGoldLvlIncrease(int lvl) {
  return ItemFiles::Instance()->EnemyGoldDropFormula->Evaluate(static_cast<float>(lvl));
}

int DropManager::GetGoldAmount(float dropPower, int lvl) {
  return ToInt((dropPower + dropPower) * DropGoldLvlIncrease(lvl));
}

float DropManager::GetCrystalsAmount(float dropPower, int lvl) {
  return DropCrystalsLvlIncrease(lvl) * dropPower;
}

std::vector<int> DropManager::GetGoldPiles(int amount) {
  std::vector<int> piles;
  // 5000 gold gives a largest size of 416, so 12 piles of 416 and then 5, 1, 1 and 1 for the
  // remaining 8. Below 2412 the largest size stays 200.
  const int largest = std::max(pileSizes.front(), amount / maxLargestPiles);
  for (; amount >= largest; amount -= largest) piles.push_back(largest);
  // The sizes must stay in descending order and end with 1. Otherwise the piles would not be
  // sorted, or a part of the amount would be lost. An amount of 0 gives no piles.
  for (int size : pileSizes) {
    for (; amount >= size; amount -= size) piles.push_back(size);
  }
  return piles;
}

std::vector<int> DropManager::GetCrystalPiles(float amount) {
  const int whole = ToInt(amount);
  std::vector<int> piles = GetGoldPiles(whole);
  // For 2.3 crystals there are two piles of 1, and a third with a chance of 30 percent. Adding it
  // at the end keeps the largest piles first.
  if (Chance((amount - static_cast<float>(whole)) * 100)) piles.push_back(1);
  return piles;
}

void DropManager::DropGold(float dropPower, int lvl, engine::Vector2 position) {
  for (int pile : GetGoldPiles(GetGoldAmount(dropPower, lvl))) {
    DropPile(CurrencyType::Gold, pile, position);
  }
}

void DropManager::DropCrystals(float dropPower, int lvl, engine::Vector2 position) {
  for (int pile : GetCrystalPiles(GetCrystalsAmount(dropPower, lvl))) {
    DropPile(CurrencyType::Crystals, pile, position);
  }
}

CurrencyWorld& DropManager::DropPile(CurrencyType currency, int amount, engine::Vector2 position) {
  CurrencyWorld& pile = Pooler::GetObject(LootFiles::Instance()->CurrencyWorldTemplate);
  pile.Initialize(currency, amount, position);
  return pile;
}

// The first rule that applies decides: cards by their required level, then unique gear by its
// level. Everything else, including gear that isn't unique, goes on to the price check, which only
// limits items that are ISocketable.
bool DropManager::Fits(const ItemAsset& asset, int lvl) {
  if (auto* card = dynamic_cast<const CardItemAsset*>(&asset)) return card->RequiredLvl() <= lvl;
  auto* gear = dynamic_cast<const IHasLevel*>(&asset);
  if (gear && asset.IsUnique()) return gear->Lvl() <= lvl;
  const auto& files = LootFiles::Instance();
  // Without the formula there is no price limit, so the item fits.
  if (!files || !files->StoneWorthFormula) return true;
  // The price and the ISocketable interface belong to the item, not to its asset, so a temporary
  // item is created just for this check.
  const auto item = asset.GetItemInstance();
  return !dynamic_cast<const ISocketable*>(item.get()) ||
         static_cast<float>(item->GetPrice(CurrencyType::Gold)) <=
             files->StoneWorthFormula->Evaluate(lvl);
}

std::shared_ptr<Item> DropManager::Make(const ItemAsset& asset, int lvl) {
  auto item = asset.GetItemInstance();
  if (auto* levelable = dynamic_cast<ILevelable*>(item.get())) levelable->SetLvl(lvl);
  return item;
}

void DropManager::DropItem(const std::shared_ptr<Item>& item, engine::Vector2 position) {
  DropItem(item, position, RandomFlyOut());
}

void DropManager::DropItem(const std::shared_ptr<Item>& item, engine::Vector2 position,
                           engine::Vector2 flyOutVelocity) {
  Pooler::GetObject(LootFiles::Instance()->ItemDropHolderTemplate)
      .Initialize(item, position, flyOutVelocity);
}

void DropManager::DropItem(const ItemAssetInfo& info, engine::Vector2 position) {
  DropItem(info.GetItemInstance(), position);
}

void DropManager::DropItem(const ItemAsset& asset, int lvl, engine::Vector2 position) {
  DropItem(Make(asset, lvl), position);
}

bool DropManager::DropItems(const std::vector<Drop>& drops, int lvl, engine::Vector2 position) {
  bool any = false;
  for (const Drop& each : drops) {
    const auto asset = each.Roll();
    // Null means that the roll failed. The other drops are still rolled, because each one is
    // independent.
    if (!asset) continue;
    DropItem(*asset, lvl, position);
    any = true;
  }
  return any;
}

std::vector<engine::Ref<ItemAsset>> DropManager::GetDefaultItems(float quantity, float quality,
                                                                 int lvl) {
  ILootLocation* place = ILootLocation::Current();
  if (!place) return {};
  // The level raises only the quality here, not the quantity. It is also passed on unchanged, for
  // loot tables that depend on it.
  return place->DropTable().RollItemAssets(quantity, quality * DropQualityLvlIncrease(lvl), lvl);
}

void DropManager::DropDefaultItems(float quantity, float quality, int lvl,
                                   engine::Vector2 position) {
  const Player* player = Player::Current();
  // Only the level of the finished items is limited. A level 30 monster killed by a level 25 hero
  // still rolls its loot with level 30, but the items get level 25.
  const int itemLvl = player ? std::min(lvl, player->Lvl()) : lvl;
  for (const auto& asset : GetDefaultItems(quantity, quality, lvl)) {
    DropItem(*asset, itemLvl, position);
  }
}

}  // namespace game
