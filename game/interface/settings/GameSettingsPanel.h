#pragma once

#include "engine/object/Component.h"

namespace game {

// The window that all the settings lie in.
class GameSettingsPanel : public engine::Component {
 public:
  void OpenWindow();
  void CloseWindow();

  static void Describe(engine::Description<GameSettingsPanel>& d);
};

}  // namespace game
