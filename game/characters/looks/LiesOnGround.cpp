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

// Lays the sprite of a dead character on the ground. In the death animation, the character falls to
// one side. But its body is narrow and stays where it was. Without this component, the sprite could
// hang in the air beyond an edge or over a slope, or lie inside a wall.
class LiesOnGround : public engine::Component {
 public:
  static void Describe(engine::Description<LiesOnGround>&) {}

 protected:
  void Awake() override {
    character = &RequireInParents<Character>(*this);
    hitStop = &RequireComponent<HitStop>(*this);
    sprite = &RequireComponent<engine::SpriteRenderer>(*this);
  }
  void LateUpdate() override {
    constexpr float turns = 120;  // degrees per second
    constexpr float slides = 60;  // world units per second
    constexpr float sinks = 30;   // world units per second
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
    // Convert to the parent's coordinates. The parent may be scaled, and is mirrored if the
    // character faces left.
    Object().SetLocalRotation(size < 0 ? -now.tilt : now.tilt);
    hitStop->Shift({(now.way.x - before.x) / size, (now.way.y - before.y) / std::abs(size)});
  }

 private:
  struct Place {
    float tilt = 0;  // degrees
    // The distance, in world units, from the position that the sprite would have on level ground.
    engine::Vector2 way;
    bool operator==(const Place&) const = default;
  };

  // The scale of the character. Negative if it faces left.
  float Size() const { return character->Object().WorldTransform().x.x; }

  // The shape of the ground between two edges or walls, relative to the feet.
  struct Ground {
    static constexpr float stride = 4;
    float from;
    std::vector<float> heights;  // one for each stride, beginning at `from`

    float To() const { return from + stride * static_cast<float>(heights.size() - 1); }
    float At(float x) const {
      const float strides = (std::clamp(x, from, To()) - from) / stride;
      return heights[static_cast<std::size_t>(std::lround(strides))];
    }
  };

  // Finds the ground around the feet. Empty while the character is still falling. The body may hang
  // on an edge, so search below its sides, too.
  std::optional<Ground> FindGround(float farthest) const {
    const engine::Vector2 feet = character->GetButtomPosition();
    const auto heightAt = [feet](engine::Vector2 near, float reach) -> std::optional<float> {
      const engine::Vector2 above = feet + near + engine::Vector2{0, reach};
      const auto ground = GamePhysics::GroundBelow(above, 2 * reach);
      if (!ground || ground->y >= above.y) return std::nullopt;
      return ground->y - feet.y;
    };
    const auto follow = [&](engine::Vector2 begin, float stride) {
      constexpr float steepest = 7;  // difference in height over one stride
      std::vector<float> heights{begin.y};
      for (float x = begin.x + stride; std::abs(x) <= farthest; x += stride) {
        const auto next = heightAt({x, heights.back()}, steepest);
        if (!next) break;
        heights.push_back(*next);
      }
      return heights;
    };
    const float side = character->Collider()->Bounds().Width() / 2;
    for (float x : {0.0f, -side, side}) {
      const auto below = heightAt({x, 0}, side);
      if (!below) continue;
      std::vector<float> heights = follow({x, *below}, -Ground::stride);
      const float from = x - Ground::stride * static_cast<float>(heights.size() - 1);
      std::ranges::reverse(heights);
      heights.pop_back();
      return Ground{from, Merge(std::move(heights), follow({x, *below}, Ground::stride))};
    }
    return std::nullopt;
  }

  // Returns the slope of the ground below the body, in radians.
  static float TiltOn(const Ground& ground, float middle, float half) {
    constexpr float steepest = 40 * engine::degreesToRadians;
    // If the body lies across an edge, give it the slope of the ground below its middle. Otherwise
    // it would balance on the edge.
    const float bend = ground.At(middle - half) + ground.At(middle + half) - 2 * ground.At(middle);
    const float reach = bend < -softness ? softness : half;
    const float rise = ground.At(middle + reach) - ground.At(middle - reach);
    return std::clamp(std::atan2(rise, 2 * reach), -steepest, steepest);
  }
  // Returns how far to lower the body on top of a hill. There, both ends of the straight body would
  // hang in the air. The body isn't lowered so far that the ground would hide it.
  static float DepthOn(const Ground& ground, float middle, float half, float tilt) {
    constexpr float deepest = 12;
    const auto gapAt = [&](float x) {
      return x * std::tan(tilt) + ground.At(middle) - ground.At(middle + x);
    };
    const float left = gapAt(-half), right = gapAt(half);
    const float depth = std::min((left + right) / 3, std::min({left, right, 0.0f}) + softness);
    return std::clamp(depth, 0.0f, deepest);
  }

  // Returns a place where the whole body lies on the ground. If the ground is shorter than the
  // body, the body lies in the middle of the ground.
  Place OnTheGround() const {
    const engine::Vector2 foot = Object().Position() - now.way - character->GetButtomPosition();
    const engine::Rect bounds = sprite->LocalBounds();
    const float fromFoot = bounds.Center().x * Size();
    const float falls = foot.x + fromFoot;
    // Ignore the ends of the sprite, because arms and weapons may hang down over an edge.
    const float half = 0.35f * bounds.Width() * std::abs(Size());
    const auto ground = FindGround(std::abs(falls) + 2 * half);
    if (!ground) return {};
    const float least = ground->from + half, most = ground->To() - half;
    const float middle = least > most ? (least + most) / 2 : std::clamp(falls, least, most);
    const float tilt = TiltOn(*ground, middle, half);
    const float height = ground->At(middle) - DepthOn(*ground, middle, half, tilt);
    // The sprite rotates around its foot, which raises the middle of the sprite by this much.
    const float turned = fromFoot * std::tan(tilt) + foot.y - foot.y / std::cos(tilt);
    return {tilt / engine::degreesToRadians, {middle - falls, height - turned}};
  }

  // The depth of the grass, in world units. A body may sink into the grass.
  static constexpr float softness = 4;

  engine::Ref<Character> character;
  engine::Ref<HitStop> hitStop;
  engine::Ref<engine::SpriteRenderer> sprite;
  Place now;
};
ENGINE_CLASS(LiesOnGround);

}  // namespace
}  // namespace game
