// Tools for making visual effects: recording them with a transparent background, repeating a part
// of a particle effect, and throwing a body to a given point.
#include <algorithm>
#include <cmath>
#include <filesystem>

#include "engine/FrameRenderer.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Png.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Gravity.h"
#include "engine/time/World.h"
#include "game/core/SaveSystem.h"
#include "game/devtools/pixels/Transparency.h"

namespace game {

// Over black, a channel shows colour × alpha; over white, the background adds 255 − alpha to that.
// The difference therefore gives alpha, and dividing the black image by alpha gives the colour.
// For example, 100 over black and 227 over white give an alpha of 128 and a colour of 199. Both
// images must have the same size.
engine::Pixels CutOut(const engine::Pixels& overBlack, const engine::Pixels& overWhite) {
  engine::Pixels result{overBlack.width, overBlack.height, {}};
  result.rgba.resize(overBlack.rgba.size());
  for (std::size_t i = 0; i < result.rgba.size(); i += 4) {
    // One channel is enough, because the white background adds the same amount to all three.
    const int alpha = std::clamp(overBlack.rgba[i] - overWhite.rgba[i] + 255, 0, 255);
    // A fully transparent pixel keeps the colour 0, as its alpha can't be a divisor.
    for (std::size_t part = 0; part < 3 && alpha > 0; ++part) {
      const int color = (overBlack.rgba[i + part] * 255 + alpha / 2) / alpha;
      // Rounding in the images can push the quotient over 255: a value of 129 at an alpha of 128
      // gives 257.
      result.rgba[i + part] = static_cast<std::uint8_t>(std::min(color, 255));
    }
    result.rgba[i + 3] = static_cast<std::uint8_t>(alpha);
  }
  return result;
}

namespace {

// Records what the camera sees as numbered PNG files with a transparent background. For that, each
// frame is drawn twice, over black and over white.
class ScreenShotMovie2D : public engine::Component {
 public:
  static void Describe(engine::Description<ScreenShotMovie2D>& d) {
    d.Needed("camera", &ScreenShotMovie2D::camera)
        .Field("cameraSize", &ScreenShotMovie2D::cameraSize)
        .Field("path", &ScreenShotMovie2D::path)
        .Field("folder", &ScreenShotMovie2D::folder)
        .Field("frameRate", &ScreenShotMovie2D::frameRate)
        .Field("framesToCapture", &ScreenShotMovie2D::framesToCapture);
  }

 protected:
  void Start() override {
    camera->halfHeight = cameraSize;
    World().Get<engine::FrameRenderer>().captureFrameRate = frameRate;
    const std::filesystem::path base = SaveSystem::Folder() / path;
    realFolder = base / folder;
    // Looks for the first free name, ScreenshotFolder, ScreenshotFolder1 and so on, so that a new
    // recording doesn't overwrite an earlier one.
    for (int i = 1; std::filesystem::exists(realFolder); ++i) {
      realFolder = base / (folder + std::to_string(i));
    }
    std::filesystem::create_directories(realFolder);
  }
  // Starts one Capture per frame. Capture raises the count in frame when its picture is written,
  // and once the count reaches framesToCapture, the renderer's capture rate goes back to 0.
  void Update() override {
    if (frame < framesToCapture) {
      StartRoutine(Capture());
    } else {
      World().Get<engine::FrameRenderer>().captureFrameRate = 0;
    }
  }
  // Needed if the object goes before the recording is complete: the setting belongs to the world's
  // renderer and would outlast this component.
  void OnDestroy() override { World().Get<engine::FrameRenderer>().captureFrameRate = 0; }

 private:
  engine::Routine Capture() {
    co_yield engine::EndOfFrame{};
    char name[40];
    std::snprintf(name, sizeof(name), "%04lld shot.png",
                  static_cast<long long>(World().clock.Frames()));
    // No yield lies between the two photographs, so they show the same moment. It doesn't matter
    // which is taken first, as Photograph puts the usual background back each time.
    engine::WritePng(realFolder / name, CutOut(Photograph({0, 0, 0}), Photograph({1, 1, 1})));
    engine::LogInfo("Frame " + std::to_string(frame++));
  }
  engine::Pixels Photograph(const engine::Color& background) {
    const engine::Color usual = std::exchange(camera->background, background);
    engine::Pixels pixels = World().Get<engine::FrameRenderer>().CaptureFrame();
    camera->background = usual;
    return pixels;
  }

  engine::Ref<engine::Camera> camera;
  float cameraSize = 60;
  // Relative to the folder of the save files.
  std::string path = "Assets/(TEST)ParticleFrameBaker/ScreenshotFolder";
  std::string folder = "ScreenshotFolder";
  int frameRate = 25;
  int framesToCapture = 25;
  int frame = 0;
  std::filesystem::path realFolder;
};
ENGINE_CLASS(ScreenShotMovie2D);

// Plays a part of a particle effect again and again.
class ParticleResimulator : public engine::Component {
 public:
  static void Describe(engine::Description<ParticleResimulator>& d) {
    d.Field("particleSystem", &ParticleResimulator::particleSystem)
        .Field("start", &ParticleResimulator::start)
        .Field("end", &ParticleResimulator::end);
  }

 protected:
  // The timer begins at 0, so the first update already starts the effect. With a start of 2 and an
  // end of 4, the systems are cleared, moved ahead to second 2 and left to run for 2 seconds until
  // the next round.
  void Update() override {
    if (!particleSystem) return;
    if (timer <= 0) {
      timer = end - start;
      for (auto* each : particleSystem->Object().GetAllInChildren<engine::ParticleSystem>()) {
        each->Clear();
        each->Play();
        each->Simulate(start);
      }
    }
    timer -= World().clock.Delta();
  }

 private:
  engine::Ref<engine::ParticleSystem> particleSystem;
  // The start and the end of the part to play, in seconds after the effect began.
  float start = 2;
  float end = 4;
  float timer = 0;
};
ENGINE_CLASS(ParticleResimulator);

// Throws a body from one point so that it lands on another.
class CurveTesting : public engine::Component {
 public:
  // Solves way = v · t + fall · t² / 2 for v. The time t is what a fall from rest over the same
  // distance would take; linearDrag lengthens it, and 0.5 doubles it. With a way of (10, 0), a
  // fall of (0, -10) and no drag, t is 1.41 and v is (7.07, 7.07). The points must differ,
  // gravityScale can't be 0 and linearDrag must be below 1.
  static engine::Vector2 CalculateVelocity(engine::Vector2 startPos, engine::Vector2 endPos,
                                           float gravityScale, float linearDrag) {
    const engine::Vector2 way = endPos - startPos;
    const engine::Vector2 fall(0, engine::gravity * gravityScale);
    const float time = std::sqrt(2 * way.Length() / fall.Length()) / (1 - linearDrag);
    return way / time - fall * (time * 0.5f);
  }

  static void Describe(engine::Description<CurveTesting>& d) {
    d.Needed("rigidbody", &CurveTesting::rigidbody)
        .Needed("startPoint", &CurveTesting::startPoint)
        .Needed("endPoint", &CurveTesting::endPoint);
  }

 protected:
  void Start() override {
    rigidbody->Object().SetPosition(startPoint->Position());
    rigidbody->SetVelocity(CalculateVelocity(startPoint->Position(), endPoint->Position(),
                                             rigidbody->GravityScale(), rigidbody->Drag()));
  }

 private:
  engine::Ref<engine::Body> rigidbody;
  engine::Ref<engine::SceneObject> startPoint;
  engine::Ref<engine::SceneObject> endPoint;
};
ENGINE_CLASS(CurveTesting);

}  // namespace
}  // namespace game
