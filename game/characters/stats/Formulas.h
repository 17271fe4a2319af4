// The formulas of the game's balance, such as how stats grow with the level. The content files
// (JSON) set the formula for each purpose (see CharacterFiles). All other code only calls Evaluate.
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

// The factor by which stats grow with the level: 0.4 at level 1, about 20 at level 100.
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

// Returns y of the curve at x = value, with straight lines between the points. Before the first and
// after the last point y stays the same. 0 if there are no points.
float Follow(const std::vector<engine::Vector2>& curve, float value);

// A formula that is set in the JSON as the points of a curve; see Follow.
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

// The experience that a character needs to get from a level to the next.
class LevelExpFormula : public Formula<int> {
 public:
  // If the table lacks the level, returns the largest float, so that nobody gets beyond that level.
  float Evaluate(int level) const override;
  static void Describe(engine::Description<LevelExpFormula>& description);

  // Former formulas for the experience that the next level needs. Both ask for much more than the
  // table that Evaluate uses. GetExpOld was made for 200 levels, GetExpNew for 100.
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

// The former growth of stats with the level. Today it only raises the chances that a monster
// becomes a special one; see MobCharacter.
float StatsLvlIncrease(float level);

}  // namespace game
