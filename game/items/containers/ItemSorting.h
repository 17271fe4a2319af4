// Sorts the items of a bag or storage when the player presses one of the buttons for that.
#pragma once

#include <memory>
#include <vector>

namespace game {

class Item;

// Returns the position of the item's class among all classes, for sorting. Weapons and armour come
// first, then items that improve them, such as gems, then all others.
int GetItemTypeOrder(const Item& item);

// Both functions return the sorted items without nulls, and merge stacks of the same kind. Equal
// items keep their order.
std::vector<std::shared_ptr<Item>> SortByType(std::vector<std::shared_ptr<Item>> items);
std::vector<std::shared_ptr<Item>> SortByRarity(std::vector<std::shared_ptr<Item>> items);

}  // namespace game
