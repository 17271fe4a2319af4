/*
 * Decides whether an item fits a recipe slot, counts what a bag can contribute, and lists or takes
 * out what is inserted in an item. The general CountIn counts the entries that pass Check, while
 * Ingredient replaces it to total amounts over several stacks. Equipment ingredients compare only
 * rarity and subrarity, so a recipe that needs matching types must test that itself.
 */
#include "game/trade/recipes/Ingredients.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"
#include "game/foundation/NumberReferences.h"
#include "game/foundation/Rarity.h"
#include "game/items/containers/ItemContainer.h"
#include "game/items/equipment/EquipmentItem.h"

namespace game {

ENGINE_CLASS(Ingredient);
ENGINE_CLASS(InheritedEquipmentIngredient);

namespace {

// Returns all sockets of the item, for gems and for runes. Only an EquipmentItem has rune sockets.
// Gem sockets also exist in the old equipment classes in legacy_items.
std::vector<ItemSocket*> SocketsOf(const Item& item) {
  // The sockets belong to the item's containers, so the returned pointers are valid only as long
  // as those are. The rune container may be null, which is why it is tested.
  std::vector<ItemSocketContainer*> containers;
  if (auto* socketed = dynamic_cast<const IHasGemContainer*>(&item)) {
    containers.push_back(&socketed->GemContainer());
  }
  auto* gear = dynamic_cast<const EquipmentItem*>(&item);
  if (gear && gear->RuneContainer()) containers.push_back(gear->RuneContainer());
  std::vector<ItemSocket*> found;
  for (ItemSocketContainer* each : containers) {
    for (ItemSocket& socket : each->Sockets()) found.push_back(&socket);
  }
  return found;
}

// alsoPlaced lifts only the test for blocked items. Locked ones are refused either way.
bool CanBeUsedUp(const Item& item, bool alsoPlaced) {
  return !item.Locked() && (alsoPlaced || !item.Blocked());
}

}  // namespace

std::vector<std::shared_ptr<Item>> GetAllIn(const Item& item) {
  std::vector<std::shared_ptr<Item>> found;
  for (const ItemSocket* socket : SocketsOf(item)) found.push_back(socket->InsertedItem());
  if (auto* gear = dynamic_cast<const EquipmentItem*>(&item)) {
    found.push_back(gear->CardContainer().Card());
  }
  // Empty sockets and a missing card add null entries above. Removing them here means that callers
  // get real items only.
  std::erase(found, nullptr);
  return found;
}

std::vector<std::shared_ptr<Item>> TakeOutAllOf(Item& item) {
  // Collect first: once the sockets are emptied, there is nothing left to find. The returned
  // pointers share ownership, so the caller has to put the items somewhere before dropping the
  // list.
  std::vector<std::shared_ptr<Item>> found = GetAllIn(item);
  for (ItemSocket* socket : SocketsOf(item)) socket->TryExtractItem();
  if (auto* gear = dynamic_cast<EquipmentItem*>(&item)) gear->CardContainer().RemoveEnchantment();
  return found;
}

// Doesn't test the amount, so call it only for an item that passed Check. An amount of 5 with 3
// required has 3 subtracted.
void IIngredient::Remove(ItemInstance& placed) const { placed.AddAmount(-RequiredAmount()); }

// Counts entries, not their amounts: a stack that satisfies Check adds 1, whatever its size.
int IIngredient::CountIn(const ItemContainer& bag, bool alsoPlaced) const {
  return static_cast<int>(std::ranges::count_if(bag.GetItems(), [&](const auto& item) {
    return CanBeUsedUp(*item, alsoPlaced) && Check(dynamic_cast<const ItemInstance*>(item.get()));
  }));
}

void Ingredient::Describe(engine::Description<Ingredient>& d) {
  d.Base<IIngredient>().Field("item", &Ingredient::info);
}

// A single stack must hold the whole amount. With 5 required, two stacks of 3 each fail here,
// although CountIn totals 6 for them.
bool Ingredient::Check(const ItemInstance* placed) const {
  if (!placed) return RequiredAmount() == 0;
  return &placed->ItemAsset() == info.Asset() && placed->Amount() >= RequiredAmount();
}

int Ingredient::CountIn(const ItemContainer& bag, bool alsoPlaced) const {
  auto items = bag.FindItems(*info.Asset());
  // items is a separate list, so erasing from it leaves the bag unchanged.
  std::erase_if(items, [&](const auto& item) { return !CanBeUsedUp(*item, alsoPlaced); });
  return GetTotalAmount(items);
}

ItemTranslationData Ingredient::GetTranslationData() const { return info.GetTranslationData(); }

ItemInspectionData Ingredient::GetInspectableData(const Player* viewer) const {
  return info.GetInspectableData(viewer);
}

void AnyEquipment::Describe(engine::Description<AnyEquipment>& d) {
  d.Needed("icon", &AnyEquipment::icon)
      .Needed("rarity", &AnyEquipment::rarity)
      .Needed("subrarity", &AnyEquipment::subrarity);
}

ItemTranslationData AnyEquipment::GetTranslationData() const {
  return {icon, rarity->Background(), subrarity->Background(), rarity->Color()};
}

ItemInspectionData AnyEquipment::Inspect(const Player* viewer) const {
  ItemInspectionData data(viewer);
  data.SetRarity(*rarity, *subrarity);
  data.IconSprite = icon;
  data.TypeText = Localize("Equipment");
  return data;
}

void InheritedEquipmentIngredient::Describe(engine::Description<InheritedEquipmentIngredient>& d) {
  d.Base<IIngredient>().Field("any", &InheritedEquipmentIngredient::any);
}

// An empty slot fails, because the cast of null gives null. Type and version aren't looked at;
// InheritedEquipmentRecipe compares those between the pieces.
bool InheritedEquipmentIngredient::Check(const ItemInstance* placed) const {
  auto* gear = dynamic_cast<const EquipmentItem*>(placed);
  return gear && gear->Rarity() == Rarity() && gear->Subrarity() == Subrarity();
}

ItemInspectionData InheritedEquipmentIngredient::GetInspectableData(const Player* viewer) const {
  ItemInspectionData data = any.Inspect(viewer);
  data.NameText = Localize("AnyEquipmentItem");
  data.AddDescription({Localize("AnyEquipmentItemDescription")});
  return data;
}

}  // namespace game
