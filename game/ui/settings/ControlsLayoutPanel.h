#pragma once

#include <vector>

#include "game/presentation/widgets/windows/Window.h"

namespace game {

class ControlElementSettings;

// Lets the player put every control where the thumbs reach it, and make it as large as they like.
// What has been touched is kept when the panel closes.
class ControlsLayoutPanel : public Window {
 public:
  // All controls back to where the game has them.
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
