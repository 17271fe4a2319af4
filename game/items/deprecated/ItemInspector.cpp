/*
 * Passes an item on to the window that the content supplies as "itemWindow", which then shows it
 * for the current player.
 */
#include "game/items/deprecated/ItemInspector.h"

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/items/Item.h"

namespace game {

ENGINE_CLASS(ItemInspector);

void ItemInspector::Describe(engine::Description<ItemInspector>& d) {
  d.Needed("itemWindow", &ItemInspector::itemWindow);
}

void ItemInspector::Inspect(const std::shared_ptr<Item>& item) {
  itemWindow->OpenWindow(item, Player::Current(), {});
}

}  // namespace game
