#include "game/presentation/widgets/windows/PopupWindow.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {
namespace {

// Takes a copy of the callback. The callback may open the same popup again, which replaces the
// original while it is running.
void Run(PopupWindow::Callback callback) {
  if (callback) callback();
}

}  // namespace

ENGINE_CLASS(PopupWindow);

void PopupWindow::Describe(engine::Description<PopupWindow>& d) {
  d.Base<Window>()
      .Needed("heading", &PopupWindow::headingText)
      .Needed("description", &PopupWindow::descriptionText)
      .Needed("buttonText", &PopupWindow::buttonText)
      .Needed("button", &PopupWindow::button)
      .Field("closeButton", &PopupWindow::closeButton)
      .Method("Click", &PopupWindow::Click);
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
  ++openings;
  if (closeButton) closeButton->Object().SetActive(bool(onClick));
  SetInteractable(true);
  Window::Open();
}

void PopupWindow::Click() {
  const int opening = openings;
  Run(onClick);
  // Don't close the popup if the callback has opened it again, for example to show a result.
  if (openings == opening) Close();
}

void PopupWindow::Close() {
  Run(onClose);
  SetInteractable(false);
  Window::Close();
}

void PopupWindow::SetHeadingColor(const engine::Color& color) { headingText->SetColor(color); }

// Close calls this with false, so that a second tap can't press a button while the popup fades out.
void PopupWindow::SetInteractable(bool interactable) {
  button->SetInteractable(interactable);
  if (closeButton) closeButton->SetInteractable(interactable);
}

}  // namespace game
