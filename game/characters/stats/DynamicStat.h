// Pools: stats whose value is how much fits in, with a current amount between 0 and that.
#pragma once

#include "engine/object/Ref.h"
#include "game/characters/stats/Stat.h"

namespace engine {
class Template;
}

namespace game {

class Character;

class IDynamicStat {
 public:
  virtual ~IDynamicStat() = default;
  virtual float CurrentValue() const = 0;
  virtual float MaxValue() const = 0;
  virtual void Regenerate(float amount) = 0;

  engine::Event<float, float> DynamicValueChanged;  // current, maximum
};

bool IsFull(const IDynamicStat& pool);
float GetCurrentCoef(const IDynamicStat& pool);
float GetCurrentPer(const IDynamicStat& pool);
bool HasValue(const IDynamicStat& pool, float amount);
// So many per cent of the maximum.
float GetPer(const IDynamicStat& pool, float percent);
float FlatValueToPer(const IDynamicStat& pool, float amount);

// What is seen when somebody is given back health or mana.
void ShowOn(Character& owner, engine::Ref<engine::Template> effect);

// A pool that skills spend, such as energy. Keeps its share when the maximum changes, and is full
// when that first rises from 0.
class DynamicStat : public Stat, public IDynamicStat {
 public:
  explicit DynamicStat(game::StatName name);

  float CurrentValue() const override { return currentValue; }
  float MaxValue() const override { return maxValue; }
  // Adds, whatever the sign of the amount.
  void Regenerate(float amount) override;
  void ChangeDynamicValue(float amount);
  // False, and nothing spent, when there isn't that much.
  bool TryWaste(float amount);

 private:
  void UpdateDynamicValue(float newMaximum);

  float maxValue;
  float currentValue;
};

// Spent by most skills.
class Mana : public Stat, public IDynamicStat {
 public:
  explicit Mana(engine::Ref<Character> manaOwner);

  float CurrentValue() const override { return currentValue; }
  float MaxValue() const override { return maxValue; }
  void Regenerate(float amount) override { Regenerate(amount, false, false); }
  void Regenerate(float amount, bool showText, bool showEffect);
  // What is spent sprays from the owner.
  void ChangeMana(float amount);
  bool TryWaste(float amount);

 private:
  void UpdateMaximum(float newMaximum);

  engine::Ref<Character> owner;
  float maxValue;
  float currentValue;
};

// Takes damage before health does, and refills by itself when nothing has hit it for a while.
class EnergyShield : public Stat, public IDynamicStat {
 public:
  explicit EnergyShield(engine::Ref<Character> shieldOwner);

  float CurrentValue() const override { return currentValue; }
  float MaxValue() const override { return maxValue; }
  void Regenerate(float amount) override;
  // Takes what it can off the damage. Any hit, on an empty shield too, delays the refilling.
  void TryDecreaseDamage(float& damage);
  void Restore();
  void Update();

 private:
  void UpdateMaximumLater();
  void UpdateMaximum();

  static constexpr float regenAfter = 2;
  static constexpr float regenEvery = 0.1f;
  static constexpr float regenCoef = 0.15f;  // of the maximum, each second

  engine::Ref<Character> owner;
  float currentValue;
  float maxValue;
  float timer = 0;  // since the last hit
  float regenTimer = 0;
};

// Fills a pool by its value each second.
class Regen : public Stat {
 public:
  Regen(game::StatName name, IDynamicStat& filledPool);
  void Update(float delta);

 private:
  static constexpr float tickFrequency = 1;

  IDynamicStat& pool;
  float timer = 0;
};

}  // namespace game
