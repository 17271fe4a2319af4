#pragma once

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/characters/actors/IPlayerPart.h"

namespace game {

class HealthPotion;
class HealthPotionAsset;

// Lets the hero drink potions. Keeps the kind of potion that the player has selected for fights,
// and the cooldown that all potions share.
class PotionUser : public engine::Component, public IPlayerPart {
 public:
  Step JoinsAt() const override { return Step::Potions; }
  void Join(Player& player) override;

  void SetPotionAsset(const HealthPotionAsset& asset);
  // Null while no kind is selected.
  const engine::Ref<const HealthPotionAsset>& SelectedPotionAsset() const { return selected; }
  // How many of these potions are in the hero's bag.
  int SelectedPotionAmount() const { return amount; }
  // Drinks a potion of the selected kind. If the hero is stunned, or the cooldown is almost over,
  // remembers the press for a moment and drinks as soon as possible.
  void TryUseSelectedPotion();
  // Applies the effects of a potion, without taking it from the bag. Returns false when the hero
  // can't drink it now.
  bool Use(const HealthPotion& potion);

  // False while the hero can't act, for example when stunned.
  bool CanDrink() const;

  // In seconds: the length of the last cooldown, and what is left of it.
  float MaxCooldown() const { return maxCooldown; }
  float CurrentCooldown() const { return currentCooldown; }
  bool InCooldown() const { return currentCooldown > 0; }

  engine::Event<> PotionChanged;
  // Raised in each frame while the cooldown runs.
  engine::Event<> CooldownChanged;

  static void Describe(engine::Description<PotionUser>&) {}

 protected:
  void Update() override;
  void LateUpdate() override;

 private:
  void OnInventoryChanged() { isStale = true; }
  void Recount();
  void SelectFirst();
  bool MustWait() const;

  engine::Ref<Player> owner;
  engine::Ref<const HealthPotionAsset> selected;
  int amount = 0;
  bool isStale = false;
  float maxCooldown = 0;
  float currentCooldown = 0;
  float rememberPressFor = 0;  // for how many more seconds to remember a press that came too early
};

}  // namespace game
