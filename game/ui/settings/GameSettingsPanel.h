/*
 * Wraps the Open and Close of Window in two public methods that Describe registers.
 */
#pragma once

#include "game/presentation/widgets/windows/Window.h"

namespace game {

class GameSettingsPanel : public Window {
 public:
  void OpenWindow() { Open(); }
  void CloseWindow() { Close(); }

  static void Describe(engine::Description<GameSettingsPanel>& d);
};

}  // namespace game
