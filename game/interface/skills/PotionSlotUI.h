#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class CooldownShower;
class PressedLook;

// What carries the player's potions: a component of the player.
class IPotionUser {
 public:
  virtual ~IPotionUser() = default;
  // None while no kind of potion is selected.
  virtual engine::Ref<engine::Sprite> SelectedPotionIcon() const = 0;
  virtual int SelectedPotionAmount() const = 0;
  // Both in seconds.
  virtual float MaxCooldown() const = 0;
  virtual float CurrentCooldown() const = 0;
  // Tells the player itself why it can't be.
  virtual void TryUseSelectedPotion() = 0;

  engine::Event<> PotionChanged;
  // In every frame while the cooldown runs.
  engine::Event<> CooldownChanged;
};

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

 private:
  IPotionUser* User() const;
  void UpdateUI();
  void UpdateCooldown();

  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Label> amountText;
  engine::Ref<CooldownShower> cooldownShower;
  engine::Ref<PressedLook> look;
  engine::Ref<engine::Component> potionUser;
};

}  // namespace game
