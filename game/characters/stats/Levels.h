#pragma once

#include "game/foundation/IChangeCallbackReceiver.h"

namespace game {

class Stat;

// Gives experience to the character that defeats it.
class IExpGiver {
 public:
  virtual ~IExpGiver() = default;
  virtual int Lvl() const = 0;
  virtual float Exp() const = 0;
};

class IExpReceiver {
 public:
  virtual ~IExpReceiver() = default;
  virtual void GiveExp(const IExpGiver& giver) = 0;
};

// A character's level, from 1 to MAX_LVL, and the experience gathered towards the next level.
class Levels : public engine::Tracked, public IChangeCallbackReceiver {
 public:
  static constexpr int MAX_LVL = 200;

  // expGainStat scales all experience that the character receives, in percent.
  explicit Levels(const Stat& expGainStat) : expGain(expGainStat) {}

  // 0 until SetLvl is called for the first time.
  int Lvl() const { return lvl; }
  float CurrentExp() const { return currentExp; }
  // The experience needed to get from the current level to the next.
  float RequiredExp() const { return requiredExp; }

  void SetLvl(int level);
  void SetExp(float exp);
  // The higher the giver's level is above this level, the more its experience counts. A giver that
  // is ten or more levels lower gives none.
  void GiveExp(const IExpGiver& giver);
  // Can raise the character by several levels at once. Ignores amounts below 1.
  void GiveExp(float amount);

  engine::Event<int> LvlChanged;
  engine::Event<> LvlUpEvent;
  engine::Event<float, float> ExpChanged;  // current, required
  engine::Event<float> ExpGiven;

 private:
  void CheckExp();
  void LevelUp();

  const Stat& expGain;
  int lvl = 0;
  float currentExp = 0;
  float requiredExp = 0;
};

}  // namespace game
