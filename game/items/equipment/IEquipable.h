// What the wearer needs to know of an item that can be worn.
#pragma once

#include <memory>
#include <vector>

#include "game/items/ItemTraits.h"

namespace game {

class EquipmentType;
class PassiveSkill;
struct StatModifier;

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

}  // namespace game
