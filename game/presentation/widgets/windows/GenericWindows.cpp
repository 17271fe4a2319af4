/*
 * Keeps a separate pool of popups for each of two templates, and creates a popup only when all in
 * its pool are in use.
 */
#include "game/presentation/widgets/windows/GenericWindows.h"

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "game/presentation/widgets/windows/PopupWindow.h"

namespace game {

ENGINE_CLASS(GenericWindows);

void GenericWindows::Describe(engine::Description<GenericWindows>& d) {
  d.Needed("rectTransform", &GenericWindows::rectTransform)
      .Field("defaultWindowTemplate", &GenericWindows::defaultWindowTemplate)
      .Field("specialWindowTemplate", &GenericWindows::specialWindowTemplate);
}

PopupWindow& GenericWindows::GetWindow(Popups& windows,
                                       const engine::TemplateOf<PopupWindow>& made) {
  for (const auto& window : windows) {
    // An inactive object is the only sign that a popup is free. Open the returned popup before you
    // ask for another, or you may get the same one.
    if (!window->Object().ActiveSelf()) return *window;
  }
  windows.push_back(&made.Create(&rectTransform->Object()));
  return *windows.back();
}

}  // namespace game
