#pragma once

#include "engine/object/Component.h"
#include "game/characters/damage/HitData.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

class OverlapTrigger;

// Spears that shoot up out of the ground. As soon as they are fully out, they hit all enemies
// inside overlapTrigger.
class IceSpears : public engine::Component {
 public:
  void Initialize(const HitData& newHit, engine::Vector2 position, engine::Vector2 scale);

  static void Describe(engine::Description<IceSpears>& d);

 private:
  engine::Routine Rise();

  engine::Ref<OverlapTrigger> overlapTrigger;
  HitData hit;
};

}  // namespace game
