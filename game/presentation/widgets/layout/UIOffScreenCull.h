#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class RectTransform;
}

namespace game {

// Tells when its element leaves the part of the screen that it is seen through, and when it comes
// back, so that content can switch off what nobody sees.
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
