// The order in which players like their items.
#pragma once

#include <memory>
#include <vector>

namespace game {

class Item;

// Equal kinds stand together: weapons and armour first, then what improves them, then the rest.
// Less for what comes earlier.
int GetItemTypeOrder(const Item& item);

// Without empty places, and with like stacks put together. Equal items keep their order.
std::vector<std::shared_ptr<Item>> SortByType(std::vector<std::shared_ptr<Item>> items);
std::vector<std::shared_ptr<Item>> SortByRarity(std::vector<std::shared_ptr<Item>> items);

}  // namespace game
