#include <algorithm>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/picture/Camera.h"
#include "engine/time/Clock.h"
#include "game/core/GlobalEvents.h"

namespace game {
namespace {

// Lets an enemy who strikes from behind an element be seen through it.
class SeeThrough : public engine::Component {
 public:
  static void Describe(engine::Description<SeeThrough>& d) {
    d.Needed("canvasGroup", &SeeThrough::canvasGroup).Field("alpha", &SeeThrough::alpha);
  }

 protected:
  void Wake() override {
    rect = Object().Get<engine::RectTransform>();
    GlobalEvents::ThreatEvent.Add(this, &SeeThrough::OnThreat);
  }
  void LateUpdate() override {
    constexpr float speed = 6;  // opacity a second
    const float way = speed * Time().Delta();
    const float target = Time().Time() < clearUntil ? alpha : 1;
    const float now = canvasGroup->Alpha();
    if (now != target) canvasGroup->SetAlpha(std::clamp(target, now - way, now + way));
  }

 private:
  void OnThreat(const engine::Rect& seen) {
    constexpr double lingers = 0.4;  // seconds: no flicker between two blows
    const engine::Camera* camera = engine::Camera::Main();
    if (!camera) return;
    const engine::Rect own = rect->ToScreen().Bounds(rect->LocalRect());
    // A picture is wider than who is in it.
    const engine::Rect body = engine::Rect::FromCenter(seen.Center(), seen.Size() * 0.5f);
    if (own.Overlaps(camera->WorldToScreen().Bounds(body))) clearUntil = Time().Time() + lingers;
  }

  engine::Ref<engine::CanvasGroup> canvasGroup;
  float alpha = 0.55f;
  engine::Ref<engine::RectTransform> rect;
  double clearUntil = 0;
};
ENGINE_CLASS(SeeThrough);

}  // namespace
}  // namespace game
