/*
 * Turns an item into its upgraded form in exchange for ingredients from the player's bag and
 * wallet. Initialize indexes the recipes by the asset they upgrade and has to run before any
 * lookup can succeed. TryUpgrade first asks CanUpgrade, then builds the new item from the old one,
 * uses up the old item and the ingredients, and adds the result to the bag. Counting and consuming
 * share FindMaterials, so both follow the same rule about which items may be used up; keep it that
 * way, or the check could promise items that Consume skips.
 */
#include "game/trade/recipes/JewelleryUpgrader.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/foundation/NumberReferences.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/money/CurrencyItem.h"

namespace game {

ENGINE_CLASS(UpgradeRecipe);
ENGINE_CLASS(JewelleryUpgrader);

namespace {

// Locked equipment must not be used up. Locked materials may be: they have no other purpose.
bool CanBeUsedUp(const ItemInstance& item) {
  const bool isKeptGear = item.Locked() && dynamic_cast<const IEquipable*>(&item);
  return !item.Blocked() && !isKeptGear;
}

std::vector<std::shared_ptr<ItemInstance>> FindMaterials(const ItemContainer& bag,
                                                         const ItemAsset& asset) {
  auto items = bag.FindItems(asset);
  std::erase_if(items, [](const auto& item) { return !CanBeUsedUp(*item); });
  return items;
}

// Call this only if the bag has enough of the asset.
void Consume(ItemContainer& bag, const ItemAsset& asset, int amount) {
  // Currency is taken from the wallet, not from items in the bag.
  if (auto* money = dynamic_cast<const CurrencyItemBase*>(&asset)) {
    bag.Wallet().TryRemoveCurrency(money->CurrencyType(), amount);
    return;
  }
  // Empties one stack after the other. For an amount of 5 and stacks of 3 and 4, it takes 3, then
  // 2. After that amount is 0 and further stacks are left alone. The loop runs over its own list,
  // so changes to the bag don't disturb it.
  for (const auto& item : FindMaterials(bag, asset)) {
    const int taken = std::min(amount, item->Amount());
    if (taken > 0) item->AddAmount(-taken);
    amount -= taken;
  }
}

}  // namespace

void UpgradeRecipe::Describe(engine::Description<UpgradeRecipe>& d) {
  d.Needed("targetItemAsset", &UpgradeRecipe::targetItemAsset)
      .Needed("resultItemAsset", &UpgradeRecipe::resultItemAsset)
      .Field("ingredientAssets", &UpgradeRecipe::ingredientAssets)
      .Field("bound", &UpgradeRecipe::bound);
}

std::shared_ptr<ItemInstance> UpgradeRecipe::MakeResult() const {
  auto item = resultItemAsset->GetItemInstance();
  item->SetBound(bound);
  return item;
}

std::shared_ptr<ItemInstance> UpgradeRecipe::MakeResult(const ItemInstance& old) const {
  auto item = MakeResult();
  auto* from = dynamic_cast<const EquipmentItem*>(&old);
  auto* to = dynamic_cast<EquipmentItem*>(item.get());
  // Anything but equipment has no rolled data to carry over, so the plain result is enough.
  if (!from || !to) return item;
  EquipmentItemData data = from->GetDataT();
  data.lvl = std::max(from->Lvl(), to->Lvl());
  // The step shrinks near the top and stops there: 99 gains (1 + 2) / 3 = 1, and 100 gains 2 / 3,
  // which is 0 in integers.
  for (auto* rolls : {&data.mainModifiersData, &data.additionalModifiersData}) {
    // Raise each bonus by a third of what is missing to its best value, which is 100 percent. Round
    // up. Example: 70 percent becomes 80.
    for (RandomModifierData& each : *rolls) each.per += (100 - each.per + 2) / 3;
  }
  to->SetDataT(data);
  // Set again after SetDataT, so that the recipe decides this whatever the copied data holds.
  to->SetBound(bound);
  return item;
}

void JewelleryUpgrader::Describe(engine::Description<JewelleryUpgrader>& d) {
  d.Needed("upgradeTable", &JewelleryUpgrader::upgradeTable);
}

void JewelleryUpgrader::Initialize() {
  Registry::Initialize();
  // Without this, a second call would find the entries of the first and throw.
  recipes.clear();
  for (const auto& recipe : upgradeTable) {
    if (!recipes.emplace(recipe->TargetItemAsset().Get(), recipe.Get()).second) {
      throw std::runtime_error(recipe->key + ": another recipe already upgrades " +
                               recipe->TargetItemAsset()->key);
    }
  }
}

// Null is allowed and gives null, as does an item without a recipe.
const UpgradeRecipe* JewelleryUpgrader::TryGetUpgradeRecipe(const ItemInstance* item) const {
  const auto found = item ? recipes.find(&item->ItemAsset()) : recipes.end();
  return found == recipes.end() ? nullptr : found->second;
}

int JewelleryUpgrader::CountFor(const ItemInstance& item, const ItemAsset& ingredient,
                                Player& player) {
  const ItemContainer& bag = PlayerItems::Of(player).Inventory();
  if (auto* money = dynamic_cast<const CurrencyItemBase*>(&ingredient)) {
    return PlayerItems::Of(player).Wallet().GetCurrency(money->CurrencyType());
  }
  // Subtract the item only if FindMaterials counted it: locked equipment isn't in that total. One
  // upgrade uses one piece, so a stack of 3 leaves 2 as ingredients. The item must lie in the bag
  // for this to be right.
  const int itself = &item.ItemAsset() == &ingredient && CanBeUsedUp(item) ? 1 : 0;
  return GetTotalAmount(FindMaterials(bag, ingredient)) - itself;
}

bool JewelleryUpgrader::CanUpgrade(const ItemInstance* item, Player& player) const {
  const UpgradeRecipe* recipe = TryGetUpgradeRecipe(item);
  // A recipe is found only for an item that isn't null, so item can be dereferenced after the
  // first test.
  if (!recipe || item->Blocked() || !PlayerItems::Of(player).Inventory().Contains(*item)) {
    return false;
  }
  return std::ranges::all_of(
      FlattenItemAssetsInfo(recipe->IngredientAssets()),
      [&](const auto& total) { return CountFor(*item, *total.first, player) >= total.second; });
}

std::shared_ptr<ItemInstance> JewelleryUpgrader::TryUpgrade(
    const std::shared_ptr<ItemInstance>& item, Player& player) const {
  if (!CanUpgrade(item.get(), player)) return nullptr;
  const UpgradeRecipe& recipe = *TryGetUpgradeRecipe(item.get());
  ItemContainer& bag = PlayerItems::Of(player).Inventory();
  // Build the result while the old item is still whole, as its data is copied.
  auto upgraded = recipe.MakeResult(*item);
  // Take the item itself before the ingredients. If the recipe needs more of the same kind,
  // Consume could otherwise use up this very piece, and it would then be subtracted twice.
  item->AddAmount(-1);
  for (const auto& [asset, amount] : FlattenItemAssetsInfo(recipe.IngredientAssets())) {
    Consume(bag, *asset, amount);
  }
  // Added last, so that Consume can't find the new item among the ingredients.
  bag.ForceAddItem(upgraded);
  return upgraded;
}

}  // namespace game
