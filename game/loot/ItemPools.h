// Pools: lists of items from which locations and chests take their loot.
#pragma once

#include <vector>

#include "engine/content/AssetFolder.h"
#include "engine/object/Ref.h"

namespace game {

class ItemAsset;

class ItemBaseGroup : public engine::Asset {
 public:
  virtual const std::vector<engine::Ref<ItemAsset>>& ItemBases() const = 0;

  static void Describe(engine::Description<ItemBaseGroup>&) {}
};

// A pool that lists its items one by one.
class SimpleItemBaseGroup : public ItemBaseGroup {
 public:
  const std::vector<engine::Ref<ItemAsset>>& ItemBases() const override { return itemBases; }

  static void Describe(engine::Description<SimpleItemBaseGroup>& d);

 private:
  std::vector<engine::Ref<ItemAsset>> itemBases;
};

// A pool of all items in a folder, including its subfolders.
class FolderItemBaseGroup : public ItemBaseGroup {
 public:
  const std::vector<engine::Ref<ItemAsset>>& ItemBases() const override { return folder; }

  static void Describe(engine::Description<FolderItemBaseGroup>& d);

 private:
  engine::AssetFolder<ItemAsset> folder;
};

}  // namespace game
