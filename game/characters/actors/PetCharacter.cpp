/*
 * Ties a companion to its master. Initialize copies the master's side and level, and from then on
 * experience and kills are handed up to the master. PetInitializer makes this call for a companion
 * whose master is the hero.
 */
#include "game/characters/actors/PetCharacter.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/ai/EnemyAttackManager.h"
#include "game/characters/ai/TargetSeeker.h"

namespace game {

ENGINE_CLASS(PetCharacter);
ENGINE_CLASS(PetInitializer);

void PetCharacter::Describe(engine::Description<PetCharacter>& d) {
  d.Base<Creature>().Field("reachable", &PetCharacter::reachable);
}

void PetCharacter::Initialize(Character& newMaster, std::span<const StatModifier> modifiers) {
  master = &newMaster;
  SetSide(master->Side());
  TargetSeeker().SetMasterTarget(&newMaster);
  AttackManager().Initialize(*this);
  // The level is copied here once and doesn't follow the master's later level-ups by itself.
  Stats().levels.SetLvl(master->Lvl());
  Stats().AddModifiers(modifiers);
  ShowSpeeds();
  Stats().health.DeathEvent.Add(this, &PetCharacter::OnDeath);
  AddKillHandler({this, &PetCharacter::OnKilledSomeone});
  SetReachability(reachable);
}

void PetCharacter::GiveExp(const IExpGiver& giver) {
  // Without a master, or with one that can't receive experience, the cast gives null and the
  // experience is lost.
  if (auto* receiver = dynamic_cast<IExpReceiver*>(master.Get())) receiver->GiveExp(giver);
}

void PetCharacter::OnDeath(Character*) {
  Drop();
  FadeLater();
}

void PetCharacter::OnKilledSomeone(Character& prey) {
  if (master) master->KilledSomeone(prey);
}

void PetInitializer::Describe(engine::Description<PetInitializer>& d) {
  d.Field("petCharacter", &PetInitializer::petCharacter)
      .Field("modifiers", &PetInitializer::modifiers);
}

void PetInitializer::Awake() {
  if (!petCharacter) petCharacter = Object().Get<PetCharacter>();
  // Player::Awake sets the current hero, so it has to run before this. Otherwise the companion
  // stays without a master.
  if (Player* player = Player::Current()) petCharacter->Initialize(*player, modifiers);
}

}  // namespace game
