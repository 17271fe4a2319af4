// Small components that a developer can put into a scene while working on the game.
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

// Pauses the game when a key is pressed, and resumes it when the key is pressed again.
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

// Returns a random id of 32 hexadecimal digits, in groups that are separated by hyphens.
std::string MakeUniqueName() {
  std::string name = engine::ToHex(engine::RandomBytes(16));
  for (std::size_t at : {8u, 13u, 18u, 23u}) name.insert(at, "-");
  return name;
}

// Saves a screenshot when a key is pressed.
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

  std::string path;  // put directly before the file name, so a folder must end with a slash
  int size = 1;      // as a multiple of the screen's size
  engine::Key keyCode = engine::Key::S;
};
ENGINE_CLASS(ScreenshotCapturer);

}  // namespace
}  // namespace game
