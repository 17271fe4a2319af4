/*
 * Turns templates on scene objects into a loot table for one player. LootTableTemplate finds the
 * group templates, asks each for an instance and collects the results. The items are filtered by
 * class while the instances are made, so a table fits only the class of the player it was made
 * for. GetItemAssets skips that filter and lists the items for all classes.
 */
#include "game/loot/deprecated/LootGroups.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ClassMethods.h"
#include "game/items/ItemAsset.h"
#include "game/loot/ItemPools.h"

namespace game::DropV4 {

ENGINE_CLASS(SimpleLootGroupTemplate);
ENGINE_CLASS(QualityLootGroupTemplate);
ENGINE_CLASS(LootTableTemplate);

namespace {

// If the class can't use any of the items, the group still comes back, with an empty list and its
// full chance.
std::shared_ptr<LootGroup> MakeGroup(float chance, Boosters boosters,
                                     const std::vector<engine::Ref<ItemAsset>>& items,
                                     const Player& player) {
  auto group = std::make_shared<LootGroup>();
  group->Chance = chance;
  group->Boosters = boosters;
  group->itemAssets = ClassMethods::Filter(player.Class(), items);
  return group;
}

}  // namespace

void LootGroupTemplate::Describe(engine::Description<LootGroupTemplate>& d) {
  d.Field("chance", &LootGroupTemplate::chance);
}

void SimpleLootGroupTemplate::Describe(engine::Description<SimpleLootGroupTemplate>& d) {
  d.Base<LootGroupTemplate>()
      .Needed("itemAssets", &SimpleLootGroupTemplate::itemAssets)
      .Field("boosters", &SimpleLootGroupTemplate::boosters);
}

std::shared_ptr<ILootGroup> SimpleLootGroupTemplate::GetInstance(const Player& player) const {
  return MakeGroup(Chance(), boosters, itemAssets, player);
}

void QualityLootGroupTemplate::Describe(engine::Description<QualityLootGroupTemplate>& d) {
  d.Base<LootGroupTemplate>().Needed("entries", &QualityLootGroupTemplate::entries);
}

std::vector<engine::Ref<ItemAsset>> QualityLootGroupTemplate::GetItemAssets() const {
  std::vector<engine::Ref<ItemAsset>> all;
  for (const auto& entry : entries) all = Merge(std::move(all), entry.key->ItemBases());
  return all;
}

std::shared_ptr<ILootGroup> QualityLootGroupTemplate::GetInstance(const Player& player) const {
  auto group = std::make_shared<QualityLootGroup>();
  // Only the chance is set here, so the outer group keeps its default booster, Quantity. The inner
  // groups get Quality, and each takes its own chance from the value of its entry, in the order of
  // the entries.
  group->Chance = Chance();
  for (const auto& entry : entries) {
    group->groups.push_back(
        MakeGroup(entry.value, Boosters::Quality, entry.key->ItemBases(), player));
  }
  return group;
}

const std::vector<ILootGroupTemplate*>& LootTableTemplate::GroupAssets() {
  // Searches the children once and keeps the pointers, which own nothing. Groups added after a
  // successful search are not noticed, while an empty result is searched again at the next call.
  if (groupAssets.empty()) groupAssets = Object().GetAllInChildren<ILootGroupTemplate>(true);
  return groupAssets;
}

std::vector<engine::Ref<ItemAsset>> LootTableTemplate::GetItemAssets() {
  std::vector<engine::Ref<ItemAsset>> all;
  for (const auto* group : GroupAssets()) all = Merge(std::move(all), group->GetItemAssets());
  return all;
}

LootTable LootTableTemplate::GetInstance(const Player& player) {
  LootTable table;
  for (const auto* group : GroupAssets()) table.groups.push_back(group->GetInstance(player));
  return table;
}

}  // namespace game::DropV4
