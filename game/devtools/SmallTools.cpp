// Small things to put into a scene while content is being made.
#include "engine/FrameRenderer.h"
#include "engine/content/Describe.h"
#include "engine/device/Cipher.h"
#include "engine/device/Input.h"
#include "engine/graphics/Png.h"
#include "engine/object/Log.h"
#include "engine/time/World.h"
#include "game/foundation/GameTime.h"

namespace game {
namespace {

// Stops the game with a key, and lets it go on with the same.
class Pauser : public engine::Component, public IPauseCaller {
 public:
  static void Describe(engine::Description<Pauser>& d) { d.Field("keyCode", &Pauser::keyCode); }

 protected:
  void Update() override {
    if (!World().Get<engine::Input>().WasPressed(keyCode)) return;
    paused = !paused;
    paused ? Pause(*this) : Unpause(*this);
  }
  void OnDestroy() override { Unpause(*this); }

 private:
  engine::Key keyCode = engine::Key::P;
  bool paused = false;
};
ENGINE_CLASS(Pauser);

// 32 digits in groups, never the same twice.
std::string MakeUniqueName() {
  std::string name = engine::ToHex(engine::RandomBytes(16));
  for (std::size_t at : {8u, 13u, 18u, 23u}) name.insert(at, "-");
  return name;
}

// Photographs the screen with a key.
class ScreenshotCapturer : public engine::Component {
 public:
  static void Describe(engine::Description<ScreenshotCapturer>& d) {
    d.Field("path", &ScreenshotCapturer::path)
        .Field("size", &ScreenshotCapturer::size)
        .Field("keyCode", &ScreenshotCapturer::keyCode);
  }

 protected:
  void Update() override {
    if (World().Get<engine::Input>().WasPressed(keyCode)) StartRoutine(Capture());
  }

 private:
  engine::Routine Capture() {
    co_yield engine::EndOfFrame{};
    const std::string name = "screenshot " + MakeUniqueName() + ".png";
    engine::WritePng(path + name, World().Get<engine::FrameRenderer>().CaptureFrame(size));
    engine::LogInfo("Saved " + name);
  }

  std::string path;  // before the file's name
  int size = 1;      // times that of the screen
  engine::Key keyCode = engine::Key::S;
};
ENGINE_CLASS(ScreenshotCapturer);

}  // namespace
}  // namespace game
