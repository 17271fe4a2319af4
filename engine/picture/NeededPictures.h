#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {

class SpriteSeries;

// Names pictures that code shows without any template around it naming them, such as the flames on
// whoever burns. They are in memory as long as its object is there, so that no frame waits for
// them.
class NeededPictures : public Component {
 public:
  static void Describe(Description<NeededPictures>& description);

 private:
  std::vector<Ref<SpriteSeries>> series;
};

}  // namespace engine
