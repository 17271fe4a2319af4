// Tests that a player can't get rich by trade alone. A player may buy an item, melt, open, exchange
// or split it, and sell the result. That must bring less than the item has cost.
#include "engine/device/Random.h"
#include "engine/device/services/Services.h"
#include "engine/physics/Collider.h"
#include "game/core/SaveSystem.h"
#include "game/core/Seeds.h"
#include "game/devtools/tables/Trade.h"
#include "game/devtools/tables/TrialHeroes.h"
#include "game/foundation/Dates.h"
#include "game/items/kinds/CardItem.h"
#include "game/items/kinds/QuestItem.h"
#include "game/items/kinds/RuneItem.h"
#include "game/items/money/CurrencyItem.h"
#include "game/loot/DropManager.h"
#include "game/loot/DropTable.h"
#include "game/loot/ItemPools.h"
#include "game/loot/LootTree.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/quests/QuestAsset.h"
#include "game/trade/recipes/EquipmentRecipes.h"
#include "game/trade/recipes/Recipe.h"
#include "game/trade/shops/FixedShop.h"
#include "game/trade/shops/MerchantUI.h"
#include "game/trade/shops/RandomShop.h"
#include "game/world/chests/Chest.h"
#include "game/world/locations/LocationAsset.h"
#include "game/world/locations/LocationDifficulty.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/mechanisms/CrystalTotem.h"
#include "tests/game/RealGame.h"
#include "tests/game/trade/TradeTest.h"

namespace game {
namespace {

class WealthTest : public TradeTest {
 protected:
  // Returns how much gold a price is worth. Crystals are converted at the rate of the gold shop.
  // Other items count with their own price.
  static double InGold(const ItemAssetInfo& price) {
    auto* money = dynamic_cast<const CurrencyItemBase*>(price.Asset());
    if (!money) return price.Amount() * price.Asset()->GetPrice(CurrencyType::Gold);
    return price.Amount() * (money->CurrencyType() == CurrencyType::Gold ? 1 : goldForACrystal);
  }
  void EmptyBag() {
    for (const auto& item : Bag().GetItems()) Bag().RemoveItem(*item);
    Own().SetCurrency(CurrencyType::Gold, 0);
    Own().SetCurrency(CurrencyType::Crystals, 0);
  }
  // Returns the hero's money, plus what a merchant would pay for the items in the bag.
  double Worth() {
    double worth = Gold() + goldForACrystal * Crystals();
    for (const auto& item : Bag().GetItems()) worth += MerchantUI::GetSellingPrice(*item);
    return worth;
  }
  static int MeltedAmount(const ItemInstance& item) {
    auto* meltable = dynamic_cast<const IMeltable*>(&item);
    return meltable ? meltable->GetMeltResource().Amount() : 0;
  }
  // Opens many packs of this kind, and returns their average worth.
  double WorthOpened(const ItemAsset& asset) {
    constexpr int packs = 200;
    double worth = 0;
    for (int i = 0; i < packs; ++i) {
      EmptyBag();
      Seeds::SetSeed("BookChestSeed", i * 77 + 1);
      Seeds::SetSeed("GemChestSeed", i * 77 + 1);
      Seeds::SetSeed("chest_seed_1", i * 77 + 1);
      const auto pack = asset.GetItemInstance();
      Bag().ForceAddItem(pack);
      dynamic_cast<IHasActions&>(*pack).GetActionsData().front().Action(*player);
      worth += Worth();
    }
    return worth / packs;
  }
};

TEST_F(WealthTest, GoodsOfFixedShopsCostMoreThanTheySellFor) {
  for (const auto& shop : assets.GetAll<FixedShop>("shops")) {
    for (IShopProduct* each : shop->GetProducts()) {
      const ItemAsset& asset = dynamic_cast<FixedShopProduct&>(*each).ItemBase();
      const auto one = asset.GetItemInstance();
      SCOPED_TRACE(shop->key + ", " + asset.key);
      // Compare the price with that of a single piece: because of rounding, a merchant pays more
      // for single pieces than for a stack.
      EXPECT_GT(InGold(each->ItemBasePrice()), MerchantUI::GetSellingPrice(*one));
      if (dynamic_cast<ILootBox*>(one.get())) {
        const double opened = WorthOpened(asset);
        EXPECT_GT(InGold(each->ItemBasePrice()), opened);
        EXPECT_LT(InGold(each->ItemBasePrice()), 100 * opened) << "the price is far too high";
      }
    }
  }
}

TEST_F(WealthTest, GoodsOfRandomShopsCostMoreThanTheySellFor) {
  for (const auto& [key, goldForOne] : {std::pair{"shops/ash", 1}, {"shops/wanderer", 10}}) {
    const auto& shop = *assets.Get<RandomShop>(key);
    for (const auto& pool : assets.GetAll<ItemBaseGroup>("loot/pools")) {
      for (const auto& asset : pool->ItemBases()) {
        for (int lvl : {1, 20, 100, 200}) {
          const auto item = asset->GetItemInstance();
          if (auto* growing = dynamic_cast<ILevelable*>(item.get())) growing->SetLvl(lvl);
          const int price = shop.GetProductPrice(*item);
          if (price == 0) continue;  // the shop never offers items without a price
          EXPECT_GE(price * goldForOne, MerchantUI::GetSellingPrice(*item))
              << key << ", " << asset->key << ", level " << lvl;
          auto* enchantable = dynamic_cast<IEnchantable*>(item.get());
          for (int step = 1; enchantable && step <= enchantable->MaxEnchantment(); ++step) {
            enchantable->SetEnchant(step);
            EXPECT_GE(price * goldForOne + enchantable->GetTotalResourcesUsed() * goldForACrystal,
                      MerchantUI::GetSellingPrice(*item))
                << key << ", " << asset->key << " +" << step << ", level " << lvl;
          }
        }
      }
    }
  }
}

// Shops must charge more for equipment of a higher rarity, even for pieces that only the smith can
// make.
TEST_F(WealthTest, NobodySellsBetterGearForThePriceOfCommonGear) {
  const auto common = assets.Get<ItemAsset>("items/gear/1/helmet_common")->GetItemInstance();
  for (const char* key : {"shops/ash", "shops/wanderer"}) {
    const auto& shop = *assets.Get<RandomShop>(key);
    for (const auto& pool : assets.GetAll<ItemBaseGroup>("loot/pools")) {
      for (const auto& asset : pool->ItemBases()) {
        const auto item = asset->GetItemInstance();
        auto* gear = dynamic_cast<EquipmentItem*>(item.get());
        if (!gear || *gear->Rarity() == Rarity::Common) continue;
        gear->SetLvl(1);
        EXPECT_GT(shop.GetProductPrice(*gear), shop.GetProductPrice(*common)) << asset->key;
      }
    }
  }
}

// Rewards for watching a video or for a quest must not exceed what the player earns in some minutes
// of play.
TEST_F(WealthTest, PlayingEarnsMoreThanFreeRewards) {
  const auto earn = [&](int lvl, int minutes) {
    return GetIncome(app, *player, lvl).All() * minutes / 60;
  };
  for (int lvl : {1, 4, 9, 16, 22, 30, 45, 70, 100, 150, 200}) {
    EXPECT_LE(CrystalTotem::CrystalsAt(lvl) * goldForACrystal, earn(lvl, 30))
        << "a fountain at level " << lvl;
  }
  // These quests have a fixed reward. The number is the level at which the player can do the quest.
  const std::map<std::string, int> lvls{{"paper_eater", 7}, {"three_signposts", 45}};
  for (const auto& quest : assets.GetAll<QuestAsset>("quests")) {
    const auto fixed = lvls.find(quest->Id());
    const int lvl = fixed == lvls.end() ? 1 : fixed->second;
    player->Levels().SetLvl(lvl);
    double money = 0;
    for (const ItemAssetInfo& each : quest->GetRewards(*player)) {
      if (dynamic_cast<const CurrencyItemBase*>(each.Asset())) money += InGold(each);
    }
    EXPECT_LE(money, earn(lvl, 10)) << quest->key;
  }
}

TEST_F(WealthTest, CombinedGearSellsForLessThanItsParts) {
  int made = 0;
  for (int lvl : {1, 20, 100, 200}) {
    for (const auto& recipe : assets.GetAll<InheritedEquipmentRecipe>("recipes/heirlooms")) {
      EmptyBag();
      RecipeBase::Placed placed;
      double sold = recipe->Price().Amount;
      int melted = 0;
      for (const auto& ingredient : recipe->GetIngredients()) {
        auto* any = dynamic_cast<const InheritedEquipmentIngredient*>(ingredient.get());
        placed.push_back(
            any ? MakeGear("helmet", any->Rarity()->key.substr(15), lvl)
                : dynamic_cast<const Ingredient&>(*ingredient).Asset()->GetItemInstance());
        placed.back()->SetAmount(ingredient->RequiredAmount());
        sold += MerchantUI::GetSellingPrice(*placed.back());
        melted += MeltedAmount(*placed.back());
      }
      const auto heir = recipe->TryCraft(placed, Bag());
      ASSERT_TRUE(heir) << recipe->key;
      ++made;
      EXPECT_LT(MerchantUI::GetSellingPrice(*heir), sold) << recipe->key << ", level " << lvl;
      EXPECT_LE(MeltedAmount(*heir), melted) << recipe->key << ", level " << lvl;
    }
  }
  EXPECT_EQ(made, 20);
}

TEST_F(WealthTest, MeltedResourcesCannotBeSold) {
  for (const auto& asset : ItemFiles::Instance()->GetAssets()) {
    const auto item = asset->GetItemInstance();
    auto* meltable = dynamic_cast<const IMeltable*>(item.get());
    const ItemAssetInfo left = meltable ? meltable->GetMeltResource() : ItemAssetInfo();
    if (left.IsDefault()) continue;
    EXPECT_EQ(left.GetItemInstance()->GetPrice(CurrencyType::Gold), 0) << asset->key;
  }
}

TEST_F(WealthTest, MeltingReturnsNoMoreSubstanceThanLevelsHaveCost) {
  const auto sword = GiveGear("items/gear/10/sword_epic");
  const int before = sword->GetMeltResource().Amount();
  Give("items/resources/magic_substance", 100'000);
  ASSERT_TRUE(sword->TryIncreaseLevels(30, Bag()));
  const int paid = 100'000 - Has("items/resources/magic_substance");
  EXPECT_GT(paid, 0);
  EXPECT_LE(sword->GetMeltResource().Amount(), before + paid);
  EXPECT_GE(sword->GetMeltResource().Amount(), paid);
}

TEST_F(WealthTest, SellingAndBuyingBackEarnsAtMostOneGold) {
  for (const char* thing : {"items/resources/herb", "items/resources/bone", "items/food/apple"}) {
    for (int amount : {1, 2, 7}) {
      const auto item = Make(thing, amount);
      EXPECT_LE(MerchantUI::GetSellingPrice(*item) - MerchantUI::GetBuyBackPrice(*item), 1);
    }
  }
}

TEST_F(WealthTest, AshOffersCardsWhenThePlayerCanAffordThem) {
  const auto offersCard = [this] {
    SaveSystem::SaveTime(0, "AshsTableLastUpdated");
    runs.push_back(std::make_unique<engine::Assets>(app.world, options.content));
    return std::ranges::any_of(runs.back()->Get<RandomShop>("shops/ash")->GetProducts(),
                               [](IShopProduct* each) {
                                 const Item* item = dynamic_cast<ShopProduct&>(*each).Item().get();
                                 return dynamic_cast<const CardItem*>(item) != nullptr;
                               });
  };
  const auto card = assets.Get<ItemAsset>("items/cards/bear")->GetItemInstance();
  const int price = assets.Get<RandomShop>("shops/ash")->GetProductPrice(*card);
  for (int lvl : {5, 10}) {
    player->Levels().SetLvl(lvl);
    const bool isPayable = price < GetIncome(app, *player, lvl).All() / 2;
    int offers = 0;
    for (int day = 0; day < 5; ++day) offers += offersCard();
    EXPECT_EQ(offers > 0, isPayable) << lvl;
  }
}

// Runes are made from the dust of other runes, which the player finds and melts. Dust from other
// items isn't counted here, so the player really needs less time.
TEST_F(WealthTest, ARuneCanBeCraftedAfterSomeHoursOfPlay) {
  constexpr int lvl = 100, rolls = 20'000;
  DropTable table = assets.Get<LocationAsset>("locations/leaves")->GetTableFor(*player);
  double dust = 0;
  for (int i = 0; i < rolls; ++i) {
    for (const auto& asset :
         table.RollItemAssets(1, DropManager::DropQualityLvlIncrease(lvl), lvl)) {
      const auto item = asset->GetItemInstance();
      if (dynamic_cast<RuneItem*>(item.get())) dust += MeltedAmount(*item);
    }
  }
  const double anHour = dust * killsAnHour / rolls;
  for (const auto& [rune, hours] : {std::pair{"3_haste", 3}, {"4_life", 12}}) {
    const auto& recipe = *assets.Get<Recipe>("recipes/runes/" + std::string(rune));
    const int needed = recipe.GetIngredients().front()->RequiredAmount();
    EXPECT_LT(needed / anHour, hours) << rune;
  }
}

// Compares the chests in the locations called "Unwritten" at different levels of the hero. The
// items in them count with their prices in shops.
TEST_F(WealthTest, TreasuresOfTheUnwrittenGrowWithTheHero) {
  std::map<const ItemAsset*, double> prices;
  for (const auto& shop : assets.GetAll<FixedShop>("shops")) {
    for (IShopProduct* each : shop->GetProducts()) {
      prices[&dynamic_cast<FixedShopProduct&>(*each).ItemBase()] = InGold(each->ItemBasePrice());
    }
  }
  const auto& treasure = *assets.Get<LootTable>("loot/unwritten_chest");
  const auto worth = [&](int lvl) {
    engine::SeededRandom random(1);
    double sum = 0;
    for (int i = 0; i < 1000; ++i) {
      for (const auto& each : treasure.GetItemAssets({player->Class(), random, lvl})) {
        if (!each.Asset()->key.starts_with("items/maps/")) {
          sum += prices[each.Asset()] * each.Amount();
        }
      }
    }
    return sum;
  };
  EXPECT_GT(worth(60), 2 * worth(59));
  EXPECT_GT(worth(130), 2 * worth(129));
}

// Items that don't stack always show an amount of 1. So a quest that gives several of them must
// list them one by one.
TEST_F(WealthTest, QuestRewardsShowTheAmountThatThePlayerGets) {
  for (const auto& quest : assets.GetAll<QuestAsset>("quests")) {
    for (const ItemAssetInfo& each : quest->GetRewards(*player)) {
      EXPECT_EQ(each.Amount(), each.GetTranslationData().Amount)
          << quest->key << ": " << each.Asset()->key;
    }
  }
}

// The chests are full whenever the hero enters the location. On the normal difficulty, each single
// chest is tested. On harder difficulties, some chests have random additions, so only the average
// of all chests is tested.
TEST_F(RealGameTest, AChestHoldsNoMoreThanAMinuteOfPlayEarns) {
  int chests = 0;
  // The location oldwood is left out, because its chests stay empty for an hour after they were
  // opened.
  for (const auto& [place, lvl] : {std::pair{"fernhollow", 4}, {"crypt", 9}, {"workings", 20}}) {
    const double aMinute = GetIncome(app, *player, lvl).All() / 60;
    auto& asset = *assets.Get<LocationAsset>(std::string("locations/") + place);
    for (const auto& difficulty : asset.Difficulties()) {
      SCOPED_TRACE(std::string(place) + ", " + difficulty->Name());
      const bool isNormal = difficulty == asset.Difficulties()[0];
      double all = 0;
      int here = 0;
      // On higher difficulties each visit draws other items, so one visit says little.
      for (int visits = isNormal ? 1 : 4; visits > 0; --visits) {
        LocationManager::Instance()->LoadLocationAsync(asset, {.SelectedDifficulty = difficulty});
        Run(2);
        for (const Chest* chest : app.world.scene.FindAll<Chest>()) {
          if (!chest->Object().Get<engine::Collider>()->Enabled()) continue;
          double worth = 0;
          for (const auto& [thing, chance] : chest->AdditionalDrops()) {
            worth += MerchantUI::GetSellingPrice(*DropManager::Make(*thing, lvl)) * chance / 100;
          }
          if (isNormal) {
            EXPECT_LE(worth, aMinute) << chest->Object().name;
          }
          all += worth;
          ++here;
        }
      }
      const float more =
          FindFeature(difficulty->Features(), LocationFeatureType::CurrencyDrop).Coef();
      EXPECT_LE(all / here, aMinute * more);
      chests += here;
    }
  }
  EXPECT_GT(chests, 60);
}

// A player can abandon a quest and take it again. So the items that a quest gives at its start must
// be of a kind that disappears with the quest and can't be sold.
TEST_F(RealGameTest, GiftsAtTheStartOfAQuestCannotBeKept) {
  int gifts = 0;
  for (const auto& quest : assets.GetAll<QuestAsset>("quests")) {
    for (const auto& item : Bag().GetItems()) Bag().RemoveItem(*item);
    const int gold = Bag().Wallet().Gold(), crystals = Bag().Wallet().Crystals();
    quest->StartModule().CallActions(*player);
    EXPECT_EQ(Bag().Wallet().Gold(), gold) << quest->key;
    EXPECT_EQ(Bag().Wallet().Crystals(), crystals) << quest->key;
    for (const auto& item : Bag().GetItems()) {
      ++gifts;
      EXPECT_TRUE(dynamic_cast<QuestItem*>(item.get())) << quest->key << ": " << item->Name();
      EXPECT_EQ(MerchantUI::GetSellingPrice(*item), 0) << quest->key << ": " << item->Name();
    }
  }
  EXPECT_GE(gifts, 2);
}

TEST_F(RealGameTest, AFountainComesBackAfterAnHour) {
  // In the units of CurrentTime, which are a bit shorter than a second.
  constexpr int anHour = 4292;
  const auto comes = [&](int ago) {
    SaveSystem::SaveTime(CurrentTime() - ago, "LastCrystalTotemUsedTime");
    Travel("field");
    auto& fountains = In<CrystalTotemSpawner>("Fountains");
    for (int i = 0; i < 30; ++i) fountains.TrySpawn();
    Run(0.5);
    return !fountains.Object().GetAllInChildren<CrystalTotem>().empty();
  };
  EXPECT_FALSE(comes(anHour - 20));
  EXPECT_TRUE(comes(anHour + 1));

  // The player may walk away from the fountain before the video has ended, and must still get the
  // reward.
  auto& films =
      dynamic_cast<engine::LocalAdvertising&>(*app.world.Get<engine::Services>().advertising);
  films.play = [] { return engine::Task<bool>::Done(true); };
  const int before = Bag().Wallet().Crystals();
  app.world.scene.FindFirst<CrystalTotem>()->Interact(*player);
  for (auto* popup : app.world.scene.FindAll<PopupWindow>()) popup->Click();
  Run(1);
  GoTo({300, 120});
  Run(25);
  EXPECT_EQ(Bag().Wallet().Crystals() - before, std::lround(CrystalTotem::CrystalsAt(1)));
}

}  // namespace
}  // namespace game
