/*
 * Waits for the RewardEvent of the monster, then drops gold, crystals, the default loot and the
 * additional drops, one group per frame. Awake must run before AddDrop, which needs the monster.
 */
#include "game/loot/EnemyLoot.h"

#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/items/ClassMethods.h"
#include "game/items/ItemAsset.h"
#include "game/loot/DropManager.h"

namespace game {

ENGINE_CLASS(EnemyLoot);

void EnemyLoot::Describe(engine::Description<EnemyLoot>& d) {
  d.Field("newDrops", &EnemyLoot::newDrops);
}

void EnemyLoot::Awake() {
  mob = &RequireComponent<MobCharacter>(*this);
  mob->RewardEvent.Add(this, &EnemyLoot::OnReward);
}

void EnemyLoot::AddDrop(const std::vector<Drop>& drops) {
  // Each drop is copied, so the caller's list keeps its chances. Drops from the content are not
  // multiplied.
  for (Drop each : drops) {
    each.IncreaseChance(mob->ItemDropQuantity());
    newDrops.push_back(each);
  }
}

void EnemyLoot::OnReward() { StartRoutine(DropAll()); }

engine::Routine EnemyLoot::DropAll() {
  // Position and level are read once, before the first pause, so that all groups use the same
  // values.
  const engine::Vector2 position = Object().Position();
  const int lvl = mob->Character::Lvl();
  DropManager::DropGold(mob->CurrencyDropPower(), lvl, position);
  co_yield engine::NextFrame{};
  DropManager::DropCrystals(mob->CurrencyDropPower(), lvl, position);
  co_yield engine::NextFrame{};
  DropManager::DropDefaultItems(mob->ItemDropQuantity(), mob->ItemDropQuality(), lvl, position);
  co_yield engine::NextFrame{};
  for (const Drop& each : newDrops) {
    const auto asset = each.Roll();
    // The roll comes first, so an item that ClassPrediction rejects is lost and not replaced.
    if (asset && ClassMethods::ClassPrediction(*asset)) {
      DropManager::DropItem(*asset, lvl, position);
    }
  }
}

}  // namespace game
