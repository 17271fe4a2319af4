#pragma once

namespace engine {

class SceneObject;

// A button on the screen that stands for a thing in the world, such as an NPC or a chest. The same
// button can stand for another thing later, so PointerRouter asks for the thing when the button is
// pressed.
class IWorldButton {
 public:
  virtual ~IWorldButton() = default;
  // The thing for which the button stands now. Null for all pickups, on the ground or in a chest:
  // they count as the same thing, so the player can take one after the other without a pause.
  virtual SceneObject* WorldTarget() const = 0;
};

}  // namespace engine
