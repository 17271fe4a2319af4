#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/device/Files.h"
#include "engine/graphics/GpuRenderer.h"
#include "engine/object/Tracked.h"
#include "engine/time/World.h"

namespace engine {

class Canvases;
class RenderSystem;
class FrameRenderer;
class Window;

// A whole program on the engine: the world with all its systems, and the loop that drives it.
class App : public Tracked {
 public:
  struct Options {
    std::string title;
    int width = 1280;
    int height = 720;
    // Neither seen nor heard, and moved on by Frame instead of Run: for scripts and tests.
    bool headless = false;
    // Or each picture only when it is painted, each sound when it is played: for tests that do
    // little of both.
    bool loadsAhead = true;
    std::vector<std::filesystem::path> content;
    std::filesystem::path art;  // what the bake tool has made
    Folders folders = Folders::OfUser();
  };

  explicit App(const Options& options);
  ~App();

  engine::World world;
  const Folders folders;

  // Until the player closes the window or the game ends the program. Throws what the game says
  // when it can't go on.
  void Run();
  void Quit();
  // Leaves the scene and stores everything, as Run does at its end.
  void End();
  // For whoever keeps things that must be saved before the end.
  Event<> Quitting;

  // One frame; painting it can be left out.
  void Frame(double seconds, bool paints = true);
  // Paints the frame as it stands now.
  Pixels Screenshot();
  void SetSize(int width, int height);

 private:
  void Draw();
  void FollowSize();

  Window* window = nullptr;
  FrameRenderer* screen = nullptr;
  RenderSystem* pictures = nullptr;
  Canvases* canvases = nullptr;
  bool paints = true;
  bool headless;
};

}  // namespace engine
