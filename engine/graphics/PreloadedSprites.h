#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {

class SpriteSeries;

// Loads sprites together with its object, and keeps them in memory as long as the object exists.
// Use it for sprites that no template names because code shows them, such as the flames on a
// burning character. Otherwise the first frame that shows such a sprite would have to wait for its
// atlas.
class PreloadedSprites : public Component {
 public:
  static void Describe(Description<PreloadedSprites>& description);

 private:
  std::vector<Ref<SpriteSeries>> series;
};

}  // namespace engine
