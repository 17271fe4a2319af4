#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace engine {
class Label;
class RectTransform;
}  // namespace engine

namespace game {

// A text that scrolls to and fro where it is longer than its place, resting at both ends. In real
// time. A mask on the place hides the rest. One that wraps breaks into lines first.
class MovingText : public engine::Component {
 public:
  const std::string& Text() const;
  void SetText(const std::string& text);

  static void Describe(engine::Description<MovingText>& d);

 protected:
  void OnEnable() override;
  void LateUpdate() override;

 private:
  engine::Routine Move();
  // To the whole text, so that one in the middle of its place begins at the edge once it is longer.
  void Widen();
  // How far left the text must go to show its end; 0 when it fits.
  float MinX() const;

  static constexpr double rest = 1;  // seconds

  engine::Ref<engine::RectTransform> rectTransform;  // the place
  engine::Ref<engine::Label> label;
  float speed = 20;  // units a second
  bool wraps = false;
};

}  // namespace game
