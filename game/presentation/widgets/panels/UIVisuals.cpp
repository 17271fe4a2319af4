/*
 * Hides and reveals the game's interface through a single CanvasGroup, by changing its alpha and
 * its input together. InterfaceMethods offers the same two actions to authored events: it searches
 * the current scene for a UIVisuals at each call and passes the action on.
 */
#include "game/presentation/widgets/panels/UIVisuals.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/content/Describe.h"
#include "engine/time/World.h"

namespace game {
namespace {

// The result isn't kept, so it belongs to the scene that is current at the time of the call. Both
// callers do nothing if it is null.
UIVisuals* GameUI() { return engine::World::Current().scene.FindFirst<UIVisuals>(true); }

}  // namespace

ENGINE_CLASS(UIVisuals);
ENGINE_CLASS(InterfaceMethods);

void UIVisuals::Describe(engine::Description<UIVisuals>& d) {
  d.Needed("canvasGroup", &UIVisuals::canvasGroup)
      .Method("Hide", &UIVisuals::Hide)
      .Method("Reveal", &UIVisuals::Reveal);
}

void UIVisuals::Hide() {
  // The object itself stays active. Reveal must undo both of these settings.
  canvasGroup->SetAlpha(0);
  canvasGroup->SetTakesInput(false);
}

void UIVisuals::Reveal() {
  canvasGroup->SetAlpha(1);
  canvasGroup->SetTakesInput(true);
}

void InterfaceMethods::Describe(engine::Description<InterfaceMethods>& d) {
  d.Method("RevealGameUI", &InterfaceMethods::RevealGameUI)
      .Method("HideGameUI", &InterfaceMethods::HideGameUI);
}

void InterfaceMethods::RevealGameUI() {
  if (UIVisuals* visuals = GameUI()) visuals->Reveal();
}

void InterfaceMethods::HideGameUI() {
  if (UIVisuals* visuals = GameUI()) visuals->Hide();
}

}  // namespace game
