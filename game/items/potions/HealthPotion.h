#pragma once

#include <memory>
#include <vector>

#include "engine/content/Format.h"
#include "game/items/ItemAsset.h"
#include "game/items/kinds/PlainItem.h"

namespace game {

class Character;
class HealthPotion;

// One effect of a potion. The subclasses are in PotionEffects.cpp.
class IPotionEffect : public engine::Authored {
 public:
  virtual void Apply(Character& character) const = 0;
  // How much health the effect restores in total.
  virtual float HealthFor(const Character&) const { return 0; }
  virtual std::string GetDescription() const = 0;

  static void Describe(engine::Description<IPotionEffect>&) {}
};

class HealthPotionAsset : public ExtendedItemAsset<HealthPotion, DefaultStackableData> {
 public:
  // After this potion, the hero can't drink any potion for this many seconds.
  int Cooldown = 15;
  int RequiredLvl = 1;

  bool CanUse(const Character& character) const;
  void Apply(Character& character) const;
  float HealthFor(const Character& character) const;

  bool Stackable() const override { return true; }
  std::string GetDescription() const override;
  std::string GetLocalizedItemType() const override { return LocalizeType("Potion"); }
  int GetPrice(CurrencyType) const override { return price; }
  std::shared_ptr<HealthPotion> GetItemInstanceT() const override;

  static void Describe(engine::Description<HealthPotionAsset>& d);

 private:
  std::unique_ptr<IPotionEffect> effect;
  std::vector<std::unique_ptr<IPotionEffect>> additionalEffects;
  int price = 0;  // the same number in every currency
};

// A potion. The player drinks it from the bag, or during a fight from the potion slot on the
// screen.
class HealthPotion : public PlainItem<HealthPotionAsset>,
                     public IHasActions,
                     public IHasLevel,
                     public IConsumable,
                     public IEatable {
 public:
  using PlainItem::PlainItem;

  int Lvl() const override { return ItemAssetT().RequiredLvl; }
  ItemTranslationData GetTranslationData() const override;
  std::vector<ActionData<Player>> GetActionsData() override;
  void PlaceInSlot(Player& player);
  void Consume(Player& consumer) override;
};

}  // namespace game
