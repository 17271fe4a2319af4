// Interfaces of items that can be worn: what they give their wearer, and how they are repaired and
// improved.
#pragma once

#include <memory>
#include <vector>

#include "game/items/ItemTraits.h"

namespace game {

class EquipmentType;
class GemContainer;
class ItemContainer;
class PassiveSkill;
struct StatModifier;
struct VisualStatModifier;

class IEquipable {
 public:
  virtual ~IEquipable() = default;
  virtual const game::EquipmentType& EquipmentType() const = 0;
  virtual std::vector<StatModifier> GetStatModifiers() const = 0;
  // Returns the same objects each time. So the skills of an item that stays worn go on running when
  // other items change.
  virtual std::vector<std::shared_ptr<PassiveSkill>> GetPassiveSkills() const = 0;
  // GetTotalGearScore includes what was put into the item, such as gems. GetItemGearScore doesn't.
  virtual float GetTotalGearScore() const = 0;
  virtual float GetItemGearScore() const = 0;
};

// An item that wears out and can be repaired.
class IDurable : public IHasDurability {
 public:
  // Both functions ignore the sign of the amount.
  virtual void DealDamage(int amount) = 0;
  virtual void RepairPartially(int amount) = 0;
};

class IReapirable {
 public:
  virtual ~IReapirable() = default;
  // In gold.
  virtual float GetRepairPrice() const = 0;
  virtual void Repair() = 0;
};

// An item that can be enchanted in steps, for crystals. SetEnchant and Enchant don't check
// MaxEnchantment: the caller does.
class IEnchantable {
 public:
  virtual ~IEnchantable() = default;
  virtual int MaxEnchantment() const = 0;
  virtual int Enchantment() const = 0;
  // The chance that the next step succeeds, in percent.
  virtual float EnchantChance() const = 0;
  // In gold.
  virtual float DisenchantPrice() const = 0;
  // The stats that grow with the enchantment.
  virtual std::vector<VisualStatModifier> GetEnchantableModifiers() const = 0;
  // The price of the single step that leads to this enchantment, in crystals.
  virtual int GetEnchantPrice(int enchantment) const = 0;
  virtual void SetEnchant(int newEnchantment) = 0;

  void Enchant() { SetEnchant(Enchantment() + 1); }
  void Disenchant() { SetEnchant(0); }
  // 0 when the item has reached its maximum.
  int GetNextEnchantPrice() const;
  // The price of all steps from 0 to this enchantment.
  int GetTotalPrice(int enchantment) const;
  // The price of all steps from 0 to the present enchantment.
  int GetTotalResourcesUsed() const { return GetTotalPrice(Enchantment()); }
};

// An item whose level the player can raise for a resource.
class IReforgeable {
 public:
  virtual ~IReforgeable() = default;
  virtual ItemAssetInfo GetLevelIncreasementPrice(int lvls) const = 0;
  virtual bool TryIncreaseLevels(int lvls, ItemContainer& itemContainer) = 0;
  // The stats that grow with the level.
  virtual std::vector<VisualStatModifier> GetReforgeableModifiers() const = 0;
};

class IHasGemContainer {
 public:
  virtual ~IHasGemContainer() = default;
  virtual game::GemContainer& GemContainer() const = 0;
};

}  // namespace game
