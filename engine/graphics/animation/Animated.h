#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Ref.h"

namespace engine {

class Sprite;

// The clock by which an animation runs. The Game clock stands still while the game is paused, the
// Real clock never does.
ENGINE_ENUM(AnimationClock, int, Game, Real);

// A component with a sprite that animations can change, in the scene or in the interface.
class IShowsSprite {
 public:
  virtual ~IShowsSprite() = default;
  virtual void SetSprite(Ref<Sprite> sprite) = 0;
};

// A component with an opacity that animations can change.
class IFades {
 public:
  virtual ~IFades() = default;
  virtual void SetAlpha(float alpha) = 0;
};

}  // namespace engine
