/*
 * Builds the whole loot first, as one list with money in front and items behind, and then empties
 * that list from the front over time. GroundLoot reads the same list through a callback, so it
 * sees what hasn't come out yet.
 */
#include "game/world/chests/ScatterLoot.h"

#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/time/Routines.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Directions.h"
#include "game/items/ItemAsset.h"
#include "game/loot/DropManager.h"
#include "game/loot/GroundLoot.h"
#include "game/loot/pickups/CurrencyWorld.h"

namespace game {

engine::Routine ScatterLoot(std::vector<engine::Ref<ItemAsset>> assets, Scatter how) {
  constexpr engine::Vector2 left{-0.75f, 0.75f}, right{0.75f, 0.75f};
  // DropPile throws money faster than items. Slow the money down, so that it doesn't fly off the
  // platform on which the chest stands.
  constexpr float currencySpeedFactor = 0.005f;
  // One direction per item, so the last loop runs exactly as often as there are items left.
  const auto directions = GetVectorsBetween(static_cast<int>(assets.size()), left, right);
  GroundLoot::Piles inside;
  auto add = [&](CurrencyType currency, const std::vector<int>& piles) {
    for (int pile : piles) inside.push_back({{}, currency, pile});
  };
  add(CurrencyType::Gold,
      DropManager::GetGoldPiles(DropManager::GetGoldAmount(how.currencyDropPower, how.lvl)));
  add(CurrencyType::Crystals,
      DropManager::GetCrystalPiles(DropManager::GetCrystalsAmount(how.currencyDropPower, how.lvl)));
  for (const auto& asset : assets) {
    inside.push_back({DropManager::Make(*asset, how.lvl), {}, 0});
  }
  const GroundLoot notYetOut([&inside] { return inside; });

  co_yield engine::Seconds{how.after};
  // Money piles have no item, so the loop stops at the first real item.
  while (!inside.empty() && !inside.front().item) {
    const LootPile money = inside.front();
    inside.erase(inside.begin());
    const auto& pile = DropManager::DropPile(money.currency, money.amount, how.from);
    auto& body = pile.Object().GetRequired<engine::Body>();
    // With a flyPower of 100 the factor is 0.5, which halves the speed.
    body.SetVelocity(body.Velocity() * (how.flyPower * currencySpeedFactor));
  }
  for (engine::Vector2 direction : directions) {
    // Copied before the erase, which destroys the list entry. There is no co_yield between erase
    // and drop, so the routine never pauses with a piece in neither place.
    const std::shared_ptr<Item> item = inside.front().item;
    inside.erase(inside.begin());
    DropManager::DropItem(item, how.from, direction * how.flyPower);
    co_yield engine::Seconds{how.every};
  }
}

}  // namespace game
