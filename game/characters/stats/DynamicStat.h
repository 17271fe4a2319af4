// Pools: stats with a current amount, such as health or mana. The value of the stat is the maximum.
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
// GetPer converts a percentage of the maximum into an amount, FlatValueToPer an amount into a
// percentage.
float GetPer(const IDynamicStat& pool, float percent);
float FlatValueToPer(const IDynamicStat& pool, float amount);

// Plays an effect on a character that regains health or mana. Does nothing if the effect is null.
void ShowOn(Character& owner, engine::Ref<engine::Template> effect);

// A pool that skills spend, such as energy. When the maximum changes, the filled fraction stays the
// same. When the maximum rises from 0, the pool becomes full.
class DynamicStat : public Stat, public IDynamicStat {
 public:
  explicit DynamicStat(game::StatName name);

  float CurrentValue() const override { return currentValue; }
  float MaxValue() const override { return maxValue; }
  // Adds the absolute value of the amount, so a negative amount fills the pool, too.
  void Regenerate(float amount) override;
  void ChangeDynamicValue(float amount);
  // Spends the amount. If the pool holds less, returns false and spends nothing.
  bool TryWaste(float amount);

 private:
  void UpdateDynamicValue(float newMaximum);

  float maxValue;
  float currentValue;
};

// The pool that most skills spend.
class Mana : public Stat, public IDynamicStat {
 public:
  explicit Mana(engine::Ref<Character> manaOwner);

  float CurrentValue() const override { return currentValue; }
  float MaxValue() const override { return maxValue; }
  void Regenerate(float amount) override { Regenerate(amount, false, false); }
  void Regenerate(float amount, bool showText, bool showEffect);
  // Adds the amount, which may be negative. When mana is lost, particles spray from the owner.
  void ChangeMana(float amount);
  bool TryWaste(float amount);

 private:
  void UpdateMaximum(float newMaximum);

  engine::Ref<Character> owner;
  float maxValue;
  float currentValue;
};

// Absorbs damage before health does. Refills by itself when the owner hasn't been hit for a while.
class EnergyShield : public Stat, public IDynamicStat {
 public:
  explicit EnergyShield(engine::Ref<Character> shieldOwner);

  float CurrentValue() const override { return currentValue; }
  float MaxValue() const override { return maxValue; }
  void Regenerate(float amount) override;
  // Reduces the damage by what the shield absorbs. Every hit delays the refilling, even if the
  // shield is empty.
  void TryDecreaseDamage(float& damage);
  void Restore();
  void Update();

 private:
  void UpdateMaximumLater();
  void UpdateMaximum();

  static constexpr float regenAfter = 2;
  static constexpr float regenEvery = 0.1f;
  static constexpr float regenCoef = 0.15f;  // fraction of the maximum per second

  engine::Ref<Character> owner;
  float currentValue;
  float maxValue;
  float timer = 0;  // seconds since the last hit
  float regenTimer = 0;
};

// A stat that fills a pool: its value is added to the pool each second.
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
