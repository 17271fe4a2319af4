#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class RectTransform;
}

namespace game {

// Raises one event when its element leaves the visible part of a scroll view, and another when the
// element comes back. In the JSON, these events are used to switch off what can't be seen.
class UIOffScreenCull : public engine::Component {
 public:
  engine::AuthoredEvent<> onNormal;
  engine::AuthoredEvent<> onCulled;

  void Initialize(engine::Ref<engine::RectTransform> viewport) { viewportRectangle = viewport; }

  static void Describe(engine::Description<UIOffScreenCull>& d);

 protected:
  void Update() override;

 private:
  engine::Ref<engine::RectTransform> ownRect;
  engine::Ref<engine::RectTransform> viewportRectangle;
  bool culled = false;
};

}  // namespace game
