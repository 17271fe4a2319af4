/*
 * Registers the two window methods by name, in addition to what the base class Window describes.
 */
#include "game/ui/settings/GameSettingsPanel.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(GameSettingsPanel);

void GameSettingsPanel::Describe(engine::Description<GameSettingsPanel>& d) {
  d.Base<Window>()
      .Method("OpenWindow", &GameSettingsPanel::OpenWindow)
      .Method("CloseWindow", &GameSettingsPanel::CloseWindow);
}

}  // namespace game
