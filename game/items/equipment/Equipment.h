#pragma once

#include <array>
#include <memory>
#include <optional>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "game/characters/actors/IPlayerPart.h"
#include "game/characters/stats/StatModifier.h"
#include "game/items/containers/ItemSlot.h"
#include "game/items/containers/SavedItemList.h"
#include "game/items/equipment/EquipmentSet.h"

namespace game {

class CharacterClass;
class ItemAsset;
class PassiveSkill;
enum class EquipmentSlotTypeEnum : int;

// What the player wears, and what it does for the player: its stats and passive skills are those
// of the wearer as long as it is worn.
class Equipment : public engine::Component, public IPlayerPart {
 public:
  // Head, torso, hands, main hand, shoulders, legs, feet, off hand, and two for artifacts.
  static constexpr std::size_t slotsCount = 10;

  // Every player has one.
  static Equipment& Of(const Player& player);

  Step JoinsAt() const override { return Step::Equipment; }
  void Join(Player& player) override;

  std::array<ItemSlot, slotsCount>& Slots() { return slots; }
  // Null where nothing is worn, and for the places of artifacts, of which there are two.
  Item* GetItemInSlot(EquipmentSlotTypeEnum place) const;
  std::vector<std::shared_ptr<Item>> GetItems() const;
  bool Contains(const Item& item) const;
  bool HasItem(const ItemAsset& asset) const;
  bool HasAnyItem() const { return !GetItems().empty(); }
  int GearScore() const { return gearScore; }

  // Whether the character can ever wear it.
  bool CanEquip(const Item& item) const;
  // Where that would put it: an empty slot, or else the first that takes it. Null if none does.
  ItemSlot* SlotFor(const Item& item);
  // How many more bonuses of sets he would have with that in this slot.
  int GetSetBonusesGained(const ItemSlot& slot, const Item& item) const;
  // Of the player's bag. What it replaces goes where it was. Nothing happens when it fits nowhere.
  void Equip(const std::shared_ptr<Item>& item);
  // Into the player's bag, if there is room.
  void Unequip(const std::shared_ptr<Item>& item);
  void RemoveItem(const Item& item);

  // A hit wears something down now and then.
  void TryDamageSomeGear();
  void DamageGearAfterDeath() { ChangeGearDurability(-10); }
  void RepairGearAfterResurrect() { ChangeGearDurability(10); }

  const std::string& SaveKey() const { return file->Key(); }

  // Something else is worn, or has changed, or a new level allows for more; the player's stats know
  // already.
  engine::Event<> ChangedEvent;
  engine::Event<int> GearScoreChanged;

  // What a character will wear that isn't there yet, each in the first place of its kind. Later
  // ones replace earlier ones.
  using Kit = std::vector<std::pair<EquipmentSlotTypeEnum, std::shared_ptr<Item>>>;
  static void SaveKit(const std::string& characterId, const Kit& kit);

  static void Describe(engine::Description<Equipment>& d);

 private:
  using Passives = std::vector<std::shared_ptr<PassiveSkill>>;

  void AddRules();
  void LoadItems();
  void OnSlotChanged();
  void OnLevelUp() { ChangedEvent(); }
  void CalculateStats();
  // As they are worn; or with something else in one of the slots.
  Passives GetPassivesOfSets(const ItemSlot* changed = nullptr,
                             const Item* instead = nullptr) const;
  void ReplacePassives(const Passives& wanted);
  void ChangeGearDurability(int amount);

  engine::Ref<game::CharacterClass> characterClass;
  engine::Ref<EquipmentSetsAsset> equipmentSetsAsset;
  engine::Ref<Player> owner;
  std::array<ItemSlot, slotsCount> slots;
  std::optional<SavedItemList> file;
  std::vector<StatModifier> modifiers;
  Passives passives;
  std::vector<EquipmentSet> equipmentSets;
  int gearScore = 0;
  bool damagedRecently = false;
};

}  // namespace game
