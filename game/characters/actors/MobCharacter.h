#pragma once

#include "game/characters/actors/Creature.h"
#include "game/characters/stats/Levels.h"
#include "game/characters/stats/LocationFeature.h"

namespace game {

class PassiveSkillAsset;

ENGINE_ENUM(EnemyRandomBuff, int, Allow, Disallow);

// The strength of a kind of monster. Almost all values are multiplied by factors that grow with the
// level.
struct StatsTemplate {
  float health = 0;
  float healthRegen = 0;  // per second
  float damage = 0;
  float defense = 0;
  float blockRate = 0;
  float penetration = 0;
  float criticalRate = 0;
  float movementSpeed = 0;  // doesn't grow with the level

  static void Describe(engine::Description<StatsTemplate>& d);
};

// A monster. Its creator has to set the level and the features of the location in the same frame,
// because Start computes the stats from them. Start also turns some monsters into special ones,
// which are stronger and give more rewards. If the hero or a companion kills the monster, the
// killer receives experience, and loot falls.
class MobCharacter : public Creature, public IExpGiver, public INeedLocationFeatures {
 public:
  int Lvl() const override { return Character::Lvl(); }
  float Exp() const override { return exp; }

  // Call this before Start, which computes the stats.
  void SetLvl(int lvl) { Stats().levels.SetLvl(lvl); }
  void SetFeatures(const std::vector<LocationFeature>& placeFeatures) override;
  const std::vector<LocationFeature>& Features() const { return features; }

  void SetTargetIfAggressive(Character& target);
  // Moves the monster back to the position where it was created, if it is alive.
  void GoHome();
  // While drops are blocked, the monster's death brings neither loot nor experience.
  void SetDropBlocked(bool blocked) { dropBlocked = blocked; }
  void BlockDrop() { SetDropBlocked(true); }
  bool DropBlocked() const { return dropBlocked; }
  float CurrencyDropPower() const { return currencyDropPower; }
  float ItemDropQuantity() const { return itemDropQuantity; }
  float ItemDropQuality() const { return itemDropQuality; }
  // For bosses: when the hero comes back to fight a defeated boss again, the boss has at least this
  // many times the usual health of its kind and level.
  float HealthWhenMetAgain() const { return healthWhenMetAgain; }

  // Raised when the hero or a companion has killed the monster and loot should fall.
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

  float exp = 0;  // per level; Start multiplies it by the level
  EnemyRandomBuff randomBuff = EnemyRandomBuff::Allow;
  bool canResurrect = false;
  float currencyDropPower = 1;
  float itemDropQuantity = 1;
  float itemDropQuality = 1;
  StatsTemplate statsTemplate;
  float healthWhenMetAgain = 1;
  std::vector<StatModifier> additionalStats;
  std::vector<engine::Ref<PassiveSkillAsset>> passiveSkillBases;
  // Chances in percent that Start makes the monster a special one.
  float defectiveChance = 1;
  float invisibleChance = 0;
  float auraChance = 3;

  std::vector<LocationFeature> features;
  engine::Vector2 home;
  bool dropBlocked = false;
};

// Whether the character is in a fight: a monster nearby has chosen it as its target.
bool IsHunted(const Character& character);

}  // namespace game
