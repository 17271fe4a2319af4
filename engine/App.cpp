#include "engine/App.h"

#include <malloc.h>

#include <chrono>
#include <thread>

#include "engine/FrameRenderer.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/PointerRouter.h"
#include "engine/content/Assets.h"
#include "engine/device/Http.h"
#include "engine/device/Input.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/Window.h"
#include "engine/device/services/Services.h"
#include "engine/graphics/Atlases.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/animation/Clips.h"
#include "engine/graphics/text/FontFile.h"
#include "engine/graphics/text/GlyphAtlas.h"
#include "engine/physics/Physics.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioClips.h"
#include "engine/sound/AudioSystem.h"

namespace engine {

namespace {

// Makes the allocator return large blocks of memory to the system as soon as they are freed. Images
// pass through memory in blocks of many megabytes on their way to the graphics card. By default the
// allocator would keep these blocks: after a few locations, the program would occupy a hundred
// megabytes that it doesn't use.
void GiveLargePiecesBack() {
  constexpr int large = 1 << 20;
  mallopt(M_MMAP_THRESHOLD, large);
}

}  // namespace

App::App(const Options& options) : folders(options.folders) {
  GiveLargePiecesBack();
  world.Add<KeyValueStore>(options.folders.data / "settings");
  window = &world.Add<Window>(Window::Options{.title = options.title,
                                              .width = options.width,
                                              .height = options.height,
                                              .hidden = options.headless});
  world.Add<GpuRenderer>();
  auto& assets = world.Add<Assets>(options.content);
  auto atlases = std::make_shared<Atlases>(world, options.art / "atlases", options.loadsAhead);
  auto clips = std::make_shared<Clips>(options.art / "clips", atlases);
  assets.AddSource<Sprite>(atlases);
  assets.AddSource<SpriteSeries>(atlases);
  assets.AddSource<SpriteClip>(clips);
  assets.AddSource<ClipSet>(clips);
  assets.AddSource<AudioClip>(std::make_shared<AudioClips>(options.art, options.loadsAhead));
  FontFile::AddFolder(options.art / "fonts");
  world.Add<GlyphAtlas>();
  world.Add<Input>();
  world.Add<Physics>();
  canvases = &world.Add<Canvases>();
  world.Add<PointerRouter>();
  pictures = &world.Add<RenderSystem>();
  screen = &world.Add<FrameRenderer>();
  world.Add<AudioSystem>(options.headless ? AudioSystem::Output::Nowhere
                                          : AudioSystem::Output::Speakers);
  world.Add<Http>();
  world.Add<Services>(options.folders);
  world.Input.Add(this, &App::FollowSize);
  world.Draw.Add(this, &App::Draw);
  FollowSize();
}

App::~App() = default;

void App::FollowSize() {
  pictures->SetScreenSize(window->Size());
  canvases->SetScreenSize(window->Size());
}

void App::SetSize(int width, int height) { window->SetSize(width, height); }

void App::Draw() {
  // Set the view even if nothing is painted: PointerRouter needs it to find objects in the world
  // under a pointer.
  if (Camera* camera = Camera::Main()) canvases->SetWorldView(camera->WorldToScreen());
  if (!paints) return;
  // An event only logs an exception. If the graphics driver rejects a shader, for example, the
  // player would then hear the game and see a black window. So end the program with the reason.
  try {
    screen->Paint();
    window->Present();
  } catch (const std::exception& error) {
    window->Fail(error.what());
    throw;
  }
}

Pixels App::Screenshot() { return screen->CaptureFrame(); }

void App::Frame(double seconds, bool paintsFrame) {
  paints = paintsFrame;
  world.Frame(screen->captureFrameRate > 0 ? 1.0 / screen->captureFrameRate : seconds);
}

void App::Run() {
  using Clock = std::chrono::steady_clock;
  auto last = Clock::now();
  while (!window->IsClosing()) {
    auto now = Clock::now();
    Frame(std::chrono::duration<double>(now - last).count(), !window->IsMinimized());
    last = now;
    std::this_thread::sleep_until(now + std::chrono::duration<double>(1.0 / world.frameRate));
  }
  End();
  if (!window->Failure().empty()) throw std::runtime_error(window->Failure());
}

void App::End() {
  world.scene.TellFocus(false);
  Quitting();
  world.scene.Clear();
  world.Get<KeyValueStore>().SyncToDisk();
}

void App::Quit() { window->Close(); }

}  // namespace engine
