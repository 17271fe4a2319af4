#pragma once

#include "game/foundation/IChangeCallbackReceiver.h"

namespace game {

class Stat;

// What gives experience when it is beaten.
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

// A fighter's level, from 1 to 200, and the experience gathered towards the next.
class Levels : public engine::Tracked, public IChangeCallbackReceiver {
 public:
  static constexpr int MAX_LVL = 200;

  // The stat is the share of all experience that arrives, in per cent.
  explicit Levels(const Stat& expGainStat) : expGain(expGainStat) {}

  // 0 until it is first set.
  int Lvl() const { return lvl; }
  float CurrentExp() const { return currentExp; }
  // What leads out of the current level.
  float RequiredExp() const { return requiredExp; }

  void SetLvl(int level);
  void SetExp(float exp);
  // More from stronger ones, nothing from those ten levels below.
  void GiveExp(const IExpGiver& giver);
  // May raise several levels at once. Less than 1 is nothing.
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
