/*
 * Fades a title in and out. Open and Close start an animation at once and leave the later steps to
 * delayed calls in real time. StopAllRoutines in Open cancels the calls that are still pending, so
 * the latest title wins. The count of openings lets a caller recognize whether the title on the
 * screen is still its own.
 */
#include "game/ui/cutscenes/CutsceneWindow.h"

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/object/SceneObject.h"
#include "game/core/Localization.h"
#include "game/foundation/Delays.h"
#include "game/presentation/widgets/windows/UserInterface.h"

namespace game {

ENGINE_CLASS(CutsceneWindow);
ENGINE_CLASS(CutsceneWindowCaller);

void CutsceneWindow::Open(const std::string& text, const engine::Color& color, float revealTextIn) {
  // The previous title may still be fading out. Stop that, or it would hide the new title, too.
  StopAllRoutines();
  ++openings;
  titleText->SetText(text);
  titleText->SetColor(color);
  Object().SetActive(true);
  animator->Play("Reveal");
  WaitForUnscaled(*this, revealTextIn, [this] { animator->Play("RevealText"); });
  openEvent();
}

void CutsceneWindow::Close() {
  constexpr float hideDuration = 0.5f;
  if (!Object().IsActive()) return;
  animator->Play("Hide");
  // The object stays active and keeps its text until the animation has had its 0.5 seconds. If
  // Open comes within that time, this step is cancelled, and closeEvent isn't raised for the
  // earlier title.
  WaitForUnscaled(*this, hideDuration, [this] {
    Object().SetActive(false);
    titleText->SetText("");
    titleText->SetColor({});
    closeEvent();
  });
}

void CutsceneWindow::Describe(engine::Description<CutsceneWindow>& d) {
  d.Needed("animator", &CutsceneWindow::animator)
      .Needed("titleText", &CutsceneWindow::titleText)
      .Field("openEvent", &CutsceneWindow::openEvent)
      .Field("closeEvent", &CutsceneWindow::closeEvent);
}

void CutsceneWindowCaller::Open() {
  std::string title = titleKey.empty() ? "" : Localize(titleKey);
  if (auto* window = UserInterface::GetWindow<CutsceneWindow>()) {
    window->Open(title, titleColor, revealTextIn);
    // Read after Open, which has just raised the count.
    opening = window->Openings();
  }
}

void CutsceneWindowCaller::Close() {
  auto* window = UserInterface::GetWindow<CutsceneWindow>();
  // If this object opened title 3 and other code then opened title 4, 3 no longer matches and the
  // window stays open. A caller that has never opened it, with opening at 0, closes whatever title
  // is shown.
  if (window && (opening == 0 || opening == window->Openings())) window->Close();
}

void CutsceneWindowCaller::Describe(engine::Description<CutsceneWindowCaller>& d) {
  d.Field("titleKey", &CutsceneWindowCaller::titleKey)
      .NamesText()
      .Field("titleColor", &CutsceneWindowCaller::titleColor)
      .Field("revealTextIn", &CutsceneWindowCaller::revealTextIn)
      .Method("Open", &CutsceneWindowCaller::Open)
      .Method("Close", &CutsceneWindowCaller::Close);
}

}  // namespace game
