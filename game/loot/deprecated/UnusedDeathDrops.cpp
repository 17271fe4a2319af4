// Additional drops of monsters. No file in content/ uses them.
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/characters/actors/Damageable.h"
#include "game/foundation/Chance.h"
#include "game/foundation/Chanceable.h"
#include "game/foundation/collections/SerializablePair.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemAssetInfo.h"
#include "game/loot/DeathDrops.h"
#include "game/loot/DropManager.h"

namespace game {
namespace {

// Rolls each item independently of the others. Also drops items that the player's class can't use.
class AdditionalIndependentDropsGroup : public DeathDrops {
 public:
  std::vector<engine::Ref<ItemAsset>> ItemAssets() const override {
    std::vector<engine::Ref<ItemAsset>> assets;
    for (const auto& each : drops) assets.push_back(each.value.itemBase);
    return assets;
  }

  static void Describe(engine::Description<AdditionalIndependentDropsGroup>& d) {
    d.Field("scale", &AdditionalIndependentDropsGroup::scale)
        .Needed("drops", &AdditionalIndependentDropsGroup::drops);
  }

 protected:
  void DropItems(Character*) override {
    for (const auto& [chance, info] : drops) {
      if (Chance(chance * Factor(scale))) Drop(info);
    }
  }

 private:
  DifficultyInfluence scale = DifficultyInfluence::ScaleWithDifficulty;
  SerializablePairs<float, ItemAssetInfo> drops;
};
ENGINE_CLASS(AdditionalIndependentDropsGroup);

// Drops items when the character on the same object dies. Each item has its own chance, which the
// difficulty of the location doesn't change. Even monsters for which MobCharacter::DropBlocked() is
// true drop these items.
class DropOnDeath : public engine::Component {
 public:
  static void Describe(engine::Description<DropOnDeath>& d) {
    d.Needed("chanceables", &DropOnDeath::chanceables);
  }

 protected:
  void Awake() override {
    auto* damageable = Object().Get<Damageable>();
    if (damageable) damageable->Health().SelfDeathEvent.Add(this, &DropOnDeath::OnDeath);
  }

 private:
  void OnDeath(Character& dead) {
    for (const auto& asset : Roll(chanceables)) {
      DropManager::DropItem(*asset, dead.Lvl(), dead.Object().Position());
    }
  }

  std::vector<Chanceable<engine::Ref<ItemAsset>>> chanceables;
};
ENGINE_CLASS(DropOnDeath);

}  // namespace
}  // namespace game
