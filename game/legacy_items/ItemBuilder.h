#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "game/legacy_items/Armor.h"
#include "game/legacy_items/Packs.h"
#include "game/legacy_items/Potion.h"

namespace game {

// Creates random items of the kinds that old versions of the game had.
class ItemBuilder {
 public:
  static std::shared_ptr<Armor> GetArmor(int rarity, int level);
  static std::shared_ptr<Armor> GetArmor(EquipmentTypeEnum type, int rarity, int level);
  static std::shared_ptr<Gem> GetGem(GemType type, int rarity, int amount);
  static std::shared_ptr<Gem> GetRandomGem(int rarity, int amount = 1);
  static std::shared_ptr<Potion> GetPotion(int rarity, int amount = 1);
  static std::shared_ptr<Artifact> GetRandomArt(int rarity);
  // These books teach a random skill among those that the player's class has.
  static std::shared_ptr<SkillBook> GetSkillBookFor(Player& player, int rarity);
  static std::shared_ptr<SkillBook> GetSkillBookForCurrentChar(int rarity);

  // These functions choose the stats and the name of a random piece of armour. baseStat is one of
  // the four attributes, such as Strength.
  static std::vector<StatName> GetArmorStatNames(StatName baseStat, EquipmentTypeEnum type);
  static Armor::Modifiers GetBaseMainModifiers(StatName baseStat, EquipmentTypeEnum type);
  static Armor::Modifiers GetPossibleSecondaryModifiers(EquipmentTypeEnum type, int rarity,
                                                        const Armor::Modifiers& main);
  static std::string GetName(StatName baseStat, EquipmentTypeEnum type, int level);
};

// An old item that stands for a random item. GetItem creates the random item, with the same rarity.
class RandomItem : public SavableItem {
 public:
  int GetPrice(CurrencyType) const override { return 0; }
  std::string GetDescription() const override;
  void Complete() override { name = Type(); }

  virtual std::shared_ptr<Item> GetItem() const = 0;

  static void Describe(engine::Description<RandomItem>& d);
};

// A RandomItem with a level, which the created item gets. Some kinds of items ignore the level.
class RandomItemWithLevel : public RandomItem, public ILevelable {
 public:
  int Lvl() const override { return lvl; }
  void SetLvl(int newLvl) override { lvl = newLvl; }

  static void Describe(engine::Description<RandomItemWithLevel>& d);

 protected:
  int lvl = 0;
};

}  // namespace game
