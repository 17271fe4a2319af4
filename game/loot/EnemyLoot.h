#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/loot/Drop.h"

namespace game {

class MobCharacter;

// What a monster leaves to the player who killed it: money, what its place has to give, and drops
// of its own.
class EnemyLoot : public engine::Component, public IHasDrop {
 public:
  // They are the likelier the more the monster drops.
  void AddDrop(const std::vector<Drop>& drops) override;
  const std::vector<Drop>& Drops() const { return newDrops; }

  static void Describe(engine::Description<EnemyLoot>& d);

 protected:
  void Awake() override;

 private:
  void OnReward();
  // Spread over some frames.
  engine::Routine DropAll();

  engine::Ref<MobCharacter> mob;
  std::vector<Drop> newDrops;
};

}  // namespace game
