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
  // Sets the slider up for an item, depending on the mode:
  // - Upgrade: from the item's level to the player's. The next higher level is selected.
  // - Downgrade: from 1 to the item's level. The next lower level is selected.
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
