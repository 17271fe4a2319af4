#pragma once

#include <string>

#include "engine/device/InputEvent.h"
#include "engine/object/Geometry.h"
#include "engine/object/Tracked.h"

namespace engine {

class World;

// The program's window with its graphics context. Where there is no display it draws unseen. What
// the player does with it goes to the world's Input.
class Window : public Tracked {
 public:
  struct Options {
    std::string title;
    int width = 1280;
    int height = 720;
    bool hidden = false;  // draws unseen even where there is a display
  };
  // Throws std::runtime_error when nothing can be drawn at all.
  Window(World& ownWorld, const Options& options);
  ~Window();

  // In pixels.
  Vector2 Size() const;
  void SetSize(int width, int height);
  // The whole screen, at this resolution or the next one that it has. F11 leads back.
  void FillScreen(int width, int height);
  // Nobody sees what is painted.
  bool IsMinimized() const { return minimized; }
  // The player asked to end the program.
  bool IsClosing() const { return closing; }
  void Close() { closing = true; }
  // Ends the program because it can't go on. Whoever runs it says why.
  void Fail(std::string why);
  const std::string& Failure() const { return failure; }
  // A message before everything else, for when there is no game to show it in.
  static void Tell(const std::string& title, const std::string& text);
  // What stands on a key of the player's keyboard: on a French one, "A" on the key Q.
  static std::string SignOf(Key key);
  // Shows what was painted.
  void Present();
  // Lets the player write, on a phone with the keyboard of the screen, which keeps clear of this
  // place. Asked for again, it comes back: there it can be put away by hand.
  void BeginTyping(const Rect& place);
  void EndTyping();

 private:
  void ReadEvents();
  // What a phone's game does by itself, and here F11.
  void ToggleFullScreen();
  // From the system's points, which go down, to pixels, which go up.
  Vector2 ToPixels(float x, float y) const;

  World& world;
  void* window = nullptr;
  void* context = nullptr;
  bool closing = false;
  bool minimized = false;
  std::size_t composed = 0;  // characters at the cursor that may still change
  std::string failure;
};

}  // namespace engine
