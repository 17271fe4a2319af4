// Equipment sets: a hero who wears several different pieces of a set gets passive skills.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/items/ItemInstance.h"
#include "game/items/equipment/IDescriptable.h"

namespace game {

class EquipmentItemBase;
class PassiveSkill;
class PassiveSkillAsset;
class Player;

struct SetBonusAsset {
  // How many different pieces must be worn.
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
  // Lists the pieces that the player's class can use, and the bonuses. Highlights the pieces that
  // the player wears, and the bonuses that are active.
  std::string GetDescriptionFor(const Player& player) const;

  static void Describe(engine::Description<EquipmentSetAsset>& d);

 private:
  std::string name;
  std::vector<engine::Ref<EquipmentItemBase>> equipmentItemBases;
  std::vector<SetBonusAsset> bonuses;
};

// Lists the sets whose bonuses heroes can get.
class EquipmentSetsAsset : public engine::Asset {
 public:
  const std::vector<engine::Ref<EquipmentSetAsset>>& SetAssets() const { return setAssets; }

  static void Describe(engine::Description<EquipmentSetsAsset>& d);

 private:
  std::vector<engine::Ref<EquipmentSetAsset>> setAssets;
};

// Holds the passive skills that one player can earn with a set.
class EquipmentSet {
 public:
  using Passives = std::vector<std::shared_ptr<PassiveSkill>>;

  explicit EquipmentSet(const EquipmentSetAsset& ownAsset);
  // Returns the passive skills that the worn pieces earn. They are the same objects each time, so
  // that skills which stay active go on running.
  Passives GetPassives(const std::vector<const ItemAsset*>& worn) const;

 private:
  engine::Ref<const EquipmentSetAsset> asset;
  Passives passives;  // one for each bonus
};

// Describes the set that an item belongs to.
class SetPart : public IItemComponent, public IDescriptable {
 public:
  explicit SetPart(const EquipmentSetAsset& set) : setAsset(&set) {}
  std::string GetDescription() const override;

 private:
  engine::Ref<const EquipmentSetAsset> setAsset;
};

// Holds the passive skills that an item always gives its wearer.
class PassiveSkillsContainer : public IItemComponent, public IDescriptable {
 public:
  explicit PassiveSkillsContainer(const std::vector<engine::Ref<PassiveSkillAsset>>& assets);
  const EquipmentSet::Passives& PassiveSkills() const { return passiveSkills; }
  std::string GetDescription() const override;

 private:
  EquipmentSet::Passives passiveSkills;
};

}  // namespace game
