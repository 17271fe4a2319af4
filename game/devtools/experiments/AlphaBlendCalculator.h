#pragma once

#include <vector>

#include "engine/object/Color.h"
#include "game/devtools/experiments/Experiment.h"

namespace engine {
class SpriteRenderer;
}

namespace game::Testing {

// Calculates the single colour that looks the same as several transparent colours on top of each
// other, and shows both side by side.
class AlphaBlendCalculator : public Experiment {
 public:
  std::vector<engine::Color> colors;  // from the lowest to the topmost

  engine::Color Result() const;
  void Calculate();

  static void Describe(engine::Description<AlphaBlendCalculator>& d);

 private:
  std::vector<engine::Ref<engine::SpriteRenderer>> layers;  // one for each colour
  engine::Ref<engine::SpriteRenderer> single;
};

}  // namespace game::Testing
