#pragma once

#include <vector>

#include "game/presentation/widgets/windows/Window.h"

namespace game {

class ControlElementSettings;

// Lets the player move every control on the screen and change its size. When the panel closes, the
// controls that were changed are saved.
class ControlsLayoutPanel : public Window {
 public:
  // Puts all controls back to the game's own layout.
  void Resset();

  static void Describe(engine::Description<ControlsLayoutPanel>& d);

 protected:
  void OnOpened() override;
  void OnClosed() override;

 private:
  std::vector<engine::Ref<ControlElementSettings>> controlElements;
  bool initialized = false;
};

}  // namespace game
