/*
 * Shows a text on a button and runs a stored action when it is clicked; the owner sets both with
 * Initialize, as often as the content changes, and clears them with Terminate.
 */
#include "game/presentation/widgets/windows/WindowButton.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(WindowButton);

void WindowButton::Describe(engine::Description<WindowButton>& d) {
  d.Needed("button", &WindowButton::button)
      .Needed("textLabel", &WindowButton::textLabel)
      .Method("OnClick", &WindowButton::OnClick);
}

void WindowButton::Initialize(const std::string& text, std::function<void()> action) {
  textLabel->SetText(text);
  clickAction = std::move(action);
}

// The null action makes OnClick do nothing from now on, even if this component stays enabled.
void WindowButton::Terminate() { Initialize("", nullptr); }

bool WindowButton::Interactable() const { return button->Interactable(); }

void WindowButton::SetInteractable(bool interactable) { button->SetInteractable(interactable); }

void WindowButton::OnClick() {
  if (!Enabled()) return;
  // Call a copy, because the action may call Initialize and so replace clickAction.
  if (auto action = clickAction) action();
}

}  // namespace game
