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

// A text that scrolls back and forth if it is longer than its area, with a pause at both ends, in
// real time. In the JSON, the area must have a mask, which hides the rest of the text. If `wraps`
// is true, the text is first broken into lines.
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
  // Makes the label as wide as its text. Otherwise a centered text that is too long wouldn't begin
  // at the left edge.
  void Widen();
  // The x position at which the end of the text is visible; 0 if the whole text fits.
  float MinX() const;

  static constexpr double rest = 1;  // seconds of pause at each end

  engine::Ref<engine::RectTransform> rectTransform;  // the area in which the text is visible
  engine::Ref<engine::Label> label;
  float speed = 20;  // units of the user interface per second
  bool wraps = false;
};

}  // namespace game
