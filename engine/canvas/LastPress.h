#pragma once

#include "engine/object/Ref.h"

namespace engine {

class SceneObject;

// What somebody pressed last, with one key or on one spot of the screen, and what he means who
// presses on there.
//
// Something else may have come meanwhile: a window, what lay behind one, the next thing in the
// world. He can't mean that before he has noticed, so the press goes nowhere. He has noticed when
// he pauses, or presses it for a while. What only gives something he takes at once: one after the
// other, as fast as he presses.
class LastPress {
 public:
  struct Aim {
    Ref<SceneObject> target;  // none for what only gives something: all the same
    bool isInWorld = false;   // see IWorldButton

    bool IsPickup() const { return isInWorld && target.IsNone(); }
  };
  enum class By { Finger, Key };

  // Times are real seconds in which he could see what there is.
  LastPress() = default;
  LastPress(const Aim& ownAim, By by, double time);

  // Nothing depends on it any more.
  bool IsOver(double time) const { return time >= until; }
  // Whether he can't mean what is there now.
  bool Forbids(const Aim& now, double time) const;
  // He presses on, whatever is there now.
  void GoOn(const Aim& now, double time);

 private:
  Aim aim;
  double until = 0;  // he means the same
  double pause = 0;  // and so much longer after each further press
  // Something else that he presses, and since when.
  Ref<SceneObject> wish;
  double wishedSince = 0;
};

}  // namespace engine
