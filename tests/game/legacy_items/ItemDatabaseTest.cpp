/*
 * Checks that the old items keep their names, icons, values and prices, and that newly generated
 * ones follow their rules. The fixture loads the registries, the settings and the localization,
 * and then starts to collect warnings. Most tests ask the database for a copy by its name, cast it
 * to the kind that they need, and compare it with fixed numbers. Because they work on copies, they
 * can change an item without affecting the shared database.
 */
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/Log.h"
#include "game/characters/stats/StatName.h"
#include "game/core/Localization.h"
#include "game/foundation/CurrencyType.h"
#include "game/items/ItemFiles.h"
#include "game/legacy_items/ItemBuilder.h"
#include "game/legacy_items/ItemConstructor.h"
#include "game/legacy_items/Resource.h"
#include "tests/game/RealContent.h"

namespace game {
namespace {

class OldItems : public RealContentTest {
 protected:
  OldItems() {
    SaveSystem::SetFolder(memory.path);
    LoadRegistries(assets);
    assets.Get<GameSettings>("core/settings")->Initialize();
    assets.Get<Localization>("core/localization")->Initialize();
    // Added last, so the list doesn't contain warnings from the loading above, and a test can
    // compare the whole list with what it expects.
    engine::LogWritten.Add(&log, &Log::Add);
  }

  static std::shared_ptr<SavableItem> Get(const std::string& name) {
    return ItemDatabase::Instance().GetItemCopy(name);
  }
  template <class T>
  static std::shared_ptr<T> Get(const std::string& name) {
    // Gives null if the item isn't a T, as well as for a name without an item.
    return std::dynamic_pointer_cast<T>(Get(name));
  }

  struct Log : engine::Tracked {
    std::vector<std::string> warnings;
    void Add(engine::LogKind kind, std::string_view text) {
      if (kind == engine::LogKind::Warning) warnings.emplace_back(text);
    }
  } log;
};

TEST_F(OldItems, AllHaveANameAnIconAndADescription) {
  const auto& items = ItemDatabase::Instance().items.List();
  // Fails when an item is lost or added, which the loop alone wouldn't notice.
  EXPECT_EQ(items.size(), 138u);
  std::string text;
  for (const auto& entry : items) {
    const auto item = Get(entry.Key);
    ASSERT_TRUE(item) << entry.Key;
    EXPECT_TRUE(item->Icon()) << entry.Key;
    EXPECT_TRUE(TryLocalize(item->Name(), text)) << entry.Key << " has no name";
    EXPECT_EQ(item->GetDescription().find("Description"), std::string::npos)
        << item->GetDescription();
    // The result doesn't matter here. The call is made so that any warning it logs is found by the
    // check after the loop.
    item->GetInspectableData(nullptr);
  }
  // The message is evaluated only if the check fails, so front is never called on an empty list.
  EXPECT_TRUE(log.warnings.empty()) << log.warnings.front();
}

TEST_F(OldItems, HaveTheirOldValues) {
  const auto silence = Get<Armor>("Silence");
  EXPECT_EQ(silence->MaxDurability(), 160);
  EXPECT_EQ(Get<Armor>("DefendersHeart")->CurrentDurability(), 1000);
  EXPECT_EQ(Get("5KeysOfPower")->Name(), "KeyOfPower");
  EXPECT_EQ(Get<SavableStack>("5KeysOfPower")->Amount(), 5);
  EXPECT_EQ(Get("DamageGem4")->Name(), "LargeTopaz");
  EXPECT_EQ(Get<Gem>("DamageGem4")->Modifiers(),
            std::vector{StatModifier(StatName::Damage, 50, ModifierType::Flat)});
  EXPECT_EQ(Get<ILevelable>("RandomArmor")->Lvl(), 10);
  EXPECT_EQ(Get<ILevelable>("RandomArtifact3")->Lvl(), 0);

  // Each call of Get returns a new copy, so changing one item doesn't change the next.
  silence->SetLvl(50);
  silence->Enchant();
  // The first copy now has level 50 and one enchantment. A fresh copy would show another value
  // here if the two shared their modifiers.
  EXPECT_EQ(Get<Armor>("Silence")->GetStatModifiers().front().Value, 0.5f * 1.1f * 4);

  // GetItemReadonly returns the same shared item each time, without copying it.
  const ItemDatabase& database = ItemDatabase::Instance();
  EXPECT_EQ(database.GetItemReadonly("Silence"), database.GetItemReadonly("Silence"));
  // Names are case-sensitive. The second search for the same wrong name must fail as well, but
  // without a second warning.
  EXPECT_FALSE(database.GetItemReadonly("silence"));
  EXPECT_FALSE(database.GetItemReadonly("silence"));
  EXPECT_EQ(log.warnings, std::vector<std::string>{"No item with name silence"});
}

TEST_F(OldItems, HaveTheirOldPrices) {
  // Both prices are listed because no fixed rate connects them: the ruby costs 8000 gold or 1600
  // crystals, which is 5 to 1, but the skill book costs 64000 or 1280, which is 50 to 1.
  const struct {
    std::shared_ptr<Item> item;
    int gold;
    int crystals;
  } cases[] = {
      {std::make_shared<Gem>(GemType::Ruby, 3, 2), 8000, 1600},
      {std::make_shared<SkillBook>(5, "Fireball"), 64000, 1280},
      {std::make_shared<Artifact>(ArtType::RingOfEase, 2), 2000, 400},
      {std::make_shared<Currency>(CurrencyType::Crystals, 2000), 20000, 2000},
      {std::make_shared<ChanceStone>(3, 2), 1000, 300},
      {Get("10KeysOfPower"), 5000, 500},
      {Get("FruitOfFurry4"), 32000, 6400},
      {Get("RandomGem2"), 0, 0},
  };
  for (const auto& each : cases) {
    EXPECT_EQ(each.item->GetPrice(CurrencyType::Gold), each.gold) << each.item->Name();
    EXPECT_EQ(each.item->GetPrice(CurrencyType::Crystals), each.crystals) << each.item->Name();
  }
  auto scrolls = Get<SavableStack>("ScrollOfTransferring");
  // The prices below are for all three scrolls together. In gold that is 64000 for each, but 6400
  // crystals can't be divided evenly by three.
  scrolls->SetAmount(3);
  EXPECT_EQ(scrolls->GetPrice(CurrencyType::Gold), 192000);
  EXPECT_EQ(scrolls->GetPrice(CurrencyType::Crystals), 6400);
  EXPECT_EQ(std::make_shared<Gem>(GemType::Ruby, 3, 2)->GetMeltResource().Amount(), 18);

  const auto armor = Get<Armor>("Silence");
  // Pairs of an enchantment step and its price. Steps 20 and 30 cost the same, so the price no
  // longer rises there.
  const std::pair<int, int> steps[] = {{0, 25}, {2, 65}, {3, 126}, {20, 73095}, {30, 73095}};
  for (const auto& [step, price] : steps) EXPECT_EQ(armor->GetEnchantPrice(step), price);
}

TEST_F(OldItems, StackOnlyWithTheSameKind) {
  auto bones = Get<SavableStack>("Bone"), fangs = Get<SavableStack>("Fang");
  // With equal names, only the different kinds can keep the two stacks apart.
  fangs->name = bones->name;
  EXPECT_FALSE(bones->CanStackWith(*fangs));
  // The old rarities 5 and 6 have become the same rarity, so these bones can stack.
  auto others = Get<SavableStack>("Bone");
  bones->rarity = 5;
  others->rarity = 6;
  EXPECT_TRUE(bones->CanStackWith(*others));
  others->rarity = 7;
  EXPECT_FALSE(bones->CanStackWith(*others));
}

TEST_F(OldItems, AreGeneratedByTheirRules) {
  // Repeated many times, because the generated items can differ from call to call.
  for (int i = 0; i < 200; ++i) {
    const auto boots = ItemBuilder::GetArmor(EquipmentTypeEnum::Boots, 4, 37);
    // The numeral IV is the 4 that was passed to GetArmor.
    EXPECT_TRUE(Localize(boots->Name()).ends_with(" IV")) << boots->Name();
    EXPECT_TRUE(boots->Icon()) << boots->Name();
    const auto main = ItemBuilder::GetBaseMainModifiers(StatName::Strength, EquipmentTypeEnum::Bow);
    ASSERT_EQ(main.size(), 3u);
    for (const StatModifier& each : main) {
      // The scores lie between 1 and 2. The margin of 0.01 on both sides allows for rounding of
      // floats.
      EXPECT_GE(GetScore(each), 0.99f);
      EXPECT_LE(GetScore(each), 2.01f);
    }
    const auto special =
        ItemBuilder::GetPossibleSecondaryModifiers(EquipmentTypeEnum::Boots, 4, main);
    EXPECT_EQ(special.size(), 3u);
    EXPECT_EQ(ItemBuilder::GetArmorStatNames(StatName::Stamina, EquipmentTypeEnum::Quiver)[0],
              StatName::OLD_CritRating);
  }
  // Only the tens of the last number get into the name: 37 gives 3, and 95 gives 9.
  EXPECT_EQ(ItemBuilder::GetName(StatName::Strength, EquipmentTypeEnum::Helmet, 37),
            "str_3_helmet");
  EXPECT_EQ(ItemBuilder::GetName(StatName::Intelligence, EquipmentTypeEnum::Sword, 95), "9_sword");
}

TEST_F(OldItems, ConstructorsMakeIndependentCopies) {
  // Each call of GetItemCopy makes a new helmet. Changing the first one must not change the second.
  const auto& helmet = *assets.Get<ItemConstructor>("legacy_items/finds/militia_helmet");
  const auto first = std::dynamic_pointer_cast<Armor>(helmet.GetItemCopy());
  // This is a copy made before the level changes, so it still has the original values for the
  // comparison below.
  const auto before = first->GetStatModifiers();
  first->SetLvl(100);
  const auto second = std::dynamic_pointer_cast<Armor>(helmet.GetItemCopy());
  EXPECT_EQ(second->GetStatModifiers(), before);
  EXPECT_EQ(second->MaxDurability(), 120);
  EXPECT_TRUE(second->Icon());
}

}  // namespace
}  // namespace game
