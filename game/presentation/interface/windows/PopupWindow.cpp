#include "game/presentation/interface/windows/PopupWindow.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/KeyPress.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "game/presentation/interface/windows/UIAnimator.h"

namespace game {
namespace {

// A copy runs, because the callback may open the same popup anew with others.
void Run(PopupWindow::Callback callback) {
  if (callback) callback();
}

}  // namespace

ENGINE_CLASS(PopupWindow);

void PopupWindow::Describe(engine::Description<PopupWindow>& d) {
  d.Needed("animator", &PopupWindow::animator)
      .Needed("heading", &PopupWindow::headingText)
      .Needed("description", &PopupWindow::descriptionText)
      .Needed("buttonText", &PopupWindow::buttonText)
      .Needed("button", &PopupWindow::button)
      .Field("closeButton", &PopupWindow::closeButton)
      .Method("Click", &PopupWindow::Click)
      .Method("Close", &PopupWindow::Close);
}

void PopupWindow::Open(const std::string& heading, const std::string& description,
                       const std::string& textOnButton, Callback newOnClick, Callback newOnClose,
                       float fontSize) {
  headingText->SetText(heading);
  descriptionText->SetText(description);
  buttonText->SetText(textOnButton);
  descriptionText->SetFontSize(fontSize);
  onClick = std::move(newOnClick);
  onClose = std::move(newOnClose);
  bool isQuestion = bool(onClick);
  if (closeButton) closeButton->Object().SetActive(isQuestion);
  // The way back never says yes.
  auto& keys = button->Object().GetOrAdd<engine::KeyPress>().keys;
  keys = {{engine::Key::Enter, {}}};
  if (!isQuestion) keys.push_back({engine::Key::Escape, {}});
  SetInteractable(true);
  Object().SetAsLastSibling();
  open = true;
  animator->OpenWindow();
  if (IsRunning()) Pause(*this);
}

void PopupWindow::Click() {
  Run(onClick);
  Close();
}

void PopupWindow::Close() {
  Run(onClose);
  SetInteractable(false);
  open = false;
  if (Object().IsActive()) {
    animator->CloseWindow();
  } else {
    Object().SetActive(false);  // hidden with its surroundings
  }
  Unpause(*this);
}

void PopupWindow::SetHeadingColor(const engine::Color& color) { headingText->SetColor(color); }

// A second tap must not reach a popup that is on its way out.
void PopupWindow::SetInteractable(bool interactable) {
  button->SetInteractable(interactable);
  if (closeButton) closeButton->SetInteractable(interactable);
}

// The game must not stand still for a popup that nobody sees, because its surroundings are hidden.
void PopupWindow::OnEnable() {
  if (open) Pause(*this);
}

void PopupWindow::OnDisable() { Unpause(*this); }

}  // namespace game
