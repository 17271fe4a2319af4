/*
 * Drops items where an enemy dies. Awake subscribes to the death event of the character, and
 * OnDeath then calls DropItems, which each subclass implements with its own way of rolling. The
 * subclasses share the helpers of the base class: Factor scales a chance, Suits tests an item
 * against class and level, and Drop creates it at the enemy's position. ItemAssets lists the
 * possible drops without rolling.
 */
#include "game/loot/DeathDrops.h"

#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/foundation/Chance.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/items/ClassMethods.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemAssetInfo.h"
#include "game/loot/DropManager.h"
#include "game/loot/DropRequirement.h"

namespace game {

void DeathDrops::Awake() {
  // The character may sit on a parent object, so the drops can be placed on a child of the enemy.
  enemy = &RequireInParents<Character>(*this);
  enemy->Stats().health.DeathEvent.Add(this, &DeathDrops::OnDeath);
}

void DeathDrops::OnDeath(Character* killer) {
  auto* mob = dynamic_cast<MobCharacter*>(enemy.Get());
  // Only a MobCharacter can block its drops. For other characters the cast gives null, and the
  // items are dropped.
  if (!mob || !mob->DropBlocked()) DropItems(killer);
}

engine::Vector2 DeathDrops::Place() const { return enemy->Object().Position(); }

// Tests both class and level, whereas Drop tests only the level. A subclass that doesn't choose
// with Suits has to test the class itself.
bool DeathDrops::Suits(const ItemAsset& asset) const {
  return ClassMethods::ClassPrediction(asset) && DropManager::Fits(asset, enemy->Lvl());
}

void DeathDrops::Drop(const ItemAsset& asset) const {
  // An item that doesn't fit the enemy's level is silently left out, even after a successful roll.
  if (DropManager::Fits(asset, enemy->Lvl())) DropManager::DropItem(asset, enemy->Lvl(), Place());
}

void DeathDrops::Drop(const ItemAssetInfo& info) const {
  // Here the enemy's level only decides whether the item fits. Unlike in the overload above, it
  // isn't passed on to DropItem.
  if (DropManager::Fits(*info.itemBase, enemy->Lvl())) DropManager::DropItem(info, Place());
}

// Returns the number by which a chance is multiplied. It is 1, so without effect, if the drop
// doesn't scale or the enemy is no MobCharacter. Otherwise it comes from the DropQuality feature
// of the mob.
float DeathDrops::Factor(DifficultyInfluence scale) const {
  auto* mob = dynamic_cast<MobCharacter*>(enemy.Get());
  if (!mob || scale == DifficultyInfluence::DontScaleWithDifficulty) return 1;
  return FindFeature(mob->Features(), LocationFeatureType::DropQuality).Coef();
}

namespace {

// Returns the assets of all drops. "take" returns the asset of a single drop.
template <class Drops, class Take>
std::vector<engine::Ref<ItemAsset>> AssetsOf(const Drops& drops, Take take) {
  std::vector<engine::Ref<ItemAsset>> assets;
  // Keeps the order of the drops, and an asset that is listed twice appears twice.
  for (const auto& each : drops) assets.push_back(take(each));
  return assets;
}

// Rolls each drop independently of the others. Leaves out items that the player's class can't use.
class AdditionalDrops : public DeathDrops {
 public:
  struct DropWithRequirement {
    engine::Ref<ItemAsset> itemAsset;
    float chance = 0;
    // Optional. Null means that the drop has no condition besides its chance.
    engine::Ref<DropRequirement> requirement;
    DifficultyInfluence scale = DifficultyInfluence::ScaleWithDifficulty;

    static void Describe(engine::Description<DropWithRequirement>& d) {
      d.Needed("itemAsset", &DropWithRequirement::itemAsset)
          .Needed("chance", &DropWithRequirement::chance)
          .Field("requirement", &DropWithRequirement::requirement)
          .Field("scale", &DropWithRequirement::scale);
    }
  };

  std::vector<engine::Ref<ItemAsset>> ItemAssets() const override {
    return AssetsOf(drops, [](const auto& each) { return each.itemAsset; });
  }

  static void Describe(engine::Description<AdditionalDrops>& d) {
    d.Needed("drops", &AdditionalDrops::drops);
  }

 protected:
  void DropItems(Character* killer) override {
    for (const auto& each : drops) {
      // With a chance of 10 and a factor of 1.5, the item passes this roll in 15 per cent of
      // cases. A failed test skips just this drop, so one enemy can leave several items or none.
      if (!Chance(each.chance * Factor(each.scale))) continue;
      if (each.requirement && !each.requirement->IsFulfilled(Enemy(), killer)) continue;
      // Has to be tested here, because Drop looks only at the level.
      if (!ClassMethods::ClassPrediction(*each.itemAsset)) continue;
      Drop(*each.itemAsset);
    }
  }

 private:
  std::vector<DropWithRequirement> drops;
};
ENGINE_CLASS(AdditionalDrops);

// Has one chance for the whole group. If it succeeds, drops one of the items, chosen by weight.
class AdditionalDropsGroup : public DeathDrops {
 public:
  std::vector<engine::Ref<ItemAsset>> ItemAssets() const override {
    return AssetsOf(drops, [](const auto& each) { return each.element; });
  }

  static void Describe(engine::Description<AdditionalDropsGroup>& d) {
    d.Field("chance", &AdditionalDropsGroup::chance)
        .Field("scale", &AdditionalDropsGroup::scale)
        .Needed("drops", &AdditionalDropsGroup::drops);
  }

 protected:
  void DropItems(Character*) override {
    // An empty list must end here, since the chosen element is dereferenced below. The chance is
    // rolled once for the group, not once for each item.
    if (drops.empty() || !Chance(chance * Factor(scale))) return;
    Drop(*ChooseElement(drops, [this](const auto& asset) { return Suits(*asset); }));
  }

 private:
  // In per cent, before Factor is applied.
  float chance = 5;
  DifficultyInfluence scale = DifficultyInfluence::ScaleWithDifficulty;
  std::vector<Weightable<engine::Ref<ItemAsset>>> drops;
};
ENGINE_CLASS(AdditionalDropsGroup);

// Like AdditionalDropsGroup, but the group also depends on a requirement, and its chance isn't
// scaled with the difficulty. Its entries are ItemAssetInfo instead of plain assets, so they go
// through the other overload of Drop.
class AdditionalDropsGroupWithRequirements : public DeathDrops {
 public:
  std::vector<engine::Ref<ItemAsset>> ItemAssets() const override {
    return AssetsOf(drops, [](const auto& each) { return each.element.itemBase; });
  }

  static void Describe(engine::Description<AdditionalDropsGroupWithRequirements>& d) {
    d.Field("chance", &AdditionalDropsGroupWithRequirements::chance)
        .Needed("dropRequirement", &AdditionalDropsGroupWithRequirements::dropRequirement)
        .Needed("drops", &AdditionalDropsGroupWithRequirements::drops);
  }

 protected:
  void DropItems(Character* killer) override {
    // The requirement is tested first, so the chance is rolled only if it is fulfilled. It applies
    // to the whole group, and must be set, unlike the optional one in AdditionalDrops.
    if (!dropRequirement->IsFulfilled(Enemy(), killer) || !Chance(chance)) return;
    Drop(ChooseElement(drops, [this](const auto& info) { return Suits(*info.itemBase); }));
  }

 private:
  float chance = 5;
  engine::Ref<DropRequirement> dropRequirement;
  std::vector<Weightable<ItemAssetInfo>> drops;
};
ENGINE_CLASS(AdditionalDropsGroupWithRequirements);

}  // namespace
}  // namespace game
