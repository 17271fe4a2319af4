#include <algorithm>

#include "engine/canvas/CanvasGroup.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/Clock.h"
#include "engine/time/World.h"
#include "game/characters/actors/Player.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/core/GlobalEvents.h"
#include "game/foundation/Rectangles.h"

namespace game {
namespace {

// Makes an element of the user interface see-through while an enemy behind it prepares an attack.
// If forEveryFoe is true, the element is see-through while any living enemy is behind it. At other
// times the element keeps the opacity that other code gives it.
class SeeThrough : public engine::Component {
 public:
  static void Describe(engine::Description<SeeThrough>& d) {
    d.Needed("canvasGroup", &SeeThrough::canvasGroup)
        .Field("alpha", &SeeThrough::alpha)
        .Field("forEveryFoe", &SeeThrough::forEveryFoe);
  }

 protected:
  void Awake() override {
    rect = &Object().GetOrAdd<engine::RectTransform>();
    GlobalEvents::ThreatEvent.Add(this, &SeeThrough::OnThreat);
  }
  void LateUpdate() override {
    constexpr float speed = 6;  // change of opacity per second
    if (forEveryFoe && IsFoeBehind()) StayClear();
    const float now = canvasGroup->Alpha();
    if (now != last) usual = now;
    const float way = speed * Time().Delta();
    const float mostSeen = Time().Time() < clearUntil ? alpha : 1;
    const float target = std::min(mostSeen, usual);
    if (now != target) canvasGroup->SetAlpha(std::clamp(target, now - way, now + way));
    last = canvasGroup->Alpha();
  }

 private:
  void StayClear() {
    // How many seconds the element stays see-through after the last attack, or after the last enemy
    // has left. With a shorter time it would flicker between two attacks.
    constexpr double lingers = 0.4;
    clearUntil = Time().Time() + lingers;
  }

  bool IsFoeBehind() const {
    const engine::Camera* camera = engine::Camera::Main();
    const Player* player = Player::Current();
    if (!camera || !player) return false;
    const engine::Rect own = GetWorldRect(*rect);
    const engine::Vector2 from = camera->ScreenToWorld(own.min),
                          to = camera->ScreenToWorld(own.max);
    const auto there = World().Get<engine::Physics>().OverlapBox((from + to) * 0.5f, to - from,
                                                                 PhysicalLayers::CharacterLayer);
    return std::ranges::any_of(there, [player](const engine::Collider* each) {
      const auto* character = each->Object().Get<Character>();
      return character && !character->Dead() && character->Side() != player->Side();
    });
  }

  void OnThreat(const engine::Rect& seen) {
    const engine::Camera* camera = engine::Camera::Main();
    if (!camera) return;
    // Use only the inner half of the enemy's image, because the image has wide empty margins.
    const engine::Rect body = engine::Rect::FromCenter(seen.Center(), seen.Size() * 0.5f);
    if (GetWorldRect(*rect).Overlaps(camera->WorldToScreen().Bounds(body))) StayClear();
  }

  engine::Ref<engine::CanvasGroup> canvasGroup;
  float alpha = 0.55f;
  bool forEveryFoe = false;
  engine::Ref<engine::RectTransform> rect;
  double clearUntil = 0;
  float usual = 1;
  float last = 1;  // the opacity that this component has set in the last frame
};
ENGINE_CLASS(SeeThrough);

}  // namespace
}  // namespace game
