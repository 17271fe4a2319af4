#pragma once

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/characters/actors/IPlayerPart.h"

namespace game {

class HealthPotion;
class HealthPotionAsset;

// The potion that the player has at hand in a fight, whichever is chosen, and the pause that all
// potions ask for.
class PotionUser : public engine::Component, public IPlayerPart {
 public:
  Step JoinsAt() const override { return Step::Potions; }
  void Join(Player& player) override;

  void SetPotionAsset(const HealthPotionAsset& asset);
  // None while no kind is chosen.
  const engine::Ref<const HealthPotionAsset>& SelectedPotionAsset() const { return selected; }
  // In the player's bag.
  int SelectedPotionAmount() const { return amount; }
  // Drinks it, or does so in a moment, when that is all that it still has to wait.
  void TryUseSelectedPotion();
  // Whether it was drunk. Tells the player why not.
  bool Use(const HealthPotion& potion);

  // Nobody does who is stunned.
  bool CanDrink() const;

  // In seconds; 0 when there is none.
  float MaxCooldown() const { return maxCooldown; }
  float CurrentCooldown() const { return currentCooldown; }
  bool InCooldown() const { return currentCooldown > 0; }

  engine::Event<> PotionChanged;
  // In every frame while the cooldown runs.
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
  float patience = 0;  // seconds for which a press that came a moment early still counts
};

}  // namespace game
