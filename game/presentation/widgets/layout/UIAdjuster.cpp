/*
 * Picks whether the canvas scaler matches the width (0) or the height (1) of the screen, once in
 * Awake and again whenever the RectTransform reports a new size.
 */
#include "game/presentation/widgets/layout/UIAdjuster.h"

#include "engine/canvas/CanvasScaler.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"
#include "engine/time/World.h"

namespace game {

ENGINE_CLASS(UIAdjuster);

void UIAdjuster::Awake() {
  Object().GetOrAdd<engine::RectTransform>().SizeChanged.Add(this, &UIAdjuster::Adjust);
  Adjust();
}

void UIAdjuster::Adjust() {
  engine::Vector2 screen = World().Get<engine::Canvases>().ScreenSize();
  // At 1920 x 1080 the limit is 1080 * 1.7 = 1836, so the screen is wide. At 1024 x 768 it is
  // 1305.6, so it isn't.
  bool wide = screen.x > screen.y * wideScreen;
  auto& scaler = RequireComponent<engine::CanvasScaler>(*this);
  float match = wide ? 1 : 0;
  if (scaler.MatchWidthOrHeight() != match) scaler.SetMatchWidthOrHeight(match);
}

}  // namespace game
