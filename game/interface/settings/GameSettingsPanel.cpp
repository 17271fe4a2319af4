/*
 * Shows and hides a window by switching its own scene object on and off, through two methods that
 * Describe registers by name.
 */
#include "game/interface/settings/GameSettingsPanel.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(GameSettingsPanel);

void GameSettingsPanel::Describe(engine::Description<GameSettingsPanel>& d) {
  d.Method("OpenWindow", &GameSettingsPanel::OpenWindow)
      .Method("CloseWindow", &GameSettingsPanel::CloseWindow);
}

void GameSettingsPanel::OpenWindow() { Object().SetActive(true); }
void GameSettingsPanel::CloseWindow() { Object().SetActive(false); }

}  // namespace game
