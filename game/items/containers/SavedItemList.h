#pragma once

#include <cstddef>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/items/Item.h"

namespace game {

// The file of a list of items: a bag, what is worn, the stock of a shop.
//
// Items move between lists, and a game can be killed at any moment. So every list that has changed
// is saved at the end of the frame, together with all else: an item is never in two files, and
// never in none. What can't be read, such as an item that only a newer game knows, keeps its place
// in the file.
class SavedItemList {
 public:
  using Items = std::vector<std::shared_ptr<Item>>;

  // "items" tells what is in the list, with nothing for an empty place.
  SavedItemList(std::string ownKey, std::function<Items()> ownItems);
  ~SavedItemList();
  SavedItemList(const SavedItemList&) = delete;
  SavedItemList& operator=(const SavedItemList&) = delete;

  const std::string& Key() const { return key; }
  // By position, with nothing where a place is empty or its item isn't known.
  Items Load();

  void SetDirty(bool value = true) { dirty = value; }
  // Needed only by who goes before the frame ends.
  void Save();
  static void SaveAllDirty();

 private:
  std::string Text() const;

  std::string key;
  std::function<Items()> items;
  std::map<std::size_t, std::string> unknown;  // the texts, by position
  bool dirty = false;
};

}  // namespace game
