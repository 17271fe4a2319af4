/*
 * Holds a block of filters for each kind of item, and picks up the drops that they let through.
 * The constructor fills the blocks with defaults; Join sets the owner, loads the saved choices
 * over the defaults and only then listens to the toucher. From then on OnReached puts each drop
 * that comes into reach through Filtrate. Save stores the choices and sets hasChosen, which makes
 * the next Update test the drops already within reach. Save and Load need the owner, so Join has
 * to come first.
 */
#include "game/world/interaction/AutoCollect.h"

#include <utility>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/SaveKey.h"
#include "game/core/SavedRecords.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemTraits.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/kinds/CardItem.h"
#include "game/items/kinds/GemItem.h"
#include "game/items/kinds/QuestItem.h"
#include "game/items/kinds/RuneItem.h"
#include "game/items/potions/HealthPotion.h"
#include "game/loot/pickups/IWorldDrop.h"
#include "game/world/interaction/Toucher.h"

namespace game {

ENGINE_CLASS(AutoCollect);

namespace {

const SaveKey saveKey("AutoCollectData", SaveKey::Kind::File);

// This struct and the next four describe the save file. Each list in AutoCollectData holds the
// player's choices for one kind of filter.
struct EnabledData {
  // The id of the block itself, such as gems. The other three lists use the ids of single filters,
  // such as gems_rarity.
  std::string id;
  bool enabled = false;

  static void Describe(engine::Description<EnabledData>& d) {
    d.Field("id", &EnabledData::id).Field("enabled", &EnabledData::enabled);
  }
};

struct RarityData {
  std::string id;
  // Enum values stored as plain numbers. Renumbering the enum would change what existing saves
  // mean.
  std::vector<int> rarities;

  static void Describe(engine::Description<RarityData>& d) {
    d.Field("id", &RarityData::id).Field("rarities", &RarityData::rarities);
  }
};

struct SubrarityData {
  std::string id;
  std::vector<int> subrarities;

  static void Describe(engine::Description<SubrarityData>& d) {
    d.Field("id", &SubrarityData::id).Field("subrarities", &SubrarityData::subrarities);
  }
};

struct EquipmentTypeData {
  std::string id;
  std::vector<int> types;

  static void Describe(engine::Description<EquipmentTypeData>& d) {
    d.Field("id", &EquipmentTypeData::id).Field("types", &EquipmentTypeData::types);
  }
};

struct AutoCollectData {
  std::vector<EnabledData> enabledDataList;
  std::vector<RarityData> rarityDataList;
  std::vector<SubrarityData> subrarityDataList;
  std::vector<EquipmentTypeData> equipmentTypeDataList;

  static void Describe(engine::Description<AutoCollectData>& d) {
    d.Field("enabledDataList", &AutoCollectData::enabledDataList)
        .Field("rarityDataList", &AutoCollectData::rarityDataList)
        .Field("subrarityDataList", &AutoCollectData::subrarityDataList)
        .Field("equipmentTypeDataList", &AutoCollectData::equipmentTypeDataList);
  }
};

template <class T>
std::vector<int> ToNumbers(const std::vector<T>& values) {
  std::vector<int> numbers;
  for (T value : values) numbers.push_back(static_cast<int>(value));
  return numbers;
}

// Restores a filter from the first saved record with its id. Without such a record, the filter
// keeps its values.
template <class T, class Data>
void Restore(FilterGroup<T>& group, const std::vector<Data>& saved,
             std::vector<int> Data::*values) {
  auto* data = TryFind(saved, [&](const Data& each) { return each.id == group.id; });
  if (!data) return;
  // An empty saved list is a choice too: it removes the defaults, and then nothing passes this
  // filter.
  group.values.clear();
  for (int number : data->*values) group.values.push_back(static_cast<T>(number));
}

// Matches derived classes and interfaces as well, because it relies on dynamic_cast. Each
// instantiation has the signature that Block::IsOne expects.
template <class T>
bool Is(const Item& item) {
  return dynamic_cast<const T*>(&item) != nullptr;
}

// The type filter has a single entry, Dagger, for both dagger types. Without this mapping,
// GetValue would look for MainDagger or OffHandDagger, which the default list doesn't contain.
EquipmentTypeEnum KindOf(const IEquipable& item) {
  const EquipmentTypeEnum type = item.EquipmentType();
  const bool isDagger =
      type == EquipmentTypeEnum::MainDagger || type == EquipmentTypeEnum::OffHandDagger;
  return isDagger ? EquipmentTypeEnum::Dagger : type;
}

}  // namespace

AutoCollect::AutoCollect() {
  // The returned reference points into the vector, and the next push_back may move its elements.
  // Finish a block before adding another one.
  auto add = [this](const char* name, const std::string& id, bool (*isOne)(const Item&)) -> Block& {
    blocks.push_back({name, id, isOne});
    // All these rarities start switched on, but Enabled starts as false, so by default a block
    // lets nothing through. Special is left out because AutoCollect::Filtrate accepts it before it
    // asks the blocks.
    blocks.back().rarities = {id + "_rarity",
                              {Rarity::Common, Rarity::Uncommon, Rarity::Rare, Rarity::Epic,
                               Rarity::Legendary, Rarity::Mythical}};
    return blocks.back();
  };
  auto withSubrarities = [](Block& block) {
    block.subrarities = std::make_unique<SubrarityFilterGroup>(
        SubrarityFilterGroup{block.Id + "_subrarity", {Subrarity::Normal, Subrarity::Unique}});
  };
  using enum EquipmentTypeEnum;
  Block& equipment = add("Equipment", "equipment", &Is<EquipmentItem>);
  withSubrarities(equipment);
  equipment.types = std::make_unique<EquipmentTypeFilterGroup>(
      EquipmentTypeFilterGroup{"equipment_type",
                               {Artifact, Boots, Bow, Dagger, Gauntlets, Helmet, Orb, Pants,
                                Pauldrons, Quiver, Shield, Staff, Sword, Torso}});
  withSubrarities(add("Gems", "gems", &Is<GemItem>));
  add("Resources", "resources", &Is<IResource>);
  // One matching block is enough to pick an item up. Without the second test, a health potion that
  // counts as IEatable would come in through Food even while Potions is switched off.
  add("Food", "food",
      [](const Item& item) { return Is<IEatable>(item) && !Is<HealthPotion>(item); });
  add("Potions", "potions", &Is<HealthPotion>);
  add("SkillBooks", "books", &Is<ISkillBook>);
  add("Runes", "runes", &Is<RuneItem>);
  add("Cards", "cards", &Is<CardItem>);
  add("LootBoxes", "lootBoxes", &Is<ILootBox>);
  add("QuestItems", "questItems", &Is<QuestItem>);
}

void AutoCollect::Join(Player& player) {
  owner = &player;
  Load();
  if (auto* toucher = player.Object().GetInChildren<Toucher>(true)) {
    toucher->InteractanbleEntered.Add(this, &AutoCollect::OnReached);
  }
}

void AutoCollect::OnReached(IInteractable& interactable) {
  auto* drop = dynamic_cast<IWorldDrop*>(&interactable);
  // Interactables that aren't drops, and drops without an item, are left alone.
  if (drop && drop->Item() && Filtrate(*drop->Item())) drop->Interact(*owner);
}

// Checks the items within reach again after the player has changed the filters. This is necessary
// because OnReached is called only when an item comes into reach.
void AutoCollect::Update() {
  // Resets the flag while reading it, so several saves before one Update cause a single check.
  if (!std::exchange(hasChosen, false)) return;
  auto* toucher = owner->Object().GetInChildren<Toucher>(true);
  if (!toucher) return;
  // Picking up a drop can change the toucher's list, so the loop runs over a copy. The Contains
  // test then skips entries that have left the list in the meantime, before their pointers are
  // used.
  for (IInteractable* each : std::vector(toucher->Interactables())) {
    if (Contains(toucher->Interactables(), each)) OnReached(*each);
  }
}

// Every filter that the block has must agree. For example, an Epic MainDagger of subrarity Normal
// needs the equipment block enabled, with Epic, Normal and Dagger among its values.
bool AutoCollect::Block::Filtrate(const Item& item) const {
  if (!Enabled || !IsOne(item) || !rarities.GetValue(*item.Rarity())) return false;
  if (subrarities && !subrarities->GetValue(*item.Subrarity())) return false;
  auto* equipable = dynamic_cast<const IEquipable*>(&item);
  // A block with a type filter turns down items that aren't IEquipable, since they have no type to
  // compare.
  return !types || (equipable && types->GetValue(KindOf(*equipable)));
}

bool AutoCollect::Filtrate(const Item& item) const {
  // An item that belongs to no block stays on the ground unless it is Special.
  return *item.Rarity() == Rarity::Special ||
         std::ranges::any_of(blocks, [&](const Block& each) { return each.Filtrate(item); });
}

void AutoCollect::Save() {
  hasChosen = true;
  AutoCollectData data;
  for (const Block& block : blocks) {
    data.enabledDataList.push_back({block.Id, block.Enabled});
    data.rarityDataList.push_back({block.rarities.id, ToNumbers(block.rarities.values)});
    // Writes records only for filters that the block has. Load makes the same distinction before
    // it dereferences these pointers.
    if (block.subrarities) {
      data.subrarityDataList.push_back(
          {block.subrarities->id, ToNumbers(block.subrarities->values)});
    }
    if (block.types) {
      data.equipmentTypeDataList.push_back({block.types->id, ToNumbers(block.types->values)});
    }
  }
  SaveObject(saveKey.Of(owner->Id()), data);
}

void AutoCollect::Load() {
  const auto data = LoadObject<AutoCollectData>(saveKey.Of(owner->Id()));
  for (Block& block : blocks) {
    // Records are matched by id and not by position, so reordering the blocks doesn't mix up a
    // save. A block without a record keeps its default.
    auto* enabled =
        TryFind(data.enabledDataList, [&](const auto& each) { return each.id == block.Id; });
    if (enabled) block.Enabled = enabled->enabled;
    Restore(block.rarities, data.rarityDataList, &RarityData::rarities);
    if (block.subrarities) {
      Restore(*block.subrarities, data.subrarityDataList, &SubrarityData::subrarities);
    }
    if (block.types) Restore(*block.types, data.equipmentTypeDataList, &EquipmentTypeData::types);
  }
}

}  // namespace game
