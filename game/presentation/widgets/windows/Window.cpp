#include "game/presentation/widgets/windows/Window.h"

#include "engine/canvas/Hotkey.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/presentation/widgets/windows/UIAnimator.h"

namespace game {

ENGINE_CLASS(Window);

void Window::Describe(engine::Description<Window>& d) {
  d.Field("pauses", &Window::pauses).Method("Open", &Window::Open).Method("Close", &Window::Close);
}

void Window::Open() {
  for (engine::SceneObject* each = &Object(); each; each = each->Parent()) {
    if (each->Get<Window>()) each->SetAsLastSibling();
  }
  if (auto* animator = Object().Get<UIAnimator>()) {
    animator->OpenWindow();
  } else {
    Object().SetActive(true);
  }
  // Usually OnEnable has just called Begin. But a window that was still fading out was active all
  // the time, so OnEnable wasn't called.
  if (Object().IsActive()) Begin();
}

void Window::Close() {
  End();
  auto* animator = Object().Get<UIAnimator>();
  if (animator && Object().IsActive()) {
    animator->CloseWindow();
  } else {
    Object().SetActive(false);
  }
}

void Window::OnEscape() {
  if (isOpen) Close();
}

void Window::OnEnable() { Begin(); }
void Window::OnDisable() { End(); }

void Window::Begin() {
  if (pauses) Pause(*this);
  if (std::exchange(isOpen, true)) return;
  if (!escape) {
    escape = &Object().Add<engine::Hotkey>();
    escape->keys = {{engine::Key::Escape, {}}};
    escape->pressed.Add(this, &Window::OnEscape);
  }
  OnOpened();
}

void Window::End() {
  Unpause(*this);
  if (!std::exchange(isOpen, false)) return;
  OnClosed();
  // Also close the windows inside this one. Otherwise they would still be open when this window
  // opens again.
  for (Window* inner : Object().GetAllInChildren<Window>(true)) {
    if (inner != this) inner->Object().SetActive(false);
  }
}

}  // namespace game
