#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Ref.h"

namespace engine {

class Sprite;

// The time that an animation runs by: the game's, which stands still in a pause, or the player's.
ENGINE_ENUM(AnimationClock, int, Game, Real);

// Shows a sprite that animations may change: in the scene or in the interface.
class IShowsSprite {
 public:
  virtual ~IShowsSprite() = default;
  virtual void SetSprite(Ref<Sprite> sprite) = 0;
};

// Can be made transparent by animations.
class IFades {
 public:
  virtual ~IFades() = default;
  virtual void SetAlpha(float alpha) = 0;
};

}  // namespace engine
