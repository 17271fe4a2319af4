#include <algorithm>

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/text/WorldText.h"
#include "engine/object/SceneObject.h"

namespace game {
namespace {

// Keeps a text above an object in the world away from the left and right side of the screen, where
// the panels of the user interface would hide it. A text that isn't near the sides stays at its
// position.
class HudSafeArea : public engine::Component {
 public:
  static void Describe(engine::Description<HudSafeArea>& d) {
    d.Field("left", &HudSafeArea::left).Field("right", &HudSafeArea::right);
  }

 protected:
  void Awake() override { home = Object().LocalPosition(); }
  void LateUpdate() override {
    constexpr engine::Vector2 hud{640, 360};
    const engine::Camera* camera = engine::Camera::Main();
    const engine::SceneObject* thing = Object().Parent();
    if (!camera || !thing) return;
    const engine::Rect view = camera->View();
    const float unit = std::min(view.Width() / hud.x, view.Height() / hud.y);
    const float half = Width() / 2;
    const float from = view.min.x + left * unit + half, to = view.max.x - right * unit - half;
    const float at = thing->Position().x + home.x;
    const bool isSeen = view.min.x < at && at < view.max.x && from < to;
    Object().SetLocalPosition({home.x + (isSeen ? std::clamp(at, from, to) - at : 0), home.y});
  }

 private:
  // Returns the width of the object's RectTransform. If there is none, returns the width of the
  // widest text on the object's children, even if that text is hidden.
  float Width() const {
    if (const auto* element = Object().Get<engine::RectTransform>()) return element->Width();
    float width = 0;
    for (const auto* text : Object().GetAllInChildren<engine::WorldText>(true)) {
      width = std::max(width, text->Size().x);
    }
    return width;
  }

  // The widths of the areas that are kept free at the left and right side of the screen. They are
  // meant for a screen of 640 by 360 units, and are scaled to the real screen.
  float left = 190;
  float right = 180;
  engine::Vector2 home;
};
ENGINE_CLASS(HudSafeArea);

}  // namespace
}  // namespace game
