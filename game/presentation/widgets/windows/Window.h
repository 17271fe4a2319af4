#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/GameTime.h"

namespace engine {
class Hotkey;
}

namespace game {

// Base class of everything that opens over the game and closes again. With a UIAnimator on the same
// object, the window fades in and out; without one, it appears and disappears at once. If `pauses`
// is set in the JSON, the game is paused until the window is closed, deactivated or destroyed, or
// its scene is unloaded. In all these cases, the windows inside this one are closed, too.
//
// docs/windows.md shows how to make a window. If it needs no code of its own, use Window itself.
class Window : public engine::Component, public IPauseCaller {
 public:
  // Opens the window above all others. If it lies inside another window, the outer window moves to
  // the top as well.
  void Open();
  // The Escape key and the close buttons of the templates also call this.
  virtual void Close();
  // False as soon as the window begins to fade out.
  bool IsOpen() const { return isOpen; }

  static void Describe(engine::Description<Window>& d);

 protected:
  // OnOpened is called once whenever the window opens, and OnClosed once whenever it closes, no
  // matter what has opened or closed it.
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
