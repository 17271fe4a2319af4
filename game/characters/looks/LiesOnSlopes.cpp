#include <algorithm>
#include <array>
#include <cmath>
#include <optional>

#include "engine/content/Describe.h"
#include "engine/object/Beside.h"
#include "engine/object/SceneObject.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/looks/Recoil.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace game {
namespace {

// Lays the picture of who dies on a slope along the ground. Its body is narrow, and would hold it
// out into the air.
class LiesOnSlopes : public engine::Component {
 public:
  static void Describe(engine::Description<LiesOnSlopes>&) {}

 protected:
  void Wake() override {
    character = &Above<Character>(*this);
    recoil = &Beside<Recoil>(*this);
    picture = &Beside<engine::SpriteRenderer>(*this);
  }
  void LateUpdate() override {
    constexpr float turns = 120;  // degrees a second
    constexpr float sinks = 30;   // units a second
    if (!character->Dead() && now.tilt == 0 && now.depth == 0) return;
    const Place wanted = character->Dead() ? OnTheGround() : Place{};
    const float turn = turns * Time().Delta(), way = sinks * Time().Delta();
    now.tilt = std::clamp(wanted.tilt, now.tilt - turn, now.tilt + turn);
    const bool isMirrored = character->Object().WorldPlacement().x.x < 0;
    Object().SetLocalRotation(isMirrored ? -now.tilt : now.tilt);
    const float before = now.depth;
    now.depth = std::clamp(wanted.depth, before - way, before + way);
    recoil->Shift({0, before - now.depth});
  }

 private:
  struct Place {
    float tilt = 0;   // degrees
    float depth = 0;  // units that the picture is lower than it would stand
  };

  // As steep as the ground below both ends of the picture, and as low as it can lie there without
  // vanishing in it. Beyond an edge there is no ground.
  Place OnTheGround() const {
    // Arms and weapons may hang down.
    const float half = 0.35f * picture->LocalBounds().Width();
    constexpr float steepest = 40, deepest = 12;
    constexpr float softness = 4;  // of grass
    const engine::Vector2 feet = character->GetButtomPosition();
    const auto groundAt = [&](float x) -> std::optional<float> {
      const auto below = GamePhysics::GroundBelow(feet + engine::Vector2{x, half}, 3 * half);
      if (!below) return std::nullopt;
      return below->y - feet.y;
    };
    std::array<float, 3> ground{};
    for (int i = 0; i < 3; ++i) {
      const auto height = groundAt(half * static_cast<float>(i - 1));
      if (!height) return {};
      ground[static_cast<std::size_t>(i)] = *height;
    }
    // Over an edge he lies on the side on which his middle is, and doesn't balance on it.
    const bool isOverEdge = 2 * ground[1] > ground[0] + ground[2] + softness;
    const float reach = isOverEdge ? softness : half;
    const float rises = groundAt(reach).value_or(0) - groundAt(-reach).value_or(0);
    const float slope = std::atan2(rises, 2 * reach) / engine::degreesToRadians;
    const float tilt = std::clamp(slope, -steepest, steepest);
    // It turns about its middle, which brings its lower side down.
    const float height = Object().Position().y + now.depth - feet.y;
    const float turned = tilt * engine::degreesToRadians;
    const float middle = height - height / std::cos(turned);
    const float rise = half * std::tan(turned);
    const std::array gaps{middle - rise - ground[0], middle - ground[1], middle + rise - ground[2]};
    const float least = *std::ranges::min_element(gaps);
    const float mean = (gaps[0] + gaps[1] + gaps[2]) / 3;
    return {tilt, std::clamp(std::min(mean, least + softness), 0.0f, deepest)};
  }

  engine::Ref<Character> character;
  engine::Ref<Recoil> recoil;
  engine::Ref<engine::SpriteRenderer> picture;
  Place now;
};
ENGINE_CLASS(LiesOnSlopes);

}  // namespace
}  // namespace game
