/*
 * Shows a title and a text, and runs the stored callback on Close, before the base window closes.
 */
#include "game/quests/screens/TalkWindow.h"

#include <utility>

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(TalkWindow);

void TalkWindow::Describe(engine::Description<TalkWindow>& d) {
  d.Base<Window>()
      .Needed("titleText", &TalkWindow::titleText)
      .Needed("contentText", &TalkWindow::contentText);
}

void TalkWindow::Open(const std::string& title, const std::string& text, Callback read) {
  titleText->SetText(title);
  contentText->SetText(text);
  onRead = std::move(read);
  Window::Open();
}

void TalkWindow::Close() {
  // Emptied before the call, so a second Close, even from inside the callback, doesn't run it
  // again.
  if (Callback read = std::exchange(onRead, {})) read();
  Window::Close();
}

}  // namespace game
