#pragma once

#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace engine {
class Label;
}

namespace game {

// Measures the frames per second, and shows them in green, yellow or red.
class FrameCounter : public engine::Component {
 public:
  static engine::Color PickColor(int fps);

  static void Describe(engine::Description<FrameCounter>& d);

 protected:
  engine::Routine Record();

  engine::Ref<engine::SceneObject> canvas;

 private:
  engine::Ref<engine::Label> text;
  float frequency = 0.5f;  // seconds between two measurements
};

// Shows the frames per second in all scenes, if the player has turned this on in the settings.
class FpsMeter : public FrameCounter {
 public:
  static void Describe(engine::Description<FpsMeter>& d);

 protected:
  void Awake() override;

 private:
  void ChangeStatus(bool isShown);
};

}  // namespace game
