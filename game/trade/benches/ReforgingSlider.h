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

// Chooses the level that a thing will have: up to the player's own, or down to 1.
class ReforgingSlider : public engine::Component {
 public:
  // One step away from the level that the thing has.
  void Translate(const EquipmentItem& item);

  int Value() const;
  int MinValue() const;
  int MaxValue() const;
  void IncreaseValue() { SetValue(Value() + 1); }
  void DecreaseValue() { SetValue(Value() - 1); }

  // By the player.
  engine::Event<> ValueChangedEvent;

  static void Describe(engine::Description<ReforgingSlider>& d);

 protected:
  void Wake() override;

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
