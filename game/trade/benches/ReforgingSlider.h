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

// Chooses a whole number, such as the level that a thing will have.
class ReforgingSlider : public engine::Component {
 public:
  // Levels up to the player's own, or down to 1. It begins one step away from that of the thing.
  void Translate(const EquipmentItem& item);
  void Show(int lowest, int highest, int value);

  int Value() const;
  int MinValue() const;
  int MaxValue() const;
  void IncreaseValue() { SetValue(Value() + 1); }
  void DecreaseValue() { SetValue(Value() - 1); }

  // By the player.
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
