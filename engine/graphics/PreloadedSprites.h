#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {

class SpriteSeries;

// Loads sprites together with its object, and keeps them in memory as long as the object exists.
// This is for sprites that no template names because code shows them, such as the flames on a
// burning character. Without it, the first frame that shows them would have to wait for their
// atlas.
class PreloadedSprites : public Component {
 public:
  static void Describe(Description<PreloadedSprites>& description);

 private:
  std::vector<Ref<SpriteSeries>> series;
};

}  // namespace engine
