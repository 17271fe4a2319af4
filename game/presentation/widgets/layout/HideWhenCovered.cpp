#include <algorithm>
#include <vector>

#include "engine/canvas/Label.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/Rectangles.h"

namespace game {
namespace {

// The area of an object on the screen, in pixels. For a label, only the area of its text counts.
engine::Rect PlaceOf(const engine::SceneObject& thing) {
  const engine::Camera* camera = engine::Camera::Main();
  const auto* inWorld = thing.Get<engine::Renderer>();
  if (camera && inWorld) return camera->WorldToScreen().Bounds(inWorld->WorldBounds());
  const auto* element = thing.Get<engine::RectTransform>();
  if (!element) return {};
  const auto* label = thing.Get<engine::Label>();
  return label ? element->ToScreen().Bounds(label->LaidOut().Bounds(element->LocalRect()))
               : GetWorldRect(*element);
}

// An element that the player should read first, such as the name of a location that the hero
// enters. Texts with a HideWhenCovered component and a lower weight disappear while this element
// covers them.
class LabelCover : public engine::Component {
 public:
  static bool Covers(const engine::SceneObject& thing, int weight) {
    return !shown.empty() && std::ranges::any_of(shown, [&, at = PlaceOf(thing)](const auto* each) {
      return each->weight > weight && PlaceOf(each->Object()).Overlaps(at);
    });
  }
  static void Describe(engine::Description<LabelCover>& d) {
    d.Field("weight", &LabelCover::weight);
  }

 protected:
  void OnEnable() override { shown.push_back(this); }
  void OnDisable() override { std::erase(shown, this); }

 private:
  static inline std::vector<const LabelCover*> shown;
  int weight = 3;  // covers texts with a lower weight
};
ENGINE_CLASS(LabelCover);

// Hides texts while a LabelCover with a higher weight covers them. To hide a text, deactivates its
// object. So timers on that object start anew when the text reappears.
class HideWhenCovered : public engine::Component {
 public:
  static void Describe(engine::Description<HideWhenCovered>& d) {
    d.Needed("words", &HideWhenCovered::words).Field("weight", &HideWhenCovered::weight);
  }

 protected:
  void Awake() override {
    // Leave out the texts that are inactive in the JSON, so that LateUpdate doesn't activate them.
    std::erase_if(words, [](const auto& each) { return !each->ActiveSelf(); });
  }
  void LateUpdate() override {
    const bool isCovered = std::ranges::any_of(
        words, [this](const auto& each) { return LabelCover::Covers(*each, weight); });
    for (const auto& each : words) each->SetActive(!isCovered);
  }

 private:
  std::vector<engine::Ref<engine::SceneObject>> words;
  int weight = 0;
};
ENGINE_CLASS(HideWhenCovered);

}  // namespace
}  // namespace game
