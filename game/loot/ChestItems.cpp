// Chests that lie in the inventory until the player opens them. What is in a chest with random loot
// depends only on a saved random seed, so the player can't change it by restarting the game.
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/core/Seeds.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/items/ObjectType.h"
#include "game/items/PlayerLevel.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/kinds/PlainItem.h"
#include "game/loot/DropTable.h"
#include "game/loot/LootTree.h"

namespace game {
namespace {

using Items = ItemContainer::Items;

using LootBoxType = ObjectTypeOf<ILootBox>;
ENGINE_CLASS(LootBoxType);

void ShowCopies(const Items& items, bool bestFirst) {
  Items copies;
  for (const auto& item : items) copies.push_back(item->Clone());
  GlobalEvents::CallItemsReceived(copies, bestFirst);
}

// Base class of the chests in this file. Lets the player open one chest or a whole stack. "Base" is
// the item class from which the chest derives.
template <class Base>
class Openable : public Base, public IHasActions {
 public:
  using Base::Base;

  std::vector<ActionData<Player>> GetActionsData() override {
    std::vector<ActionData<Player>> actions{{"Open", {this, &Openable::OpenOne}}};
    if (this->Amount() >= allFrom) actions.push_back({"OpenAll", {this, &Openable::OpenAll}});
    return actions;
  }

 protected:
  // Opens up to "count" chests, and returns how many were opened. While the inventory is so full
  // that an earlier item still waits for room, opens none. But once a chest is opened, it gives all
  // of its items, even if some of them then have to wait for room.
  //
  // The used chest and its items are saved together at the end of the frame, so a save file never
  // contains both.
  virtual int TryOpen(Player& consumer, int count) = 0;

  static bool HasRoom(ItemContainer& bag) {
    if (!bag.IsOverflowed()) return true;
    GlobalEvents::CallWarning(Localize("InventoryIsFull"));
    return false;
  }

  // The smallest stack for which the player can choose to open all chests at once.
  int allFrom = 2;

 private:
  void OpenOne(Player& consumer) { Open(consumer, 1); }
  void OpenAll(Player& consumer) { Open(consumer, this->Amount()); }
  void Open(Player& consumer, int count) {
    if (this->Amount() < 1) return;
    // Keep this item alive until the end of the method, even when the last chest is used up.
    const auto self = this->shared_from_this();
    if (const int opened = TryOpen(consumer, count)) this->AddAmount(-opened);
  }
};

// A chest that gives one random item.
class ChestItem;
class ChestItemAsset : public ExtendedItemAsset<ChestItem, LockableStackData> {
 public:
  const std::string& SeedKey() const { return seedKey; }
  DropTable MakeTable(Class characterClass) const {
    return {dropTemplates, itemBases, {}, characterClass};
  }

  bool Stackable() const override { return true; }
  std::string GetLocalizedItemType() const override { return LocalizeType("Chest"); }
  std::shared_ptr<ChestItem> GetItemInstanceT() const override;

  static void Describe(engine::Description<ChestItemAsset>& d) {
    d.Base<ExtendedItemAsset>()
        .Needed("seedKey", &ChestItemAsset::seedKey)
        .Needed("dropTemplates", &ChestItemAsset::dropTemplates)
        .Needed("itemBases", &ChestItemAsset::itemBases);
  }

 private:
  std::string seedKey;
  std::vector<DropTemplate> dropTemplates;
  std::vector<engine::Ref<ItemAsset>> itemBases;
};
ENGINE_CLASS(ChestItemAsset);

class ChestItem : public Openable<ItemInstanceOf<ChestItemAsset, LockableStackData>>,
                  public ILootBox {
 public:
  explicit ChestItem(const ChestItemAsset& itemBase) : Openable(itemBase) { allFrom = 1; }
  ChestItem(const ChestItem& other) : Openable(other), ILootBox() {}

  LockableStackData GetDataT() const override { return LockableStackData(*this); }
  void SetDataT(const LockableStackData& data) override {
    SetAmount(data.amount);
    SetLocked(data.locked);
  }

 protected:
  int TryOpen(Player& consumer, int count) override {
    ItemContainer& bag = PlayerItems::Of(consumer).Inventory();
    for (int opened = 0; opened < count; ++opened) {
      const int seed = Seeds::GetSeed(ItemAssetT().SeedKey());
      const auto asset = Roll(seed, consumer.Class());
      if (!asset || !HasRoom(bag)) return opened;
      auto item = asset->GetItemInstance();
      if (auto* equipment = dynamic_cast<EquipmentItem*>(item.get())) {
        equipment->SetLvl(consumer.Lvl());
      }
      bag.ForceAddItem(item);
      Seeds::SetSeed(ItemAssetT().SeedKey(), seed + 1);
    }
    return count;
  }

 private:
  engine::Ref<game::ItemAsset> Roll(int seed, Class characterClass) {
    if (!dropTable) dropTable = std::make_unique<DropTable>(ItemAssetT().MakeTable(characterClass));
    engine::SeededRandom random(Seeds::GenerateRandomSeed(seed));
    const auto rolled = dropTable->RollItemAssets(1, 1, 1, &random);
    return rolled.empty() ? engine::Ref<game::ItemAsset>() : rolled.front();
  }

  // Chooses the loot at random. Created when the first chest of this stack is opened, for the class
  // of the hero who opens it.
  std::unique_ptr<DropTable> dropTable;
};

std::shared_ptr<ChestItem> ChestItemAsset::GetItemInstanceT() const {
  return std::make_shared<ChestItem>(*this);
}

// A chest whose items are chosen by a loot table.
class ChestItemV2;
class ChestItemV2Asset : public ExtendedItemAsset<ChestItemV2, DefaultStackableData> {
 public:
  const std::string& SeedKey() const { return seedKey; }
  const game::LootTable& LootTable() const { return *lootTable; }

  bool Stackable() const override { return true; }
  std::string GetLocalizedItemType() const override { return LocalizeType("Chest"); }
  std::string GetDescription() const override {
    std::string text;
    TryLocalize(Name() + "Description", text);
    if (lootDescription) text += (text.empty() ? "" : "\n") + lootTable->GetDescription();
    return text;
  }
  std::shared_ptr<ChestItemV2> GetItemInstanceT() const override;

  static void Describe(engine::Description<ChestItemV2Asset>& d) {
    d.Base<ExtendedItemAsset>()
        .Needed("seedKey", &ChestItemV2Asset::seedKey)
        .Needed("lootTable", &ChestItemV2Asset::lootTable)
        .Field("lootDescription", &ChestItemV2Asset::lootDescription)
        .Field("boundByDefault", &ChestItemV2Asset::boundByDefault);
  }

 private:
  std::string seedKey;
  engine::Ref<game::LootTable> lootTable;
  // Whether the description lists all items that can be in the chest.
  bool lootDescription = false;
  bool boundByDefault = false;
};
ENGINE_CLASS(ChestItemV2Asset);

class ChestItemV2 : public Openable<PlainItem<ChestItemV2Asset>>, public ILootBox {
 public:
  using Openable::Openable;

 protected:
  int TryOpen(Player& consumer, int count) override {
    constexpr int seedsApart = 33;
    ItemContainer& bag = PlayerItems::Of(consumer).Inventory();
    int seed = Seeds::GetSeed(ItemAssetT().SeedKey());
    int opened = 0;
    Items received;
    for (; opened < count && HasRoom(bag); ++opened, seed += seedsApart) {
      engine::SeededRandom random(Seeds::GenerateRandomSeed(seed));
      for (const auto& info :
           ItemAssetT().LootTable().GetItemAssets({consumer.Class(), random, consumer.Lvl()})) {
        auto item = info.GetItemInstance();
        received.push_back(item->Clone());
        bag.ForceAddItem(item);
      }
    }
    if (opened == 0) return 0;
    Seeds::SetSeed(ItemAssetT().SeedKey(), seed);
    GlobalEvents::CallItemsReceived(received, true);
    return opened;
  }
};

std::shared_ptr<ChestItemV2> ChestItemV2Asset::GetItemInstanceT() const {
  auto item = std::make_shared<ChestItemV2>(*this);
  item->SetBound(boundByDefault);
  return item;
}

// A chest that always holds the same items.
class FixedChestItem;
class FixedChestItemAsset : public ExtendedItemAsset<FixedChestItem, DefaultStackableData> {
 public:
  int RequiredLvl() const { return requiredLvl; }
  Items MakeItems() const {
    Items items;
    for (const ItemAssetInfo& each : drops) {
      items.push_back(each.GetItemInstance());
      if (bindRecievedItems) items.back()->SetBound(true);
    }
    return items;
  }

  bool Stackable() const override { return true; }
  std::string GetLocalizedItemType() const override { return LocalizeType("Chest"); }
  std::string GetDescription() const override {
    std::string text =
        DescribeRequiredLevel(requiredLvl) + "\n" + Localize("fixed_chest_auto_desctiption");
    for (const ItemAssetInfo& each : drops) {
      text += "\n- <color=#" + GetHex(each.Asset()->Rarity()->Color()) + ">" +
              Localize(each.Asset()->Name()) + "</color>";
      if (each.Amount() > 1) text += Format("<color=white> x{0}</color>", each.Amount());
    }
    return text;
  }
  std::shared_ptr<FixedChestItem> GetItemInstanceT() const override;

  static void Describe(engine::Description<FixedChestItemAsset>& d) {
    d.Base<ExtendedItemAsset>()
        .Field("requiredLvl", &FixedChestItemAsset::requiredLvl)
        .Field("bindRecievedItems", &FixedChestItemAsset::bindRecievedItems)
        .Needed("drops", &FixedChestItemAsset::drops);
  }

 private:
  int requiredLvl = 1;
  bool bindRecievedItems = false;
  std::vector<ItemAssetInfo> drops;
};
ENGINE_CLASS(FixedChestItemAsset);

class FixedChestItem : public Openable<PlainItem<FixedChestItemAsset>> {
 public:
  using Openable::Openable;

 protected:
  // Checks for room only once, so that either the whole stack is opened or nothing.
  int TryOpen(Player& consumer, int count) override {
    if (consumer.Lvl() < ItemAssetT().RequiredLvl()) {
      GlobalEvents::CallWarning(Localize("YourLvlIsTooLow"));
      return 0;
    }
    ItemContainer& bag = PlayerItems::Of(consumer).Inventory();
    if (!HasRoom(bag)) return 0;
    Items received;
    for (int i = 0; i < count; ++i) {
      const Items items = ItemAssetT().MakeItems();
      received.insert(received.end(), items.begin(), items.end());
    }
    ShowCopies(received, false);
    bag.ForceAddItems(received);
    return count;
  }
};

std::shared_ptr<FixedChestItem> FixedChestItemAsset::GetItemInstanceT() const {
  return std::make_shared<FixedChestItem>(*this);
}

}  // namespace
}  // namespace game
