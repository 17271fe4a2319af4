#pragma once

#include "game/characters/actors/Creature.h"
#include "game/characters/stats/Levels.h"

namespace game {

// Follows a master and fights for it: of the same side and level, and its kills are the master's.
class PetCharacter : public Creature, public IExpReceiver {
 public:
  // By who summons it, once.
  void Initialize(Character& newMaster, std::span<const StatModifier> modifiers);
  Character* Master() const { return master.Get(); }
  void GiveExp(const IExpGiver& giver) override;

  static void Describe(engine::Description<PetCharacter>& d);

 private:
  void OnDeath(Character* killer);
  void OnKilledSomeone(Character& prey);

  bool reachable = true;
  engine::Ref<Character> master;
};

}  // namespace game
