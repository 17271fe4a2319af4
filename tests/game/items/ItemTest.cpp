/*
 * Checks items from their JSON definitions to the instances made from them: events, blocking,
 * saving, prices, melting, descriptions, filters and registration. The fixture builds on a base
 * that has already registered some resource and currency items and created a player. A test
 * usually gets an instance by id through Make and compares its answers with literal values. Assets
 * become known in two steps, AddItem and then itemFiles.Initialize, so a test that changes the
 * list must repeat the second step before it looks up an id. Several expected numbers follow from
 * fields in the fixtures, so a new price there changes results here.
 */
#include "engine/object/Log.h"
#include "game/foundation/NumberReferences.h"
#include "game/items/filters/FilterAsset.h"
#include "game/items/kinds/BountyItem.h"
#include "game/items/kinds/ChanceStoneItem.h"
#include "game/items/kinds/QuestItem.h"
#include "tests/game/items/ItemsTest.h"

namespace game {
namespace {

// The base constructor has already called Initialize for its own items. The second call is needed
// because AddItem only appends to itemAssets, while lookups by id see what the last Initialize
// registered.
struct ItemsOfAllKinds : ItemsTest {
  ItemsOfAllKinds() {
    AddItem("stone", "ChanceStoneItemBase", "'chance': 7");
    AddItem("token", "BountyItemAsset", "'price': 20");
    AddItem("letter", "QuestItemBase", "'descriptionKey': 'FromAfar'");
    itemFiles.Initialize();
  }
};

// Records the events that an item raises.
struct Diary : engine::Tracked {
  explicit Diary(Item& item) {
    item.ChangedEvent.Add(this, &Diary::OnChanged);
    item.DestroyedEvent.Add(this, &Diary::OnDestroyed);
    item.DestroyedEventSelf.emplace_back(this, &Diary::OnDestroyedSelf);
  }
  void OnChanged() { text += "changed "; }
  void OnDestroyed() { text += "destroyed "; }
  void OnDestroyedSelf(Item&) { text += "self "; }
  // Empties the text as well, so each expectation sees only the events since the previous Read.
  std::string Read() { return std::exchange(text, ""); }
  std::string text;
};

TEST_F(ItemsOfAllKinds, RaiseEventsWhenTheyChange) {
  auto relic = Make("relic");
  Diary diary(*relic);
  // A relic isn't stackable, so 5 is cut to 1. The amount was 1 before, yet the changed event is
  // still raised.
  relic->SetAmount(5);
  EXPECT_EQ(relic->Amount(), 1);
  EXPECT_EQ(diary.Read(), "changed ");
  // A negative amount becomes 0, which destroys the item. Listeners hear a change both before and
  // after the two destroyed events, so they must cope with a change of an item that is already
  // destroyed.
  relic->SetAmount(-3);
  EXPECT_EQ(relic->Amount(), 0);
  EXPECT_EQ(diary.Read(), "changed destroyed self changed ");
}

TEST_F(ItemsOfAllKinds, CanBeBlockedByOneOwnerAtATime) {
  auto item = Make("relic");
  std::string order;
  // Nobody holds the item yet, so this must do nothing. The callback given to Block runs when its
  // owner loses the item: the second Block ends the first one and calls "first".
  item->Unblock();
  item->Block([&] { order += "first "; });
  item->Block([&] { order += "second "; });
  EXPECT_EQ(order, "first ");

  Diary diary(*item);
  // A clone takes over the listeners in DestroyedEventSelf, but not those of the other two events,
  // and not the block. Destroying it therefore writes just "self " into the diary of the original,
  // and unblocking it doesn't call "second".
  auto copy = item->Clone();
  EXPECT_FALSE(copy->Blocked());
  copy->Unblock();
  copy->Destroy();
  EXPECT_EQ(diary.Read(), "self ");
  item->Unblock();
  EXPECT_EQ(order, "first second ");
}

TEST_F(ItemsOfAllKinds, ComeBackAsTheyWere) {
  struct Case {
    const char* id;
    std::string record;  // the saved JSON of a locked and bound stack of three
    bool staysBound;
  };
  // Whether an item stays bound depends on its kind. The stone and the token write 0 despite
  // SetBound(true), and gold writes no such field. The letter writes none either but is bound
  // again after loading, and its amount is 1 although 3 were requested.
  for (const auto& [id, record, staysBound] : {
           Case{"arrow", R"("amount":3,"locked":true,"b":1)", true},
           Case{"stone", R"("amount":3,"locked":true,"b":0)", false},
           Case{"token", R"("amount":3,"locked":true,"b":0)", false},
           Case{"letter", R"("locked":true,"amount":1)", true},
           Case{"gold", R"("amount":3,"locked":true)", false},
       }) {
    auto item = Make(id, 3);
    item->SetLocked(true);
    item->SetBound(true);
    // Compares the raw text, so the order of the fields matters too.
    EXPECT_EQ(item->GetSerializedData(),
              "{\"baseItemId\":\"" + std::string(id) + "\"," + record + "}");
    auto loaded = itemFiles.TryGetItemFromData(item->GetSerializedData());
    ASSERT_TRUE(loaded) << id;
    EXPECT_EQ(loaded->Amount(), item->Amount());
    EXPECT_TRUE(loaded->Locked());
    EXPECT_EQ(loaded->Bound(), staysBound) << id;
  }
  // Data that can't be read or names an unknown item must give null instead of an exception.
  for (const char* text :
       {"", "nonsense", "{}", R"({"baseItemId":""})", R"({"baseItemId":"no"})"}) {
    EXPECT_FALSE(itemFiles.TryGetItemFromData(text)) << text;
  }
}

TEST_F(ItemsOfAllKinds, HaveTheirPrices) {
  struct Case {
    const char* id;
    int amount, gold, crystals, orbs;
  };
  // Prices are for the whole stack: two arrows at 3 cost 6 gold and, at ten times that, 60
  // crystals. The dust would cost 2,000,000,000 * 20 gold, which doesn't fit into an int, so the
  // price stops at the largest int instead of wrapping around.
  for (auto [id, amount, gold, crystals, orbs] : {
           Case{"arrow", 2, 6, 60, 0},
           Case{"stone", 4, 1'400, 420, 420},
           Case{"token", 1, 20, 200, 0},
           Case{"letter", 1, 0, 0, 0},
           Case{"relic", 1, 100, 1'000, 0},
           Case{"dust", 2'000'000'000, 2'147'483'647, 2'147'483'647, 0},
       }) {
    auto item = Make(id, amount);
    EXPECT_EQ(item->GetPrice(CurrencyType::Gold), gold) << id;
    EXPECT_EQ(item->GetPrice(CurrencyType::Crystals), crystals) << id;
    EXPECT_EQ(item->GetPrice(CurrencyType::Orbs), orbs) << id;
  }
}

TEST_F(ItemsOfAllKinds, ACardsPriceDependsOnItsRarity) {
  itemFiles.GemDustAsset = assets.Get<ResourceItemBase>("test/dust");
  // The first row must spell out std::tuple, because the type of the whole list is deduced from
  // it. From uncommon on, both values grow fourfold per step, except that royal counts like
  // common.
  for (const auto& [rarity, gold, dust] : {std::tuple{"common", 1000, 1},
                                           {"uncommon", 5000, 64},
                                           {"rare", 20'000, 256},
                                           {"epic", 80'000, 1024},
                                           {"royal", 1000, 1},
                                           {"legendary", 320'000, 4096},
                                           {"mythical", 1'280'000, 16'384}}) {
    AddItem(rarity, "CardItemAsset", "'modifiers': []", rarity);
    itemFiles.Initialize();
    const auto cards = Make(rarity, 3);
    EXPECT_EQ(cards->GetPrice(CurrencyType::Gold), 3 * gold) << rarity;
    EXPECT_EQ(cards->GetPrice(CurrencyType::Crystals), 0) << rarity;
    // The dust grows with the stack: three rare cards give 3 * 256 = 768.
    EXPECT_EQ(dynamic_cast<IMeltable&>(*cards).GetMeltResource().Amount(), 3 * dust) << rarity;
  }
}

TEST_F(ItemsOfAllKinds, MeltIntoOthers) {
  // The item made here lives only until the end of the return statement. The lambda returns the
  // resource by value, so nothing refers to the item afterwards.
  auto melted = [this](const char* id, int amount) {
    return dynamic_cast<IMeltable&>(*Make(id, amount)).GetMeltResource();
  };
  EXPECT_EQ(melted("relic", 1).Amount(), 3);
  EXPECT_EQ(melted("relic", 1).Asset(), &Asset("dust"));
  EXPECT_TRUE(melted("stone", 4).IsDefault());
}

TEST_F(ItemsOfAllKinds, HaveADescription) {
  UseTexts({{"relic", "Relic"},
            {"relicDescription", "Very old."},
            {"dust", "Dust"},
            {"Prices", "Worth"},
            {"SellingPrice", "Sells for"},
            {"MeltingValue", "Melts into"},
            {"Resource", "Material"}});
  auto data = Make("relic")->GetInspectableData(player);
  EXPECT_EQ(data.NameText, "Relic");
  EXPECT_EQ(data.TypeText, "Material");
  EXPECT_EQ(data.AmountText, "");
  // The selling price is half of the relic's price of 100, and the 3 dust come from its Melt
  // value. Texts without a translation appear as their keys, which is why the letter below shows
  // "FromAfar" and "ItemIsBound".
  EXPECT_EQ(data.DescriptionText(),
            "Very old.<line-height=50%>\n<line-height=100%>\n"
            "<size=75%><color=#626778>Worth\n</color>"
            "<line-height=50%><size=100%><line-height=100%>"
            "<color=#897739>Sells for: <sprite name=Gold>50</color>\n"
            "<color=#897739>Melts into: <sprite name=dust>3</color>");
  EXPECT_EQ(Make("arrow", 12)->GetInspectableData(player).AmountText, "12");
  // The description must say that the item is bound. Otherwise players can't know why two similar
  // stacks don't merge.
  EXPECT_THAT(Make("letter")->GetInspectableData(player).DescriptionText(),
              testing::AllOf(testing::StartsWith("FromAfar"), testing::EndsWith("ItemIsBound")));
}

TEST_F(ItemsOfAllKinds, ShowTheirStateInColours) {
  player->Levels().SetLvl(20);
  ItemInspectionData data(player);
  data.AddLevelData(20);
  data.AddLevelData(25);
  data.AddDurabilityData(50, 100, DurableState::Damaged);
  data.AddDurabilityData(5, 100, DurableState::AlmostBroken);
  data.AddDurabilityData(0, 100, DurableState::Broken);
  // The fractions are cut off, not rounded. 120.4 and 120.9 both read 120, so no increase is
  // shown, whereas 120.9 and 150.2 give 150 with the base value 120 in brackets.
  data.AddEquipmentData(120.4f, 120.9f);
  data.AddEquipmentData(120.9f, 150.2f);
  std::string shown;
  for (const ItemInfoBlockData& block : data.BlocksData()) {
    // The green channel in percent is enough to tell the colours apart: 100 for a level the player
    // has reached, 25 for one that is too high, and 100, 50 and 25 for the three durability
    // states.
    shown += block.ValueString + " " + std::to_string(std::lround(block.ValueColor.g * 100)) + "\n";
  }
  EXPECT_EQ(shown,
            "20 100\n25 25\n50 / 100 100\n5 / 100 50\n0 / 100 25\n120 100\n"
            "<style=IncreasedValue>150</style> <style=BaseValue>(120)</style> 100\n");
}

TEST_F(ItemsOfAllKinds, AreMadeFromAmounts) {
  // The info limits its amount to 1 for an item that can't be stacked, but its translation data
  // keeps the requested 3.
  ItemAssetInfo relics = Info("relic", 3);
  EXPECT_EQ(relics.Amount(), 1);
  EXPECT_EQ(relics.GetTranslationData().Amount, 3);
  EXPECT_EQ(relics.GetItemInstance()->Amount(), 1);
  EXPECT_EQ(relics.Lvl(), -1);
  EXPECT_TRUE(Info("arrow", 0).IsDefault());
  ItemAssetInfo bound(itemFiles.TryGetItemBase("arrow"), 1, {}, Bound::Bound);
  EXPECT_TRUE(bound.GetItemInstance()->Bound());

  std::vector<std::shared_ptr<Item>> items = {Make("arrow", 2), Make("relic"), Make("arrow", 3),
                                              bound.GetItemInstance()};
  // The arrows merge into the first stack, 2 + 3 = 5, while the bound arrow stays separate. The
  // result holds the same object as items[0], so flattening changes the items passed in.
  auto flat = FlattenItems(items);
  ASSERT_EQ(flat.size(), 3u);
  EXPECT_EQ(flat[0], items[0]);
  EXPECT_EQ(dynamic_cast<ItemInstance&>(*flat[0]).Amount(), 5);
}

TEST_F(ItemsOfAllKinds, AreFoundByFilters) {
  const char* filters[] = {
      "{'$class': 'TypeFilterAsset', 'id': 'a', 'type': 'test/resources'}",
      "{'$class': 'RarityFilterAsset', 'id': 'b', 'rarity': 'items/rarities/legendary'}",
      "{'$class': 'SubrarityFilterAsset', 'id': 'c', 'subrarity': 'items/subrarities/Normal'}",
      "{'$class': 'LockedStatusFilter', 'id': 'd', 'status': true}"};
  AddContent("test/resources", "{'$class': 'IResourceItemType'}");
  auto relic = Make("relic");
  auto letter = Make("letter");
  letter->SetLocked(true);
  std::string passed;
  for (const char* text : filters) {
    // Each round adds two characters to passed, so the keys end in 0, 2, 4 and 6 and no filter
    // reuses another's key.
    std::string key = "test/filter" + std::to_string(passed.size());
    AddContent(key, text);
    auto filter = assets.Get<FilterAsset>(key);
    passed += filter->Filtrate(relic.get()) ? 'r' : '-';
    passed += filter->Filtrate(letter.get()) ? 'l' : '-';
    // A blocked item fails even the filters it has just passed. It must be unblocked before the
    // next round, or the letter would fail there as well.
    letter->Block({});
    EXPECT_FALSE(filter->Filtrate(letter.get()));
    letter->Unblock();
    EXPECT_FALSE(filter->Filtrate(nullptr));
  }
  // Two characters per filter, in the order of the array: the relic alone passes type and rarity,
  // both pass subrarity, and only the locked letter passes the last.
  EXPECT_EQ(passed, "r-r-rl-l");
}

TEST_F(ItemsOfAllKinds, AreRegisteredUpToADuplicateId) {
  const char* names[] = {"test/arrow", "test/dust", "test/arrow", "test/relic"};
  itemFiles.itemAssets.clear();
  for (const char* name : names) itemFiles.itemAssets.push_back(assets.Get<ItemAsset>(name));
  struct : engine::Tracked {
    std::string text;
    void Hear(engine::LogKind, std::string_view line) { text.append(line) += "\n"; }
  } log;
  // Must listen before Initialize, which writes the line about the duplicate.
  engine::LogWritten.Add({&log, &decltype(log)::Hear});
  itemFiles.Initialize();
  EXPECT_THAT(log.text, testing::HasSubstr("test/arrow.json"));
  // Registration stops at the second arrow: arrow and dust remain, and the relic after it is never
  // reached.
  EXPECT_EQ(itemFiles.GetAssets().size(), 2u);
  EXPECT_FALSE(itemFiles.TryGetItemBase("relic"));
  // The id exists, but a lookup with a type gives null if the asset is of another kind.
  EXPECT_FALSE(itemFiles.TryGetItemBase<CurrencyItemBase>("arrow"));
  EXPECT_FALSE(itemFiles.TryGetItemBase(""));
}

}  // namespace
}  // namespace game
