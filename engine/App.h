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

// Runs a program that uses the engine: creates the World with all its systems, and then runs its
// frames. The game has one App, and tests and benchmarks create others.
class App : public Tracked {
 public:
  struct Options {
    std::string title;
    int width = 1280;
    int height = 720;
    // Runs the program without a visible window and without sound. Scripts and tests use this and
    // call Frame themselves instead of Run.
    bool headless = false;
    // Whether assets load their images and sounds in advance. If false, an image is loaded only
    // when it is painted and a sound only when it is played. That saves time in tests that need few
    // of them.
    bool loadsAhead = true;
    std::vector<std::filesystem::path> content;
    // The folder with the atlases, clips, fonts and sounds that the art tool (tools/bake) has made.
    std::filesystem::path art;
    Folders folders = Folders::OfUser();
  };

  explicit App(const Options& options);
  ~App();

  engine::World world;
  const Folders folders;

  // Runs frames until the player closes the window or the game calls Quit. Throws an exception if
  // the game reported a fatal error; see Window::Failure.
  void Run();
  void Quit();
  // Raises Quitting, clears the scene and syncs all saves to the disk. Run does this at its end. A
  // program that calls Frame itself must call End, too.
  void End();
  // Raised by End while the scene still exists. Listeners can save here what isn't saved yet.
  Event<> Quitting;

  // Runs one frame and moves the game's clock on by "seconds". If "paints" is false, nothing is
  // drawn.
  void Frame(double seconds, bool paints = true);
  // Paints the current state of the game and returns the image.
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
};

}  // namespace engine
