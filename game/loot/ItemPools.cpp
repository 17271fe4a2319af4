/*
 * Registers the pool classes and declares what a concrete pool needs in its content: a list of
 * items for one, a folder for the other.
 */
#include "game/loot/ItemPools.h"

#include "engine/content/Describe.h"
#include "game/items/ItemAsset.h"

namespace game {

ENGINE_CLASS(ItemBaseGroup);
ENGINE_CLASS(SimpleItemBaseGroup);
ENGINE_CLASS(FolderItemBaseGroup);

void SimpleItemBaseGroup::Describe(engine::Description<SimpleItemBaseGroup>& d) {
  d.Base<ItemBaseGroup>().Needed("itemBases", &SimpleItemBaseGroup::itemBases);
}

void FolderItemBaseGroup::Describe(engine::Description<FolderItemBaseGroup>& d) {
  d.Base<ItemBaseGroup>().Needed("folder", &FolderItemBaseGroup::folder);
}

}  // namespace game
