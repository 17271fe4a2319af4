#pragma once

#include <string>

#include "engine/device/InputEvent.h"
#include "engine/object/Geometry.h"
#include "engine/object/Tracked.h"

namespace engine {

class World;

// The program's window with its graphics context. Without a display, the program draws into an
// invisible window. The player's input is passed on to the world's Input.
class Window : public Tracked {
 public:
  struct Options {
    std::string title;
    int width = 1280;
    int height = 720;
    bool hidden = false;  // invisible even if there is a display
  };
  // Throws std::runtime_error if drawing is impossible.
  Window(World& ownWorld, const Options& options);
  ~Window();

  // In pixels.
  Vector2 Size() const;
  void SetSize(int width, int height);
  // Switches to full screen, at this resolution or the nearest that the screen supports. Pressing
  // F11 ends the full screen.
  void FillScreen(int width, int height);
  // While the window is minimized, nothing needs to be painted.
  bool IsMinimized() const { return minimized; }
  // Whether the program should end, because the player or the game has closed the window.
  bool IsClosing() const { return closing; }
  void Close() { closing = true; }
  // Ends the program because of a fatal error. App::Run then throws an exception with this reason.
  void Fail(std::string why);
  const std::string& Failure() const { return failure; }
  // Shows an error message in a window of its own. Works without a World, for errors before the
  // game has started.
  static void Tell(const std::string& title, const std::string& text);
  // The label of a key on the player's own keyboard. The values of Key are named after the labels
  // of an English keyboard. So on a French keyboard, this function returns "A" for Key::Q.
  static std::string SignOf(Key key);
  // Shows what has been painted since the last call.
  void Present();
  // Begins to send typed text to Input. On a phone this opens the keyboard on the screen, which
  // doesn't cover the given area. The player can close that keyboard; another call of this function
  // opens it again.
  void BeginTyping(const Rect& place);
  void EndTyping();

 private:
  void ReadEvents();
  // Called when the player presses F11. Phones always show games in full screen.
  void ToggleFullScreen();
  // Converts the system's coordinates, which go down from the top, to screen pixels, which go up
  // from the bottom.
  Vector2 ToPixels(float x, float y) const;

  World& world;
  void* window = nullptr;
  void* context = nullptr;
  bool closing = false;
  bool minimized = false;
  // The number of characters before the cursor that still belong to an unfinished syllable; see
  // ReadEvents.
  std::size_t composed = 0;
  std::string failure;
};

}  // namespace engine
