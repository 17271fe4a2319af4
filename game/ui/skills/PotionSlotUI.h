#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class CooldownShower;
class PotionUser;
class PressedLook;

// The button that drinks the selected potion. Hidden while no potion is selected.
class PotionSlotUI : public engine::Component,
                     public engine::IPointerDown,
                     public engine::IPointerUp {
 public:
  // If the hero can't carry potions, the button stays hidden.
  void Initialize(engine::SceneObject& player);

  void OnPointerDown(const engine::PointerEvent&) override;
  void OnPointerUp(const engine::PointerEvent&) override;

  static void Describe(engine::Description<PotionSlotUI>& d);

 protected:
  void Update() override;

 private:
  void UpdateUI();
  void UpdateCooldown();

  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Label> amountText;
  engine::Ref<CooldownShower> cooldownShower;
  engine::Ref<engine::SceneObject> barred;  // shown while the hero can't drink
  engine::Ref<PressedLook> look;
  engine::AuthoredEvent<> lacked;  // raised when the button is pressed but no potion is left
  engine::Ref<PotionUser> potionUser;
};

}  // namespace game
