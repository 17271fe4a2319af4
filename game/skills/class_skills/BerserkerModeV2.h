#pragma once

#include "game/skills/bases/ExtendedSkill.h"

namespace game {

class Effect;

// A rage that fills while its owner fights. When it is full, it can be let out, and lasts until it
// has drained.
class BerserkerModeV2 : public EnergySkill {
 public:
  std::string GetDescription() const override;

  static void Describe(engine::Description<BerserkerModeV2>& d);

 protected:
  void OnInitialized() override;
  RankLadder Ranks() override;
  engine::Routine OnLongAction() override;
  void OnAfterCast() override;

 private:
  void OnDamageTaken(const HitResult& hit);

  CachedFloat duration = 10;
  CachedFloat healPer = 3;  // of all health, each second
  CachedFloat attackSpeed = 0;
  CachedFloat damage = 0;  // per cent more
  std::shared_ptr<Effect> rage;
};

// The same rage for who doesn't fill it by fighting: it has a cooldown instead.
class BerserkerMode : public ExtendedSkill {
 public:
  std::string GetDescription() const override;

  static void Describe(engine::Description<BerserkerMode>& d);

 protected:
  RankLadder Ranks() override;
  void OnAction() override;

 private:
  CachedFloat duration = 10;
  CachedFloat healPer = 3;
  CachedFloat attackSpeed = 0;
};

// Gives energy to all such skills of the character that aren't in use. Whether there is one.
bool GiveRage(const Character& character, float energy);

}  // namespace game
