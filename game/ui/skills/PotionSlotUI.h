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

// Drinks the selected potion. Hidden while there is none.
class PotionSlotUI : public engine::Component,
                     public engine::IPointerDown,
                     public engine::IPointerUp {
 public:
  // Of a player who can't carry potions, too.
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
  engine::Ref<engine::SceneObject> barred;  // shown while its user can't drink
  engine::Ref<PressedLook> look;
  engine::AuthoredEvent<> lacked;  // it was asked for, and there is none left
  engine::Ref<PotionUser> potionUser;
};

}  // namespace game
