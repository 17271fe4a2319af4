#pragma once

#include <vector>

#include "engine/object/Color.h"
#include "game/devtools/experiments/Experiment.h"

namespace engine {
class SpriteRenderer;
}

namespace game::Testing {

// Finds the one colour that looks like several transparent ones over each other, and shows it
// beside them.
class AlphaBlendCalculator : public Experiment {
 public:
  std::vector<engine::Color> colors;  // the lowest first

  engine::Color Result() const;
  void Calculate();

  static void Describe(engine::Description<AlphaBlendCalculator>& d);

 private:
  std::vector<engine::Ref<engine::SpriteRenderer>> layers;  // one for each colour
  engine::Ref<engine::SpriteRenderer> single;
};

}  // namespace game::Testing
