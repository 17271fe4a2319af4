#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>
#include <vector>

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/looks/HitStop.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/foundation/collections/Lists.h"

namespace game {
namespace {

// Lays the picture of who dies on the ground that is there. He falls to a side, and his body, which
// stays where it was, is narrow: it would hold him out over an edge, into a wall or off a slope.
class LiesOnGround : public engine::Component {
 public:
  static void Describe(engine::Description<LiesOnGround>&) {}

 protected:
  void Awake() override {
    character = &RequireInParents<Character>(*this);
    recoil = &RequireComponent<HitStop>(*this);
    picture = &RequireComponent<engine::SpriteRenderer>(*this);
  }
  void LateUpdate() override {
    constexpr float turns = 120;  // degrees a second
    constexpr float slides = 60;  // units a second
    constexpr float sinks = 30;   // units a second
    const bool isStanding = !character->Dead() && now == Place{};
    const float size = Size();
    if (isStanding || size == 0) return;
    const Place wanted = character->Dead() ? OnTheGround() : Place{};
    const auto approach = [this](float& value, float to, float pace) {
      const float most = pace * Time().Delta();
      value = std::clamp(to, value - most, value + most);
    };
    const engine::Vector2 before = now.way;
    approach(now.tilt, wanted.tilt, turns);
    approach(now.way.x, wanted.way.x, slides);
    approach(now.way.y, wanted.way.y, sinks);
    // Its parent may be large, and look to the left.
    Object().SetLocalRotation(size < 0 ? -now.tilt : now.tilt);
    recoil->Shift({(now.way.x - before.x) / size, (now.way.y - before.y) / std::abs(size)});
  }

 private:
  struct Place {
    float tilt = 0;       // degrees
    engine::Vector2 way;  // units, from where the picture would be on a plain
    bool operator==(const Place&) const = default;
  };

  // Below 0 when he looks to the left.
  float Size() const { return character->Object().WorldTransform().x.x; }

  // From one edge or wall to the next, as seen from the feet.
  struct Ground {
    static constexpr float stride = 4;
    float from;
    std::vector<float> heights;  // one after each stride

    float To() const { return from + stride * static_cast<float>(heights.size() - 1); }
    float At(float x) const {
      const float strides = (std::clamp(x, from, To()) - from) / stride;
      return heights[static_cast<std::size_t>(std::lround(strides))];
    }
  };

  // None when he falls. His body may hang on an edge beside the ground.
  std::optional<Ground> FeelGround(float farthest) const {
    const engine::Vector2 feet = character->GetButtomPosition();
    const auto feel = [feet](engine::Vector2 near, float reach) -> std::optional<float> {
      const engine::Vector2 above = feet + near + engine::Vector2{0, reach};
      const auto ground = GamePhysics::GroundBelow(above, 2 * reach);
      if (!ground || ground->y >= above.y) return std::nullopt;
      return ground->y - feet.y;
    };
    const auto follow = [&](engine::Vector2 begin, float stride) {
      constexpr float steepest = 7;  // over one stride
      std::vector<float> heights{begin.y};
      for (float x = begin.x + stride; std::abs(x) <= farthest; x += stride) {
        const auto next = feel({x, heights.back()}, steepest);
        if (!next) break;
        heights.push_back(*next);
      }
      return heights;
    };
    const float side = character->Collider()->Bounds().Width() / 2;
    for (float x : {0.0f, -side, side}) {
      const auto below = feel({x, 0}, side);
      if (!below) continue;
      std::vector<float> heights = follow({x, *below}, -Ground::stride);
      const float from = x - Ground::stride * static_cast<float>(heights.size() - 1);
      std::ranges::reverse(heights);
      heights.pop_back();
      return Ground{from, Merge(std::move(heights), follow({x, *below}, Ground::stride))};
    }
    return std::nullopt;
  }

  // In radians: as steep as the ground below both ends.
  static float TiltOn(const Ground& ground, float middle, float half) {
    constexpr float steepest = 40 * engine::degreesToRadians;
    // Over an edge he lies on the side on which his middle is, and doesn't balance on it.
    const float bend = ground.At(middle - half) + ground.At(middle + half) - 2 * ground.At(middle);
    const float reach = bend < -softness ? softness : half;
    const float rise = ground.At(middle + reach) - ground.At(middle - reach);
    return std::clamp(std::atan2(rise, 2 * reach), -steepest, steepest);
  }
  // As low as he can lie below the ground at his middle without vanishing in it.
  static float DepthOn(const Ground& ground, float middle, float half, float tilt) {
    constexpr float deepest = 12;
    const auto gapAt = [&](float x) {
      return x * std::tan(tilt) + ground.At(middle) - ground.At(middle + x);
    };
    const float left = gapAt(-half), right = gapAt(half);
    const float depth = std::min((left + right) / 3, std::min({left, right, 0.0f}) + softness);
    return std::clamp(depth, 0.0f, deepest);
  }

  // Where there is room for all of him, or else in the middle of what there is.
  Place OnTheGround() const {
    const engine::Vector2 foot = Object().Position() - now.way - character->GetButtomPosition();
    const engine::Rect bounds = picture->LocalBounds();
    const float fromFoot = bounds.Center().x * Size();
    const float falls = foot.x + fromFoot;
    // Arms and weapons may hang down.
    const float half = 0.35f * bounds.Width() * std::abs(Size());
    const auto ground = FeelGround(std::abs(falls) + 2 * half);
    if (!ground) return {};
    const float least = ground->from + half, most = ground->To() - half;
    const float middle = least > most ? (least + most) / 2 : std::clamp(falls, least, most);
    const float tilt = TiltOn(*ground, middle, half);
    const float height = ground->At(middle) - DepthOn(*ground, middle, half, tilt);
    // It turns about its foot.
    const float turned = fromFoot * std::tan(tilt) + foot.y - foot.y / std::cos(tilt);
    return {tilt / engine::degreesToRadians, {middle - falls, height - turned}};
  }

  static constexpr float softness = 4;  // of grass

  engine::Ref<Character> character;
  engine::Ref<HitStop> recoil;
  engine::Ref<engine::SpriteRenderer> picture;
  Place now;
};
ENGINE_CLASS(LiesOnGround);

}  // namespace
}  // namespace game
