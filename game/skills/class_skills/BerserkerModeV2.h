#pragma once

#include "game/characters/damage/HitData.h"
#include "game/skills/bases/ExtendedSkill.h"

namespace game {

class Effect;

// The owner collects energy by fighting. Once the energy is full, the player can start a rage, in
// which the owner is stronger. The rage lasts until the energy is used up.
class BerserkerModeV2 : public EnergySkill {
 public:
  std::string GetDescription() const override;

  static void Describe(engine::Description<BerserkerModeV2>& d);

 protected:
  void OnInitialized() override;
  RankProgression Ranks() override;
  engine::Routine OnLongAction() override;
  void OnAfterCast() override;

 private:
  void OnDamageTaken(const HitResult& hit);

  CachedFloat duration = 10;
  CachedFloat healPer = 3;  // percent of the maximum health, each second
  CachedFloat attackSpeed = 0;
  CachedFloat damage = 0;  // percent more damage
  std::shared_ptr<Effect> rage;
};

// The same rage as in BerserkerModeV2, but with a cooldown instead of energy. Meant for characters
// who collect no energy by fighting.
class BerserkerMode : public ExtendedSkill {
 public:
  std::string GetDescription() const override;

  static void Describe(engine::Description<BerserkerMode>& d);

 protected:
  RankProgression Ranks() override;
  void OnAction() override;

 private:
  CachedFloat duration = 10;
  CachedFloat healPer = 3;
  CachedFloat attackSpeed = 0;
};

// Adds energy to the character's berserker modes that aren't in use. False if there are none.
bool GiveRage(const Character& character, float energy);

}  // namespace game
