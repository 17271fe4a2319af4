#include "game/quests/screens/TalkWindow.h"

#include <utility>

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(TalkWindow);

void TalkWindow::Describe(engine::Description<TalkWindow>& d) {
  d.Base<Window>()
      .Needed("titleText", &TalkWindow::titleText)
      .Needed("contentText", &TalkWindow::contentText)
      .Method("Okay", &TalkWindow::Okay);
}

void TalkWindow::Open(const std::string& title, const std::string& text,
                      std::function<void()> okay) {
  titleText->SetText(title);
  contentText->SetText(text);
  onOkay = std::move(okay);
  Window::Open();
}

void TalkWindow::Okay() {
  if (auto okay = std::exchange(onOkay, {})) okay();
  Close();
}

}  // namespace game
