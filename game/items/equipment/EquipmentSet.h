// Sets: who wears several different pieces of one gets passive skills for it.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/characters/stats/StatModifier.h"
#include "game/items/ItemInstance.h"

namespace game {

class EquipmentItemBase;
class PassiveSkill;
class PassiveSkillAsset;
class Player;

struct SetBonusAsset {
  // So many different pieces must be worn.
  int requiredAmount = 0;
  engine::Ref<PassiveSkillAsset> passiveSkillBase;

  static void Describe(engine::Description<SetBonusAsset>& d);
};

class EquipmentSetAsset : public engine::Asset {
 public:
  const std::string& Name() const { return name; }
  const std::vector<engine::Ref<EquipmentItemBase>>& EquipmentItemBases() const {
    return equipmentItemBases;
  }
  const std::vector<SetBonusAsset>& Bonuses() const { return bonuses; }
  // The pieces that this player's class can use, and the bonuses; what he has of them shines.
  std::string GetDescriptionFor(const Player& player) const;

  static void Describe(engine::Description<EquipmentSetAsset>& d);

 private:
  std::string name;
  std::vector<engine::Ref<EquipmentItemBase>> equipmentItemBases;
  std::vector<SetBonusAsset> bonuses;
};

// Those that a player's equipment looks for.
class EquipmentSetsAsset : public engine::Asset {
 public:
  const std::vector<engine::Ref<EquipmentSetAsset>>& SetAssets() const { return setAssets; }

  static void Describe(engine::Description<EquipmentSetsAsset>& d);

 private:
  std::vector<engine::Ref<EquipmentSetAsset>> setAssets;
};

// A set as one player wears it.
class EquipmentSet {
 public:
  using Passives = std::vector<std::shared_ptr<PassiveSkill>>;

  explicit EquipmentSet(const EquipmentSetAsset& ownAsset);
  // All that the worn pieces earn. A bonus is the same object each time.
  Passives GetPassives(const std::vector<const ItemAsset*>& worn) const;

 private:
  engine::Ref<const EquipmentSetAsset> asset;
  Passives passives;  // one for each bonus
};

// A part of an item that has something to say in its description.
class IDescriptable {
 public:
  virtual ~IDescriptable() = default;
  virtual std::string GetDescription() const = 0;
};

// A part of an item that makes its wearer better by itself.
class IGiveStats {
 public:
  virtual ~IGiveStats() = default;
  virtual std::vector<StatModifier> GetStatModifiers() const = 0;
};

// Shows the set that an item belongs to.
class SetPart : public IItemComponent, public IDescriptable {
 public:
  explicit SetPart(const EquipmentSetAsset& set) : setAsset(&set) {}
  std::string GetDescription() const override;

 private:
  engine::Ref<const EquipmentSetAsset> setAsset;
};

// The passive skills that an item gives by itself.
class PassiveSkillsContainer : public IItemComponent, public IDescriptable {
 public:
  explicit PassiveSkillsContainer(const std::vector<engine::Ref<PassiveSkillAsset>>& assets);
  const EquipmentSet::Passives& PassiveSkills() const { return passiveSkills; }
  std::string GetDescription() const override;

 private:
  EquipmentSet::Passives passiveSkills;
};

}  // namespace game
