#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/Clock.h"
#include "engine/time/World.h"
#include "game/characters/actors/Character.h"
#include "game/characters/looks/FigureOutline.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace game {
namespace {

// Helps the player to find the hero in a crowd of enemies: draws a thin outline while an enemy is
// at the same position. An invisible hero always has the outline, because only the enemies should
// lose sight of it.
class PlayerOutline : public FigureOutline {
 public:
  static void Describe(engine::Description<PlayerOutline>& d) { d.Base<FigureOutline>(); }

 protected:
  void Awake() override {
    FigureOutline::Awake();
    character = &RequireInParents<Character>(*this);
  }
  void LateUpdate() override {
    FigureOutline::LateUpdate();
    constexpr double lingers = 0.7;  // seconds; prevents flicker while enemies run past
    constexpr float pace = 5;        // change of the opacity per second
    const double now = Time().Time();
    if (!character->Dead() && (IsFaint() || IsAmongFoes())) hiddenUntil = now + lingers;
    const float way = pace * Time().Delta();
    shown = std::clamp(now < hiddenUntil ? 1.0f : 0.0f, shown - way, shown + way);
  }
  void Paint(engine::DrawList& list) const override {
    if (shown > 0) PaintRim(list, 1, shown);
  }

 private:
  bool IsFaint() const { return Figure().color.a < 0.5f; }
  bool IsAmongFoes() const {
    constexpr engine::Vector2 asWideAsPictures{46, 44};
    const auto near = World().Get<engine::Physics>().OverlapBox(
        character->Object().Position(), asWideAsPictures, PhysicalLayers::CharacterLayer);
    return std::ranges::any_of(near, [this](const engine::Collider* each) {
      const auto* other = each->Object().Get<Character>();
      return other && !other->Dead() && other->Side() != character->Side();
    });
  }

  engine::Ref<Character> character;
  double hiddenUntil = 0;
  float shown = 0;
};
ENGINE_CLASS(PlayerOutline);

}  // namespace
}  // namespace game
