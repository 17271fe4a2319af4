/*
 * Shows and hides a text overlay by switching its own object on and off, so repeated calls don't
 * add up.
 */
#include "game/presentation/widgets/windows/WaitWindow.h"

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/core/Localization.h"

namespace game {

ENGINE_CLASS(WaitWindow);

void WaitWindow::Describe(engine::Description<WaitWindow>& d) {
  // Open has two overloads, so the cast is needed to choose the one without parameters.
  d.Needed("text", &WaitWindow::text)
      .Method("Open", static_cast<void (WaitWindow::*)()>(&WaitWindow::Open))
      .Method("Close", &WaitWindow::Close);
}

void WaitWindow::Open() { Open(Localize("PleaseWait")); }

void WaitWindow::Open(const std::string& message) {
  // Set before activation, so the overlay never appears with the previous message.
  text->SetText(message);
  Object().SetActive(true);
}

void WaitWindow::Close() { Object().SetActive(false); }

}  // namespace game
