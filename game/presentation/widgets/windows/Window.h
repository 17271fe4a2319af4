#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/GameTime.h"

namespace engine {
class Hotkey;
}

namespace game {

// Base of everything that opens over the game and closes again. It fades when a UIAnimator lies on
// its object, and is there at once without one. The game stands still meanwhile if content says
// "pauses". A window ends when it is closed, hidden or destroyed, or when its scene is left: each
// way the game goes on, and the windows that lie in it are closed, too.
//
// docs/windows.md leads through making one. A window that needs no code is a plain Window.
class Window : public engine::Component, public IPauseCaller {
 public:
  // The last one opened lies above all others, with those that it lies in.
  void Open();
  // Also what Escape does, and the close button of the templates.
  virtual void Close();
  // No more from the moment it begins to fade out.
  bool IsOpen() const { return isOpen; }

  static void Describe(engine::Description<Window>& d);

 protected:
  // Both once for each opening, whatever opened or ended it.
  virtual void OnOpened() {}
  virtual void OnClosed() {}

  void OnEnable() final;
  void OnDisable() final;

 private:
  void Begin();
  void End();
  void OnEscape();

  engine::Ref<engine::Hotkey> escape;
  bool pauses = false;
  bool isOpen = false;
};

}  // namespace game
