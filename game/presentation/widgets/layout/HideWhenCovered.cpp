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

// In pixels of the screen. Of a text, what it really takes.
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

// A part of the interface that is to be read before whatever lies behind it, such as the name of a
// place that one comes to.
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
  int weight = 3;  // covers words of less
};
ENGINE_CLASS(LabelCover);

// Hides words as long as something lies on them that is to be read first. Then they come as if for
// the first time: whatever counts how long they have been there begins anew.
class HideWhenCovered : public engine::Component {
 public:
  static void Describe(engine::Description<HideWhenCovered>& d) {
    d.Needed("words", &HideWhenCovered::words).Field("weight", &HideWhenCovered::weight);
  }

 protected:
  void Awake() override {
    // What content has switched off stays off.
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
