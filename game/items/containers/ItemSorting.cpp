#include "game/items/containers/ItemSorting.h"

#include <algorithm>
#include <limits>
#include <string_view>
#include <tuple>

#include "engine/object/TypeName.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/Item.h"
#include "game/items/ItemTraits.h"

namespace game {
namespace {

// Class names of items, in the order in which sorted items are shown. Classes that aren't listed
// come last.
constexpr std::string_view orderedItemTypes[] = {
    "EquipmentItem", "Armor",        "Artifact", "ToolItem",      "ChanceStoneItem",
    "ChanceStone",   "RuneItem",     "GemItem",  "SkillBookItem", "HealthPotion",
    "FoodItem",      "ResourceItem", "QuestItem"};

using Items = std::vector<std::shared_ptr<Item>>;

// Merges stacks of the same kind. The last stack of each kind takes the amounts of the others.
void StackItems(Items& items) {
  for (std::size_t i = items.size(); i-- > 0;) {
    auto* stack = dynamic_cast<IStackable*>(items[i].get());
    if (!stack) continue;
    for (std::size_t other = i; other-- > 0;) {
      if (!stack->CanStackWith(*items[other])) continue;
      auto& merged = dynamic_cast<IStackable&>(*items[other]);
      stack->Join(merged);
      merged.SetAmount(0);
      items.erase(items.begin() + static_cast<std::ptrdiff_t>(other));
      --i;
    }
  }
}

// Sorts by the keys that "makeKey" returns. Makes each key only once, not at every comparison.
template <class MakeKey>
Items SortBy(Items items, MakeKey makeKey) {
  RemoveNulls(items);
  StackItems(items);
  std::vector<std::pair<decltype(makeKey(*items[0])), std::shared_ptr<Item>>> keyed;
  for (auto& item : items) keyed.emplace_back(makeKey(*item), item);
  std::ranges::stable_sort(keyed, {}, [](const auto& pair) { return pair.first; });
  std::ranges::transform(keyed, items.begin(), [](const auto& pair) { return pair.second; });
  return items;
}

int RarityOrder(const Item& item) { return -item.Rarity()->Value(); }
bool UniquenessOrder(const Item& item) { return *item.Subrarity() != Subrarity::Unique; }

}  // namespace

int GetItemTypeOrder(const Item& item) {
  int index = IndexOf(orderedItemTypes, engine::PlainName(typeid(item)));
  return index < 0 ? std::numeric_limits<int>::max() : index;
}

Items SortByType(Items items) {
  return SortBy(std::move(items), [](const Item& item) {
    return std::tuple(GetItemTypeOrder(item), RarityOrder(item), UniquenessOrder(item));
  });
}

Items SortByRarity(Items items) {
  return SortBy(std::move(items), [](const Item& item) {
    return std::tuple(RarityOrder(item), UniquenessOrder(item), GetItemTypeOrder(item));
  });
}

}  // namespace game
