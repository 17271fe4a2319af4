#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/loot/Drop.h"

namespace game {

class MobCharacter;

// Drops the loot of a monster that the player has killed: money, the loot of the location, and
// additional drops.
class EnemyLoot : public engine::Component, public IHasDrop {
 public:
  // The chances of these drops are multiplied by the ItemDropQuantity of the monster.
  void AddDrop(const std::vector<Drop>& drops) override;
  const std::vector<Drop>& Drops() const { return newDrops; }

  static void Describe(engine::Description<EnemyLoot>& d);

 protected:
  void Awake() override;

 private:
  void OnReward();
  // Spreads the work over several frames, so that no frame takes too long.
  engine::Routine DropAll();

  engine::Ref<MobCharacter> mob;
  std::vector<Drop> newDrops;
};

}  // namespace game
