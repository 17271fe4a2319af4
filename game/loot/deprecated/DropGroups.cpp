/*
 * Lets the group templates treat their three kinds of entries alike: overloads of GetItemBase and
 * PossibleDrops pass a nested group on to its own virtual method, draw from a pool, or return a
 * single item as it is. Calls go down through nested groups until they reach a pool, a list or an
 * item.
 */
#include "game/loot/deprecated/DropGroups.h"

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ClassMethods.h"
#include "game/items/ItemAsset.h"

namespace game::DropV3 {

ENGINE_CLASS(ItemBasesGroup);
ENGINE_CLASS(QualityGroupOfDropGroups);
ENGINE_CLASS(WeightGroupOfDropGroups);
ENGINE_CLASS(QualityGroupOfSimpleItemBaseGroups);
ENGINE_CLASS(WeightGroupOfItemBases);
ENGINE_CLASS(DropTemplate);

namespace {

// Takes the list by value, so filtering leaves the caller's list whole. Without a current player
// nothing is filtered, and any item of the list can be drawn.
engine::Ref<ItemAsset> GetUsable(DropGroup::Items items) {
  if (const Player* player = Player::Current()) {
    items = ClassMethods::Filter(player->Class(), std::move(items));
  }
  return GetRandomElement(items);
}

}  // namespace

engine::Ref<ItemAsset> GetItemBase(const engine::Ref<DropGroup>& group, float dropQuality) {
  return group->GetItemBase(dropQuality);
}
engine::Ref<ItemAsset> GetItemBase(const engine::Ref<SimpleItemBaseGroup>& pool, float) {
  return GetUsable(pool->ItemBases());
}
// No class check happens here, so a WeightGroupOfItemBases can give an item that the hero can't
// use.
engine::Ref<ItemAsset> GetItemBase(const engine::Ref<ItemAsset>& item, float) { return item; }

DropGroup::Items PossibleDrops(const engine::Ref<DropGroup>& group) {
  return group->PossibleDrops();
}
DropGroup::Items PossibleDrops(const engine::Ref<SimpleItemBaseGroup>& pool) {
  return pool->ItemBases();
}
DropGroup::Items PossibleDrops(const engine::Ref<ItemAsset>& item) { return {item}; }

void ItemBasesGroup::Describe(engine::Description<ItemBasesGroup>& d) {
  d.Needed("itemBases", &ItemBasesGroup::itemBases);
}

engine::Ref<ItemAsset> ItemBasesGroup::GetItemBase(float) { return GetUsable(itemBases); }

void DropTemplate::Describe(engine::Description<DropTemplate>& d) {
  d.Needed("chanceableDropGroups", &DropTemplate::chanceableDropGroups);
}

DropGroup::Items DropTemplate::PossibleDrops() const {
  DropGroup::Items all;
  for (const auto& each : chanceableDropGroups) {
    all = Merge(std::move(all), each.element->PossibleDrops());
  }
  return all;
}

}  // namespace game::DropV3
