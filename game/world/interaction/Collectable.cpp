/*
 * Gives the items of an object that can be used once. Start reads the current hero's saved list
 * and switches off a find that is already in it. Interact either scatters the items or, for an
 * object with an id, puts them into the inventory and then saves the id. Each of these paths ends
 * in SetUsed, so InteractEvent is also raised at Start for a find taken earlier.
 */
#include "game/world/interaction/Collectable.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/SavedRecords.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/containers/PlayerItems.h"
#include "game/legacy_items/ItemConstructor.h"
#include "game/loot/DropManager.h"

namespace game {

ENGINE_CLASS(Collectable);

namespace {

std::string FoundKey() { return CharacterKey(Player::Current()->Id(), "FoundCollectables"); }

}  // namespace

void Collectable::Describe(engine::Description<Collectable>& d) {
  d.Field("id", &Collectable::id)
      .Needed("data", &Collectable::data)
      .Needed("collider", &Collectable::collider)
      .Field("spawnPoint", &Collectable::spawnPoint)
      .Needed("itemConstructors", &Collectable::itemConstructors)
      .Field("InteractEvent", &Collectable::InteractEvent);
}

void Collectable::Start() {
  if (!id.empty() && Contains(LoadList<std::string>(FoundKey()), id)) SetUsed();
}

void Collectable::Interact(Player& player) {
  if (used) return;
  if (id.empty()) {
    ScatterLoot();
  } else {
    // When the items don't fit, this leaves before the id is saved and before SetUsed, so the hero
    // can come back and try again.
    if (!TryGive(player)) return;
    // The list is loaded again here, because other finds may have added their ids since Start.
    auto found = LoadList<std::string>(FoundKey());
    found.push_back(id);
    SaveList(FoundKey(), found);
  }
  SetUsed();
}

void Collectable::ScatterLoot() const {
  const engine::Vector2 from = (spawnPoint ? *spawnPoint : Object()).Position();
  for (const auto& constructor : itemConstructors) {
    // Throw the items straight up, so that none of them falls over an edge.
    if (const auto item = constructor->GetItemCopy()) DropManager::DropItem(item, from, {0, 120});
  }
}

bool Collectable::TryGive(Player& player) const {
  ItemContainer::Items items;
  for (const auto& constructor : itemConstructors) {
    if (auto item = constructor->GetItemCopy()) items.push_back(std::move(item));
  }
  if (!PlayerItems::Of(player).Inventory().TryAddItems(items)) return false;
  // Pickups are announced only after the inventory has accepted the items.
  for (const auto& item : items) GlobalEvents::CallItemPickedUp(*item, Object().Position());
  return true;
}

void Collectable::SetUsed() {
  used = true;
  collider->SetEnabled(false);
  InteractEvent();
}

}  // namespace game
