#include <algorithm>
#include <cmath>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace game {
namespace {

// Lays the picture of who dies on a slope along the ground. Its body is narrow, and would hold it
// out into the air.
class LiesOnSlopes : public engine::Component {
 public:
  static void Describe(engine::Description<LiesOnSlopes>&) {}

 protected:
  void Wake() override { character = Object().GetInParents<Character>(); }
  void LateUpdate() override {
    constexpr float pace = 120;  // degrees a second
    if (!character->Dead() && tilt == 0) return;
    const float way = pace * Time().Delta();
    tilt = std::clamp(character->Dead() ? Slope() : 0, tilt - way, tilt + way);
    const bool isMirrored = character->Object().WorldPlacement().x.x < 0;
    Object().SetLocalRotation(isMirrored ? -tilt : tilt);
  }

 private:
  // Of the ground below both ends of the picture, in degrees. Beyond an edge there is none.
  float Slope() const {
    constexpr float halfAPicture = 18;
    constexpr float steepest = 35;
    const engine::Vector2 feet = character->GetButtomPosition();
    auto groundAt = [&](float x) {
      return GamePhysics::GroundBelow(feet + engine::Vector2{x, halfAPicture}, 2 * halfAPicture);
    };
    const auto left = groundAt(-halfAPicture), right = groundAt(halfAPicture);
    if (!left || !right) return 0;
    const float slope = std::atan2(right->y - left->y, 2 * halfAPicture) / engine::degreesToRadians;
    return std::clamp(slope, -steepest, steepest);
  }

  engine::Ref<Character> character;
  float tilt = 0;
};
ENGINE_CLASS(LiesOnSlopes);

}  // namespace
}  // namespace game
