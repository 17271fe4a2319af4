/*
 * Scrolls a label by moving its left edge between 0 and MinX. OnEnable anchors the label at the
 * left and starts Move, an endless routine that measures the text anew in each step, so the text
 * may change at any time.
 */
#include "game/presentation/widgets/layout/MovingText.h"

#include "engine/canvas/Label.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"

namespace game {

ENGINE_CLASS(MovingText);

void MovingText::Describe(engine::Description<MovingText>& d) {
  d.Needed("rectTransform", &MovingText::rectTransform)
      .Needed("label", &MovingText::label)
      .Field("speed", &MovingText::speed)
      .Field("wraps", &MovingText::wraps);
}

const std::string& MovingText::Text() const { return label->Text(); }

void MovingText::SetText(const std::string& text) { label->SetText(text); }

float MovingText::MinX() const {
  // An area of 100 and a text of 160 give -60. A shorter text would give a positive number, which
  // is limited to 0.
  return std::min(0.0f, rectTransform->Width() - label->TextSize().x);
}

void MovingText::OnEnable() {
  label->SetWraps(wraps);
  engine::RectTransform& text = label->Rect();
  // With pivot and anchors at the left edge, x = 0 means that the text begins where the area
  // begins. MinX and Move rely on this.
  text.SetPivot({0, 0.5f});
  text.SetAnchors({0, 0.5f}, {0, 0.5f});
  text.SetAnchoredPosition({0, text.AnchoredPosition().y});
  Widen();
  StartRoutine(Move());
}

void MovingText::LateUpdate() { Widen(); }

void MovingText::Widen() {
  const float width = wraps ? 0 : label->TextSize().x;
  label->Rect().SetSize({std::max(rectTransform->Width(), width), rectTransform->Height()});
}

engine::Routine MovingText::Move() {
  float direction = -1;
  co_yield engine::RealSeconds{rest};
  while (true) {
    co_yield engine::NextFrame{};
    engine::RectTransform& text = label->Rect();
    engine::Vector2 place = text.AnchoredPosition();
    float minX = MinX();
    // MinX is at most 0, so the bounds are in order. If the text gets shorter, the clamp also
    // pulls it back into range.
    place.x = std::clamp(place.x + speed * direction * Time().RealDelta(), minX, 0.0f);
    text.SetAnchoredPosition(place);
    // Pause and turn only at an end. A text that fits has both ends at 0, so it stays there.
    if (place.x > minX && place.x < 0) continue;
    direction = place.x >= 0 ? -1.0f : 1.0f;
    co_yield engine::RealSeconds{rest};
  }
}

}  // namespace game
