/*
 * Counts the frames in a stretch of real time and shows the average with a colour for how smooth
 * it is. FrameCounter does the measuring in an endless routine, and FpsMeter starts or stops it
 * with the setting.
 */
#include "game/ui/meters/FpsMeter.h"

#include <cmath>

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/Scene.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/core/GameSettings.h"

namespace game {

ENGINE_CLASS(FpsMeter);

void FrameCounter::Describe(engine::Description<FrameCounter>& d) {
  d.Needed("canvas", &FrameCounter::canvas)
      .Needed("text", &FrameCounter::text)
      .Field("frequency", &FrameCounter::frequency);
}

engine::Color FrameCounter::PickColor(int fps) {
  if (fps >= 50) return {0, 1, 0};
  if (fps >= 30) return engine::Color::Hex(0xffeb04);
  return {1, 0, 0};
}

engine::Routine FrameCounter::Record() {
  const engine::Clock& clock = World().clock;
  while (true) {
    const auto frames = clock.Frames();
    const double start = clock.RealTime();
    // Here frequency is a length in seconds, so a larger value updates the text less often.
    co_yield engine::RealSeconds{frequency};
    // Measured, because the wait ends with a frame and can last longer than asked: 31 frames in
    // 0.52 s give 60.
    const double passed = clock.RealTime() - start;
    const int fps =
        static_cast<int>(std::nearbyint(static_cast<double>(clock.Frames() - frames) / passed));
    text->SetText("FPS: " + std::to_string(fps));
    text->SetColor(PickColor(fps));
  }
}

void FpsMeter::Describe(engine::Description<FpsMeter>& d) { d.Base<FrameCounter>(); }

void FpsMeter::Awake() {
  World().scene.KeepForever(Object());
  GameSettings::Other().ShowFps.Changed.Add(this, &FpsMeter::ChangeStatus);
  ChangeStatus(GameSettings::Other().ShowFps);
}

void FpsMeter::ChangeStatus(bool isShown) {
  canvas->SetActive(isShown);
  // Stops a running routine first, so that two never write to the same text.
  StopAllRoutines();
  if (isShown) StartRoutine(Record());
}

}  // namespace game
