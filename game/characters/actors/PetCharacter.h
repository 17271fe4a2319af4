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

// Gives the pet on its object to the player as soon as it wakes: for pets that items call.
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
