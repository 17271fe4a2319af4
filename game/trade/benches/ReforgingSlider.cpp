/*
 * Keeps a slider for whole numbers and its three labels in step, and reports changes of its value.
 * Translate derives the range and the first value from an item and the mode, then Show applies
 * them without raising ValueChangedEvent. Later changes arrive at OnChanged, which updates the
 * label before it tells the listeners.
 */
#include "game/trade/benches/ReforgingSlider.h"

#include <algorithm>

#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/Levels.h"
#include "game/items/equipment/EquipmentItem.h"

namespace game {

ENGINE_CLASS(ReforgingSlider);

void ReforgingSlider::Describe(engine::Description<ReforgingSlider>& d) {
  d.Needed("slider", &ReforgingSlider::slider)
      .Needed("minLvlText", &ReforgingSlider::minLvlText)
      .Needed("maxLvlText", &ReforgingSlider::maxLvlText)
      .Needed("currentLvlText", &ReforgingSlider::currentLvlText)
      .Field("mode", &ReforgingSlider::mode)
      .Method("IncreaseValue", &ReforgingSlider::IncreaseValue)
      .Method("DecreaseValue", &ReforgingSlider::DecreaseValue);
}

void ReforgingSlider::Awake() { slider->Changed.Add(this, &ReforgingSlider::OnChanged); }

void ReforgingSlider::Translate(const EquipmentItem& item) {
  const bool up = mode == ReforgingMode::Upgrade;
  // The upper end is held to at least 1 first, because the clamp on the next line needs a lower
  // bound no greater than its upper one. For an item of level 10 and a hero of level 14, upgrading
  // gives 10 to 14 and starts at 11.
  const int highest = std::clamp(up ? Player::Current()->Lvl() : item.Lvl(), 1, Levels::MAX_LVL);
  const int lowest = up ? std::clamp(item.Lvl(), 1, highest) : 1;
  Show(lowest, highest, up ? lowest + 1 : item.Lvl() - 1);
}

void ReforgingSlider::Show(int lowest, int highest, int value) {
  translating = true;  // SetRange may change the value; don't raise ValueChangedEvent for that
  slider->SetRange(lowest, highest);
  translating = false;
  // Set after the range, so that the new value is not measured against the previous item's limits.
  // As the silent call bypasses OnChanged, ShowValue is called below.
  slider->SetValueSilently(value);
  minLvlText->SetText(std::to_string(lowest));
  maxLvlText->SetText(std::to_string(highest));
  ShowValue();
}

int ReforgingSlider::Value() const { return static_cast<int>(slider->Value()); }
int ReforgingSlider::MinValue() const { return static_cast<int>(slider->Min()); }
int ReforgingSlider::MaxValue() const { return static_cast<int>(slider->Max()); }

void ReforgingSlider::SetValue(int value) { slider->SetValue(value); }

void ReforgingSlider::OnChanged(double) {
  if (translating) return;
  ShowValue();
  ValueChangedEvent();
}

void ReforgingSlider::ShowValue() { currentLvlText->SetText(std::to_string(Value())); }

}  // namespace game
