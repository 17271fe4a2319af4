#pragma once

#include <cstddef>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/items/Item.h"

namespace game {

// Saves and loads a list of items: a bag, the equipment that a hero wears, the stock of a shop.
//
// Items move between lists, and the game can be killed at any moment. So all lists that have
// changed are saved at the end of the frame, together with all other data: an item is never in two
// files or in none. An item that can't be read, for example because it comes from a newer version
// of the game, keeps its position in the file.
class SavedItemList {
 public:
  using Items = std::vector<std::shared_ptr<Item>>;

  // "items" returns the present list, with null for an empty slot.
  SavedItemList(std::string ownKey, std::function<Items()> ownItems);
  ~SavedItemList();
  SavedItemList(const SavedItemList&) = delete;
  SavedItemList& operator=(const SavedItemList&) = delete;

  const std::string& Key() const { return key; }
  // Returns one entry for each slot. The entry is null for an empty slot and for an item that can't
  // be read.
  Items Load();

  void SetDirty(bool value = true) { dirty = value; }
  // Saves at once. Only needed when this object is destroyed before the end of the frame.
  void Save();
  static void SaveAllDirty();

 private:
  std::string Text() const;

  std::string key;
  std::function<Items()> items;
  std::map<std::size_t, std::string> unknown;  // texts of items that can't be read, by position
  bool dirty = false;
};

}  // namespace game
