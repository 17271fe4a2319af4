#pragma once

#include "game/characters/actors/Creature.h"
#include "game/characters/stats/Levels.h"
#include "game/characters/stats/LocationFeature.h"

namespace game {

class PassiveSkillAsset;

ENGINE_ENUM(EnemyRandomBuff, int, Allow, Disallow);

// How strong a kind of monster is, before its level counts.
struct StatsTemplate {
  float health = 0;
  float healthRegen = 0;  // a second
  float damage = 0;
  float defense = 0;
  float blockRate = 0;
  float penetration = 0;
  float criticalRate = 0;
  float movementSpeed = 0;  // the level doesn't change this one

  static void Describe(engine::Description<StatsTemplate>& d);
};

// A monster. Whoever makes it sets its level and what its place does to it in the same frame; with
// its first frame it gets its numbers, and now and then more than others have. A killer of the
// player's side is rewarded.
class MobCharacter : public Creature, public IExpGiver, public INeedLocationFeatures {
 public:
  int Lvl() const override { return Character::Lvl(); }
  float Exp() const override { return exp; }

  // Before its first frame.
  void SetLvl(int lvl) { Stats().levels.SetLvl(lvl); }
  void SetFeatures(const std::vector<LocationFeature>& placeFeatures) override;
  const std::vector<LocationFeature>& Features() const { return features; }

  void SetTargetIfAggressive(Character& target);
  // Back to where it came into the world, at once.
  void GoHome();
  // Blocks the experience, too.
  void SetDropBlocked(bool blocked) { dropBlocked = blocked; }
  void BlockDrop() { SetDropBlocked(true); }
  bool DropBlocked() const { return dropBlocked; }
  float CurrencyDropPower() const { return currencyDropPower; }
  float ItemDropQuantity() const { return itemDropQuantity; }
  float ItemDropQuality() const { return itemDropQuality; }
  // At least so many times the health of its kind and level, when one comes back to it.
  float HealthWhenMetAgain() const { return healthWhenMetAgain; }

  // The player's side has killed it, and is to find something for that.
  engine::Event<> RewardEvent;

  static void Describe(engine::Description<MobCharacter>& d);

 protected:
  void Awake() override;
  void Start() override;

 private:
  void AddBaseStats();
  void AddLevelStats(float percent);
  void ApplyFeatures();
  void RollRandomBuff();
  void ReceiveAura();
  void BecomeInvisible();
  void BecomeDefective();
  void MultiplyRewards(float factor);
  void OnDeath(Character* killer);
  void OnResurrected();
  void ForbidResurrection() { canResurrect = false; }
  void Resurrect();
  void Reward(Character& killer);

  float exp = 0;  // for each level
  EnemyRandomBuff randomBuff = EnemyRandomBuff::Allow;
  bool canResurrect = false;
  float currencyDropPower = 1;
  float itemDropQuantity = 1;
  float itemDropQuality = 1;
  StatsTemplate statsTemplate;
  float healthWhenMetAgain = 1;
  std::vector<StatModifier> additionalStats;
  std::vector<engine::Ref<PassiveSkillAsset>> passiveSkillBases;
  // In per cent.
  float defectiveChance = 1;
  float invisibleChance = 0;
  float auraChance = 3;

  std::vector<LocationFeature> features;
  engine::Vector2 home;
  bool dropBlocked = false;
};

}  // namespace game
