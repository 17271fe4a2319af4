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

// Holds the items that a player's hero wears. The hero gets the stats and passive skills of these
// items.
class Equipment : public engine::Component, public IPlayerPart {
 public:
  // The slots are, in this order: head, torso, hands, main hand, shoulders, legs, feet, off hand,
  // and two for artifacts.
  static constexpr std::size_t slotsCount = 10;

  // Every player has this component.
  static Equipment& Of(const Player& player);

  Step JoinsAt() const override { return Step::Equipment; }
  void Join(Player& player) override;

  std::array<ItemSlot, slotsCount>& Slots() { return slots; }
  // Null when the slot is empty. Also null for artifacts, because there are two slots for them.
  Item* GetItemInSlot(EquipmentSlotTypeEnum type) const;
  std::vector<std::shared_ptr<Item>> GetItems() const;
  bool Contains(const Item& item) const;
  bool HasItem(const ItemAsset& asset) const;
  bool HasAnyItem() const { return !GetItems().empty(); }
  int GearScore() const { return gearScore; }

  // Whether the hero's class can wear the item. Ignores the level.
  bool CanEquip(const Item& item) const;
  // Returns the slot into which Equip puts the item: an empty one if possible, else the first that
  // accepts it. Null when none accepts it.
  ItemSlot* SlotFor(const Item& item);
  // Returns how many more set bonuses the hero would have with this item in this slot. Negative
  // when bonuses would be lost.
  int GetSetBonusesGained(const ItemSlot& slot, const Item& item) const;
  // Puts on an item from the hero's bag. If the hero wears another item in that slot, the two
  // change places. If no slot accepts the item, the player sees a warning.
  void Equip(const std::shared_ptr<Item>& item);
  // Puts the item into the hero's bag, if there is room.
  void Unequip(const std::shared_ptr<Item>& item);
  void RemoveItem(const Item& item);

  // Called whenever the hero takes damage. Damages one of the worn items now and then.
  void TryDamageSomeGear();
  void DamageGearAfterDeath() { ChangeGearDurability(-10); }
  void RepairGearAfterResurrect() { ChangeGearDurability(10); }

  const std::string& SaveKey() const { return file->Key(); }

  // Raised when an item is put on, taken off or changed, and when the hero reaches a new level,
  // which may allow more items. The hero's stats are up to date by then.
  engine::Event<> ChangedEvent;
  engine::Event<int> GearScoreChanged;

  // The equipment of a new hero, who hasn't entered the game yet. Each item goes into the first
  // slot of its type. If several items have the same type, the last one counts.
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
  // Returns the passive skills that the hero gets for wearing several items of the same equipment
  // set. With parameters, returns those that the hero would get if the slot `changed` held the item
  // `instead`.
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
