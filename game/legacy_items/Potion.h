#pragma once

#include <string>

#include "game/characters/stats/StatModifier.h"
#include "game/legacy_items/SavableItem.h"

namespace game {

// An old potion that changes one stat for a while. Its effect replaces that of an earlier potion
// for the same stat.
class Potion : public SavableKind<Potion, SavableStack>,
               public IConsumable,
               public IUpdatableLegacyItem {
 public:
  Potion() = default;
  // baseStat and baseDuration are the values for rarity 1.
  Potion(const std::string& ownName, int ownRarity, const StatModifier& baseStat, int baseDuration,
         int ownAmount);

  int LastVersion() const override { return 4; }
  std::string GetDescription() const override;
  int GetPrice(CurrencyType currency) const override;
  void Consume(Player& consumer) override;
  std::shared_ptr<ItemInstance> TryGetNewItemVersion() const override;

  static void Describe(engine::Description<Potion>& d);

 protected:
  void UpdateObsolete() override;

 private:
  StatModifier Stat;
  int Duration = 0;
};

}  // namespace game
