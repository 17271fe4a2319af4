// The curves of the game's balance. Content decides which one fills which place; everybody else
// only evaluates.
#pragma once

#include <unordered_map>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Geometry.h"
#include "game/foundation/Rarity.h"

namespace engine {
class Reader;
}

namespace game {

template <class Input>
class Formula : public engine::Asset {
 public:
  virtual float Evaluate(Input input) const = 0;
};

// How the values of stats grow with the level. L(1) is 0.4, L(100) about 20.
class LevelStatIncreasementFormula : public Formula<int> {
 public:
  float Evaluate(int level) const override;
  static void Describe(engine::Description<LevelStatIncreasementFormula>&) {}
};

class OldStatIncreaseFormula : public Formula<float> {
 public:
  float Evaluate(float level) const override;
  static void Describe(engine::Description<OldStatIncreaseFormula>&) {}
};

class EnchantmentFormula : public Formula<int> {
 public:
  float Evaluate(int step) const override;
  static void Describe(engine::Description<EnchantmentFormula>&) {}
};

class RarityStatIncreasementFormula : public Formula<Rarity> {
 public:
  float Evaluate(Rarity rarity) const override;
  static void Describe(engine::Description<RarityStatIncreasementFormula>&) {}
};

// The height of a line through points at this place.
float Follow(const std::vector<engine::Vector2>& curve, float value);

// A line through points, straight between them; before the first and after the last it is level.
template <class Input>
class CurveOver : public Formula<Input> {
 public:
  float Evaluate(Input value) const override;
  static void Describe(engine::Description<CurveOver>& description);

 private:
  std::vector<engine::Vector2> curve;
};
using Curve = CurveOver<float>;
using LevelCurve = CurveOver<int>;

// The experience that leads out of a level.
class LevelExpFormula : public Formula<int> {
 public:
  // The largest number for a level that isn't in the table.
  float Evaluate(int level) const override;
  static void Describe(engine::Description<LevelExpFormula>& description);

  // Two older curves, both much steeper than the table: one for 200 levels, and one for 100.
  static int GetExpOld(int level);
  static int GetExpNew(int level);

  struct Pair {
    int key = 0;
    int value = 0;
    static void Describe(engine::Description<Pair>& description);
  };

 private:
  void Index(const engine::Reader& reader);

  std::vector<Pair> lvlExperience;
  std::unordered_map<int, int> lvlExpDictionary;
};

// How statistics once grew with the level; monsters are still something special the more often.
float StatsLvlIncrease(float level);

}  // namespace game
