#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"

namespace engine {
class Label;
class Slider;
}  // namespace engine

namespace game {

class EquipmentItem;

ENGINE_ENUM(ReforgingMode, int, Upgrade, Downgrade);

// A slider for whole numbers, such as the future level of an item.
class ReforgingSlider : public engine::Component {
 public:
  // In the mode Upgrade, offers the levels from the item's own up to the player's, and selects the
  // level directly above the item's own. In the mode Downgrade, offers the levels from 1 up to the
  // item's own, and selects the level directly below the item's own.
  void Translate(const EquipmentItem& item);
  void Show(int lowest, int highest, int value);

  int Value() const;
  int MinValue() const;
  int MaxValue() const;
  void IncreaseValue() { SetValue(Value() + 1); }
  void DecreaseValue() { SetValue(Value() - 1); }

  // Raised only when the player moves the slider.
  engine::Event<> ValueChangedEvent;

  static void Describe(engine::Description<ReforgingSlider>& d);

 protected:
  void Awake() override;

 private:
  void SetValue(int value);
  void OnChanged(double);
  void ShowValue();

  engine::Ref<engine::Slider> slider;
  engine::Ref<engine::Label> minLvlText;
  engine::Ref<engine::Label> maxLvlText;
  engine::Ref<engine::Label> currentLvlText;
  ReforgingMode mode = ReforgingMode::Upgrade;
  bool translating = false;
};

}  // namespace game
