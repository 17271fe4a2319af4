#pragma once

#include "game/characters/actors/Creature.h"
#include "game/characters/stats/Levels.h"

namespace game {

// A companion: follows its master and fights for it. It has the master's side and level, and the
// master is credited with its kills.
class PetCharacter : public Creature, public IExpReceiver {
 public:
  // The summoner has to call this once.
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

// Makes the hero the master of the companion on the same object. Used for companions that items
// summon.
class PetInitializer : public engine::Component {
 public:
  static void Describe(engine::Description<PetInitializer>& d);

 protected:
  void Awake() override;

 private:
  engine::Ref<PetCharacter> petCharacter;
  std::vector<StatModifier> modifiers;
};

}  // namespace game
