// What an item that can be worn shows to its wearer, and to those who mend and better it.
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
  // The same objects each time: those that stay worn go on running.
  virtual std::vector<std::shared_ptr<PassiveSkill>> GetPassiveSkills() const = 0;
  // With all that was put into it, and without.
  virtual float GetTotalGearScore() const = 0;
  virtual float GetItemGearScore() const = 0;
};

// Wears out, and can be mended.
class IDurable : public IHasDurability {
 public:
  // For both, the sign doesn't matter.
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

// Bettered step by step, for crystals. Whoever does it keeps to the limit.
class IEnchantable {
 public:
  virtual ~IEnchantable() = default;
  virtual int MaxEnchantment() const = 0;
  virtual int Enchantment() const = 0;
  // Of the next step, in per cent.
  virtual float EnchantChance() const = 0;
  // In gold.
  virtual float DisenchantPrice() const = 0;
  // The stats that grow with it.
  virtual std::vector<VisualStatModifier> GetEnchantableModifiers() const = 0;
  // Of reaching that step from the one before.
  virtual int GetEnchantPrice(int enchantment) const = 0;
  virtual void SetEnchant(int newEnchantment) = 0;

  void Enchant() { SetEnchant(Enchantment() + 1); }
  void Disenchant() { SetEnchant(0); }
  // Nothing when it can't be enchanted any further.
  int GetNextEnchantPrice() const;
  // Of all steps up to that one.
  int GetTotalPrice(int enchantment) const;
  // What its enchantment has cost so far.
  int GetTotalResourcesUsed() const { return GetTotalPrice(Enchantment()); }
};

// Its level is raised for a resource.
class IReforgeable {
 public:
  virtual ~IReforgeable() = default;
  virtual ItemAssetInfo GetLevelIncreasementPrice(int lvls) const = 0;
  virtual bool TryIncreaseLevels(int lvls, ItemContainer& itemContainer) = 0;
  // The stats that grow with it.
  virtual std::vector<VisualStatModifier> GetReforgeableModifiers() const = 0;
};

class IHasGemContainer {
 public:
  virtual ~IHasGemContainer() = default;
  virtual game::GemContainer& GemContainer() const = 0;
};

}  // namespace game
