#include "game/items/equipment/Equipment.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"
#include "game/characters/actors/Player.h"
#include "game/characters/classes/CharacterClass.h"
#include "game/characters/classes/EquipmentType.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/Localization.h"
#include "game/core/SaveKey.h"
#include "game/effects/passives/PassiveSkill.h"
#include "game/effects/passives/PassiveSkillsHolder.h"
#include "game/foundation/Chance.h"
#include "game/foundation/FrameHelpers.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ClassMethods.h"
#include "game/items/ItemInstance.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/IEquipable.h"

namespace game {

ENGINE_CLASS(Equipment);

namespace {

const SaveKey equipmentKey("Equipment", SaveKey::Kind::ListFile);

struct SlotKind {
  EquipmentSlotTypeEnum type;
  // The localization key of what belongs into the slot, for a warning. Null when there are too many
  // kinds of items to name.
  const char* nameKey;
};
constexpr SlotKind slotKinds[Equipment::slotsCount] = {
    {EquipmentSlotTypeEnum::Head, "Helmet"},         {EquipmentSlotTypeEnum::Torso, "Torso"},
    {EquipmentSlotTypeEnum::Hands, "Gauntlets"},     {EquipmentSlotTypeEnum::MainHand, "Weapon"},
    {EquipmentSlotTypeEnum::Shoulders, "Pauldrons"}, {EquipmentSlotTypeEnum::Legs, "Pants"},
    {EquipmentSlotTypeEnum::Feet, "Boots"},          {EquipmentSlotTypeEnum::OffHand, nullptr},
    {EquipmentSlotTypeEnum::Neck, "Artifact"},       {EquipmentSlotTypeEnum::Neck, "Artifact"}};

const IEquipable* AsEquipable(const Item* item) { return dynamic_cast<const IEquipable*>(item); }

bool BelongsIn(const SlotKind& kind, const IEquipable& piece) {
  return Contains(piece.EquipmentType().SlotTypes(), kind.type);
}

// Makes a limitation that always gives the same reason when it refuses an item.
template <class Test>
Limitation Rule(Test allows, const char* reason) {
  return [allows, reason](const Item& item, std::string& whyFalse) {
    if (allows(item)) return true;
    whyFalse = Localize(reason);
    return false;
  };
}

}  // namespace

void Equipment::Describe(engine::Description<Equipment>& d) {
  d.Field("characterClass", &Equipment::characterClass)
      .Field("equipmentSetsAsset", &Equipment::equipmentSetsAsset);
}

Equipment& Equipment::Of(const Player& player) { return RequireComponent<Equipment>(player); }

void Equipment::Join(Player& player) {
  owner = &player;
  file.emplace(equipmentKey.Of(player.Id()), [this] { return ItemSlot::GetItems(slots); });
  if (equipmentSetsAsset) {
    for (const auto& set : equipmentSetsAsset->SetAssets()) {
      if (set && set->isWhole) equipmentSets.emplace_back(*set);
    }
  }
  AddRules();
  LoadItems();
  CalculateStats();
  for (ItemSlot& slot : slots) slot.Changed.Add(this, &Equipment::OnSlotChanged);
  player.Levels().LvlUpEvent.Add(this, &Equipment::OnLevelUp);
  player.Stats().health.DamageTakenEvent.Add(this, &Equipment::TryDamageSomeGear);
  player.Stats().health.DeathEvent.Add(this, &Equipment::DamageGearAfterDeath);
}

void Equipment::SaveKit(const std::string& characterId, const Kit& kit) {
  SavedItemList::Items items(slotsCount);
  for (const auto& [type, item] : kit) {
    const auto* kind = std::ranges::find(slotKinds, type, &SlotKind::type);
    if (kind != std::end(slotKinds)) items[static_cast<std::size_t>(kind - slotKinds)] = item;
  }
  SavedItemList(equipmentKey.Of(characterId), [&] { return items; }).Save();
}

void Equipment::AddRules() {
  auto isLowEnough = [this](const Item& item) {
    auto* levelled = dynamic_cast<const IHasLevel*>(&item);
    return !levelled || levelled->Lvl() <= owner->Lvl();
  };
  for (std::size_t i = 0; i < slotsCount; ++i) {
    slots[i].AddLimitation(
        Rule([](const Item& item) { return AsEquipable(&item); }, "OnlyEquipment"));
    slots[i].AddLimitation(Rule(isLowEnough, "YourLvlIsTooLow"));
    slots[i].AddLimitation(
        Rule([this](const Item& item) { return CanEquip(item); }, "CannotEquip"));
    slots[i].AddLimitation([kind = slotKinds[i]](const Item& item, std::string& whyFalse) {
      if (BelongsIn(kind, *AsEquipable(&item))) return true;
      whyFalse = kind.nameKey ? Format(Localize("OnlyCanBePlacedFormat"), Localize(kind.nameKey))
                              : Localize("CannotBePlacedInThisSlot");
      return false;
    });
  }
}

// A saved list can contain more items than there are slots. This happens if an item comes from a
// newer version of the game and couldn't be read for a while, and the player has put another item
// into its slot. Such extra items go into the bag.
void Equipment::LoadItems() {
  SavedItemList::Items items = file->Load();
  ItemSlot::SetItems(slots, items);
  if (items.size() <= slotsCount) return;
  items.erase(items.begin(), items.begin() + slotsCount);
  RemoveNulls(items);
  if (items.empty()) return;
  file->SetDirty();
  PlayerItems::Of(*owner).Inventory().ForceAddItems(items);
}

Item* Equipment::GetItemInSlot(EquipmentSlotTypeEnum type) const {
  for (std::size_t i = 0; i < slotsCount; ++i) {
    if (slotKinds[i].type == type && type != EquipmentSlotTypeEnum::Neck) {
      return slots[i].Item().get();
    }
  }
  return nullptr;
}

std::vector<std::shared_ptr<Item>> Equipment::GetItems() const {
  auto items = ItemSlot::GetItems(slots);
  RemoveNulls(items);
  return items;
}

bool Equipment::Contains(const Item& item) const {
  return TryFind(slots, [&item](const ItemSlot& slot) { return slot.Item().get() == &item; });
}

bool Equipment::HasItem(const ItemAsset& asset) const {
  return std::ranges::any_of(GetItems(), [&asset](const auto& item) {
    auto* instance = dynamic_cast<const ItemInstance*>(item.get());
    return instance && &instance->ItemAsset() == &asset;
  });
}

bool Equipment::CanEquip(const Item& item) const {
  auto* instance = dynamic_cast<const ItemInstance*>(&item);
  if (instance && !ClassMethods::Filter(owner->Class(), instance->ItemAsset())) return false;
  const IEquipable* equipable = AsEquipable(&item);
  return equipable && characterClass && characterClass->CanUse(equipable->EquipmentType());
}

ItemSlot* Equipment::SlotFor(const Item& item) {
  const IEquipable* piece = AsEquipable(&item);
  ItemSlot* best = nullptr;
  for (std::size_t i = 0; piece && i < slotsCount; ++i) {
    // Most slots fail this quick test, and needn't go through the slower test of their limitations.
    if (!BelongsIn(slotKinds[i], *piece)) continue;
    bool isBetter = !best || (best->HasItem() && slots[i].IsEmpty());
    if (isBetter && slots[i].CanBePlaced(&item, false)) best = &slots[i];
  }
  return best;
}

void Equipment::Equip(const std::shared_ptr<Item>& item) {
  if (!AsEquipable(item.get()) || !item->Slot()) return;
  if (!PlayerItems::Of(*owner).Inventory().Contains(*item)) return;
  if (ItemSlot* slot = SlotFor(*item)) {
    // Take the item from any workbench. Otherwise the workbench could use the item up while the
    // hero wears it.
    item->Unblock();
    slot->ResolveReplacing(item);
  } else {
    // Show the reason why the first slot refuses the item. Each slot checks the general limitations
    // first, such as the level.
    slots.front().CanBePlaced(item.get(), true);
  }
}

void Equipment::Unequip(const std::shared_ptr<Item>& item) {
  if (!Contains(*item)) return;
  if (PlayerItems::Of(*owner).Inventory().TryAddItem(item)) RemoveItem(*item);
}

void Equipment::RemoveItem(const Item& item) {
  auto* slot = TryFind(slots, [&item](const ItemSlot& each) { return each.Item().get() == &item; });
  if (slot) slot->RemoveItem();
}

void Equipment::OnSlotChanged() {
  file->SetDirty();
  CalculateStats();
  // While a workbench plays its animation, these events would reveal the result too early. The item
  // raises them again after the animation.
  const auto items = GetItems();
  if (std::ranges::any_of(items, [](const auto& item) { return item->IsLookFrozen(); })) return;
  GearScoreChanged(gearScore);
  ChangedEvent();
}

void Equipment::CalculateStats() {
  Stats& stats = owner->Stats();
  stats.RemoveModifiers(modifiers);
  modifiers.clear();
  Passives wanted;
  float score = 0;
  for (const ItemSlot& slot : slots) {
    const IEquipable* worn = AsEquipable(slot.Item().get());
    if (!worn) continue;
    modifiers = Merge(std::move(modifiers), worn->GetStatModifiers());
    wanted = Merge(std::move(wanted), worn->GetPassiveSkills());
    score += worn->GetTotalGearScore();
  }
  stats.AddModifiers(modifiers);
  ReplacePassives(Merge(std::move(wanted), GetPassivesOfSets()));
  gearScore = ToInt(score);
  CharacterDatabase::SetGearScore(static_cast<float>(gearScore), owner->Id());
}

Equipment::Passives Equipment::GetPassivesOfSets(const ItemSlot* changed,
                                                 const Item* instead) const {
  std::vector<const ItemAsset*> worn;
  for (const ItemSlot& slot : slots) {
    const Item* item = &slot == changed ? instead : slot.Item().get();
    auto* instance = dynamic_cast<const ItemInstance*>(item);
    if (instance) worn.push_back(&instance->ItemAsset());
  }
  Passives earned;
  for (const EquipmentSet& set : equipmentSets) {
    earned = Merge(std::move(earned), set.GetPassives(worn));
  }
  return earned;
}

int Equipment::GetSetBonusesGained(const ItemSlot& slot, const Item& item) const {
  return static_cast<int>(std::ssize(GetPassivesOfSets(&slot, &item)) -
                          std::ssize(GetPassivesOfSets()));
}

// Adds and removes only the passive skills that have changed, so that all others go on running.
void Equipment::ReplacePassives(const Passives& wanted) {
  auto without = [](Passives list, const Passives& others) {
    std::erase_if(list, [&others](const auto& each) { return game::Contains(others, each); });
    return list;
  };
  PassiveSkillsHolder& holder = owner->PassiveSkillsHolder();
  holder.RemoveRange(without(passives, wanted));
  holder.AddRange(without(wanted, passives));
  passives = wanted;
}

void Equipment::TryDamageSomeGear() {
  constexpr float chance = 2;
  constexpr float pause = 60;
  if (damagedRecently || !Chance(chance)) return;
  std::vector<IDurable*> durable;
  for (const auto& item : GetItems()) {
    if (auto* each = dynamic_cast<IDurable*>(item.get())) durable.push_back(each);
  }
  if (durable.empty()) return;
  GetRandomElement(durable)->DealDamage(engine::SharedRandom().Range(2, 12));
  // Needed for equipment from older versions of the game, which raises no event when damaged.
  file->SetDirty();
  damagedRecently = true;
  WaitForIndependent(pause, [self = engine::Ref<Equipment>(this)] {
    if (self) self->damagedRecently = false;
  });
}

void Equipment::ChangeGearDurability(int amount) {
  for (const auto& item : GetItems()) {
    auto* durable = dynamic_cast<IDurable*>(item.get());
    if (!durable) continue;
    amount > 0 ? durable->RepairPartially(amount) : durable->DealDamage(amount);
  }
  file->SetDirty();
}

}  // namespace game
