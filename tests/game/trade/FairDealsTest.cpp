// Uses all workbenches at random: also with too little money, full bags and double taps, and with
// windows that close early. Before and after each use, the test counts everything that the hero
// has. Either nothing may have changed, or exactly what the workbench had shown.
#include <random>

#include "game/foundation/Rarity.h"
#include "game/items/kinds/ChanceStoneItem.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/trade/benches/Disenchanting.h"
#include "game/trade/benches/ReforgingSlider.h"
#include "game/trade/benches/Repairing.h"
#include "game/trade/benches/UpgradePanel.h"
#include "game/trade/recipes/EquipmentRecipes.h"
#include "game/trade/recipes/JewelleryUpgrader.h"
#include "game/trade/recipes/Table.h"
#include "tests/Rounds.h"
#include "tests/game/trade/BenchTest.h"
#include "tests/game/trade/Fingers.h"

namespace game {
namespace {

// Plays random moves with the workbenches. Open and Choose set the bench, its panel name and the
// recipe, and the other moves act on these. Work asks Agreed for the expected deal, counts
// everything before and after the press, and passes both to Compare. The parameter shifts the
// seed, so each part plays other moves.
class FairDeals : public BenchTest, public testing::WithParamInterface<int> {
 public:
  // How much the hero has of each thing. Equipment is counted by its rarity. Its levels,
  // enchantments and wear are counted separately.
  using Counts = std::map<std::string, std::int64_t>;

  // All equipment of one rarity shares a name, because some recipes fix only the rarity of their
  // result and not the piece.
  static std::string GearOf(const FixedRarity& rarity) { return rarity.Name() + " gear"; }
  static std::string KindOf(const Item& item) {
    if (dynamic_cast<const EquipmentItem*>(&item)) return GearOf(*item.Rarity());
    return item.Name();
  }
  // A card inside equipment is counted like a card in the bag. So putting a card in or taking it
  // out doesn't change the totals, and Agreed has to name only the gold. The call for an empty
  // card place ends at the null check.
  static void Count(const Item* item, Counts& counts) {
    if (!item) return;
    counts[KindOf(*item)] += dynamic_cast<const IHasAmount&>(*item).Amount();
    auto* gear = dynamic_cast<const EquipmentItem*>(item);
    if (!gear) return;
    counts["levels"] += gear->Lvl();
    counts["enchantment"] += gear->Enchantment();
    // Wear is the lost durability, so an intact piece adds 0 and a repair makes the number
    // smaller.
    counts["wear"] += 100 - gear->CurrentDurability();
    Count(gear->CardContainer().Card().get(), counts);
  }
  // The overflow belongs to the count, since results must not get lost when the bag is full. Worn
  // equipment counts as well.
  Counts CountAll() {
    Counts all{{"Gold", Gold()}, {"Crystals", Crystals()}};
    for (const auto& item : Bag().GetItems()) Count(item.get(), all);
    for (const auto& item : Bag().OverflowItemContainer().Items()) Count(item.get(), all);
    for (const auto& item : player->Object().Get<Equipment>()->GetItems()) Count(item.get(), all);
    return all;
  }
  // Subtracts the old counts from the new ones. A thing that is gone starts at 0 here, so 5 ore
  // before and none after gives -5. Entries of 0 are removed, so an empty result means that
  // nothing has changed.
  static Counts Differences(const Counts& before, const Counts& after) {
    Counts changes = after;
    for (const auto& [name, count] : before) changes[name] -= count;
    std::erase_if(changes, [](const auto& each) { return each.second == 0; });
    return changes;
  }

  // Returns what must change when the player presses the button of the open workbench.
  Counts Agreed() {
    // The deal is read from the slots and sliders, so it must be worked out before the button is
    // pressed.
    Counts deal;
    if (dynamic_cast<CraftingUI*>(bench)) return AgreedFor(*recipe);
    // Null if the slot is empty or holds something else. The branches that need equipment are
    // skipped then, and the deal stays empty.
    auto* gear = dynamic_cast<EquipmentItem*>(view->itemHolders[0]->Item().get());
    if (dynamic_cast<Repairing*>(bench)) {
      Repairing::Durables all;
      for (const auto& holder : view->itemHolders) {
        auto* each = dynamic_cast<EquipmentItem*>(holder->Item().get());
        if (!each) continue;
        all.push_back(each);
        deal["wear"] -= 100 - each->CurrentDurability();
      }
      // The price is asked once for all items, because the rounding applies to their sum.
      deal["Gold"] -= Repairing::GetPrice(all);
    } else if (gear && dynamic_cast<Disenchanting*>(bench)) {
      deal["Gold"] -= static_cast<int>(gear->DisenchantPrice());
      deal["Crystals"] += Disenchanting::GetRefund(*gear);
      deal["enchantment"] -= gear->Enchantment();
    } else if (gear && opened == "EnchantPanel") {
      deal["Crystals"] -= gear->GetNextEnchantPrice();
      // Assumes a success. Compare removes this entry if the attempt has failed.
      deal["enchantment"] += 1;
      auto* stones = dynamic_cast<ChanceStoneItem*>(view->itemHolders[1]->Item().get());
      // Each stone adds 10 percent, and a started ten needs a whole stone. With a chance of 60, 40
      // are missing, which gives 49 / 10 = 4 stones. With 95, it is 14 / 10 = 1. The slider and
      // the stack can lower this number.
      const int missing = static_cast<int>(100 - gear->EnchantChance());
      const int wanted = bench->Object().Find("Well/Amount")->Get<ReforgingSlider>()->Value();
      if (stones) {
        deal[stones->Name()] -= std::min({stones->Amount(), (missing + 9) / 10, wanted});
      }
    } else if (gear && opened == "EnchantPanel_NEW") {
      if (gear->CardContainer().IsEnchanted()) deal["Gold"] -= CardPrice(*gear);
    } else if (gear) {
      // Upgrading and downgrading share this branch, and the slider tells the direction. Raising
      // costs magic substance. Lowering costs gold and gives some substance back.
      const int target = bench->Object().Find("Well/Levels")->Get<ReforgingSlider>()->Value();
      const int lvls = std::abs(target - gear->Lvl());
      deal["levels"] += target - gear->Lvl();
      if (target > gear->Lvl()) {
        deal["MagicSubstance"] -= gear->GetLevelIncreasementPrice(lvls).Amount();
      } else {
        deal["Gold"] -= gear->GetLevelDecreasementPrice(lvls).Amount();
        deal["MagicSubstance"] += gear->GetLevelDecreasementResources(lvls).Amount();
      }
    }
    return deal;
  }
  // Works out the price for removing a card independently of the workbench. An epic piece of level
  // 10 costs 640 * (10 * 0.1 + 1) * 2.5 = 3200. The fraction is cut off only at the end.
  static int CardPrice(const EquipmentItem& gear) {
    const std::map<Rarity, int> factors{
        {Rarity::Common, 10}, {Rarity::Uncommon, 40},    {Rarity::Rare, 160},  {Rarity::Epic, 640},
        {Rarity::Royal, 1},   {Rarity::Legendary, 2560}, {Rarity::Mythical, 1}};
    const float ofLevel = static_cast<float>(gear.Lvl()) * 0.1f + 1;
    return static_cast<int>(static_cast<float>(factors.at(*gear.Rarity())) * ofLevel * 2.5f);
  }
  Counts AgreedFor(const RecipeBase& made) {
    Counts deal{{"Gold", -made.Price().Amount}};
    const auto ingredients = made.GetIngredients();
    for (std::size_t i = 0; i < ingredients.size(); ++i) {
      // Ingredient i lies in slot i. The placed item gives the name, because an ingredient may
      // accept different items.
      const auto& placed = view->itemHolders[i]->Item();
      if (placed) deal[KindOf(*placed)] -= ingredients[i]->RequiredAmount();
    }
    const auto result = made.Result();
    // A recipe yields a certain item, equipment that takes over a rarity, or random equipment. For
    // the last two, only the rarity is known beforehand. The cast to a reference throws on any
    // further kind, so that it can't go unnoticed.
    if (auto* item = dynamic_cast<const ItemInstance*>(result.get())) {
      deal[KindOf(*item)] += item->Amount();
    } else if (auto* any = dynamic_cast<const InheritedEquipmentIngredient*>(result.get())) {
      deal[GearOf(*any->Rarity())] += 1;
    } else {
      auto& random = dynamic_cast<const RandomEquipmentRecipe::RandomEquipmentResult&>(*result);
      deal[GearOf(*random.any.rarity)] += 1;
    }
    return deal;
  }

  // Crafting is listed three times, so it is opened in a third of all cases.
  void Open() {
    static constexpr const char* names[] = {"RepairPanel",     "UpgradePanel",     "DowngradePanel",
                                            "DisenchantPanel", "EnchantPanel_NEW", "EnchantPanel",
                                            "CraftPanel",      "CraftPanel",       "CraftPanel"};
    opened = names[Roll(std::size(names))];
    OpenBench<Workbench>(opened);
    auto* crafting = dynamic_cast<CraftingUI*>(bench);
    // This must come before the return. A recipe left from an earlier crafting bench would make
    // Compare ignore levels, enchantment and wear for other benches.
    recipe = nullptr;
    if (!crafting) return;
    table = assets.Get<Table>(Roll(3) == 0 ? "recipes/herbalist" : "recipes/smith");
    crafting->Open(*table);
    Choose();
  }
  void Choose() {
    auto* crafting = dynamic_cast<CraftingUI*>(bench);
    if (!crafting) return;
    const auto groups = table->GetGroups(*player);
    const int tab = Roll(groups.size());
    const auto recipes = groups[static_cast<std::size_t>(tab)]->Elements();
    const auto row = static_cast<std::size_t>(Roll(recipes.size()));
    // Tab and row must be the same here and in the window, since AgreedFor relies on the recipe
    // being the one that is shown.
    recipe = recipes[row];
    ChooseRecipe(*crafting, tab, row);
  }
  void Fill() {
    if (bench) FillPlaces(*bench, Bag());
  }
  void DropAnything() {
    const auto items = Bag().GetItems();
    if (!bench || items.empty()) return;
    // The item is often unfit for the slot. The answer is ignored, because only the later count
    // matters.
    view->itemHolders[static_cast<std::size_t>(Roll(view->itemHolders.size()))]->TrySetItem(
        items[static_cast<std::size_t>(Roll(items.size()))]);
  }
  void MoveSlider() {
    auto* slider = bench ? bench->Object().GetInChildren<ReforgingSlider>(true) : nullptr;
    if (slider) Roll(2) == 0 ? slider->IncreaseValue() : slider->DecreaseValue();
  }
  void Work() {
    // A crafting bench without a recipe has no deal that could be compared.
    if (!bench || (dynamic_cast<CraftingUI*>(bench) && !recipe)) return;
    if (Roll(2) == 0) Fill();
    const bool isOffered = CanWork() || opened == "EnchantPanel_NEW";
    // If the button is off, the deal is empty, so that any change at all is an error.
    const Counts agreed = isOffered ? Agreed() : Counts();
    const Counts before = CountAll();
    bench->Work();
    // The second press imitates a double tap. The deal is expected only once, so paying twice
    // would be noticed.
    if (Roll(4) == 0) bench->Work();
    const bool isLeft = Roll(4) == 0;
    if (isLeft) CharCanvasManager::Instance()->Close();
    Compare(Differences(before, CountAll()), agreed);
    // The player has closed the window, which is still fading out. So don't wait for the animation
    // of the workbench.
    if (isLeft) return Leave();
    bench->FinishAnimation();
  }
  // Both maps are copies, because entries that can't be compared are removed from them.
  void Compare(Counts changes, Counts agreed) {
    std::erase_if(agreed, [](const auto& each) { return each.second == 0; });
    if (recipe) {
      // The level, enchantment and wear of crafted equipment aren't part of the deal, so don't
      // compare them.
      for (const char* brought : {"levels", "enchantment", "wear"}) changes.erase(brought);
    }
    // A failed enchantment costs as much as a successful one, but doesn't raise the item's
    // enchantment.
    if (opened == "EnchantPanel" && !changes.contains("enchantment")) agreed.erase("enchantment");
    // A press without any effect is allowed, for example for lack of money. The deals are counted
    // below, so a workbench that never works is still found at the end.
    if (changes.empty()) return;
    ASSERT_EQ(changes, agreed) << opened << " " << (recipe ? recipe->key : "");
    ++deals[opened];
  }
  // Tries at most one upgrade per move. The old ring is replaced by one of the same rarity, so the
  // number of pieces stays the same and only the ingredients appear in the deal.
  void UpgradeRing() {
    for (const auto& item : Bag().GetItems()) {
      auto ring = std::dynamic_pointer_cast<ItemInstance>(item);
      const auto* upgrade = JewelleryUpgrader::Instance()->TryGetUpgradeRecipe(ring.get());
      if (!upgrade || Roll(3) != 0) continue;
      Counts agreed;
      for (const ItemAssetInfo& each : upgrade->IngredientAssets()) {
        agreed[each.Asset()->Name()] -= each.Amount();
      }
      const auto before = CountAll();
      auto& panel = *UserInterface::GetWindow<UpgradePanel>();
      panel.Open(ring);
      panel.Upgrade();
      panel.Close();
      Counts changes = Differences(before, CountAll());
      for (const char* brought : {"levels", "enchantment", "wear"}) changes.erase(brought);
      if (changes.empty()) return;
      ASSERT_EQ(changes, agreed);
      ++deals["ring"];
      return;
    }
  }
  void Find() {
    static constexpr const char* things[] = {"resources/ore",
                                             "resources/wood",
                                             "resources/bone",
                                             "resources/fang",
                                             "resources/herb",
                                             "resources/magic_dust",
                                             "resources/gem_dust",
                                             "resources/light_essence",
                                             "resources/magic_substance",
                                             "resources/chance_stone",
                                             "resources/essence_of_enlightenment",
                                             "cards/bear",
                                             "cards/spider",
                                             "gear/10/sword_common",
                                             "gear/10/sword_uncommon",
                                             "gear/10/sword_rare",
                                             "gear/20/sword_epic",
                                             "gear/20/sword_legendary",
                                             "gear/5/ring_rare",
                                             "gear/10/amulet_epic"};
    const auto item = Make(std::string("items/") + things[Roll(std::size(things))], 1 + Roll(400));
    if (auto* gear = dynamic_cast<EquipmentItem*>(item.get())) {
      gear->SetLvl(1 + Roll(40));
      // The first factor is 0 in half of all cases, so about half of the pieces are intact. The
      // others get 0 to 100 damage. The enchantment from 0 to 20 is drawn in the same way.
      gear->DealDamage(Roll(2) * Roll(101));
      gear->SetEnchant(Roll(2) * Roll(21));
    }
    if (Roll(12) == 0) item->SetLocked(true);
    Bag().ForceAddItem(item);
  }
  void Earn() {
    // Sets the gold instead of adding to it. Half of the time there is plenty, otherwise less than
    // 9000, so that presses also fail for lack of money.
    Own().SetCurrency(CurrencyType::Gold, Roll(2) == 0 ? 3'000'000 : Roll(9000));
    Own().SetCurrency(CurrencyType::Crystals, Roll(9000));
  }
  void ThrowAway() {
    for (const auto& item : Bag().GetItems()) {
      if (Roll(3) == 0) item->Destroy();
    }
  }
  // Between 0 and 0.08 seconds, so that later moves often meet an unfinished animation.
  void LetTimePass() { Run(0.02 * Roll(5)); }
  void Leave() {
    CharCanvasManager::Instance()->Close();
    // The moves that use the workbench check for null, so they do nothing until another one is
    // opened.
    bench = nullptr;
  }

  // Returns a number from 0 to limit - 1, so it can serve as an index. The limit must not be 0.
  int Roll(std::size_t limit) { return random->Next(static_cast<int>(limit)); }

  // Empty until the test has determined the seed. Roll must not be called earlier.
  std::optional<engine::SeededRandom> random;
  std::string opened;
  engine::Ref<Table> table;
  engine::Ref<RecipeBase> recipe;
  // Counts the successful deals by panel name, and those of the rings as "ring".
  std::map<std::string, int> deals;
};

constexpr int parts = 4;
INSTANTIATE_TEST_SUITE_P(Part, FairDeals, testing::Range(0, parts));

TEST_P(FairDeals, EachWorkbenchChangesExactlyWhatItShows) {
  struct Move {
    const char* name;
    void (FairDeals::*play)();
    // How often the move is put into the list to draw from. The weights add up to 128, so "work"
    // comes in 30 of 128 draws.
    int weight;
  };
  static constexpr Move moves[] = {{"open", &FairDeals::Open, 10},
                                   {"choose", &FairDeals::Choose, 5},
                                   {"fill", &FairDeals::Fill, 25},
                                   {"drop anything", &FairDeals::DropAnything, 10},
                                   {"move the slider", &FairDeals::MoveSlider, 5},
                                   {"work", &FairDeals::Work, 30},
                                   {"upgrade a ring", &FairDeals::UpgradeRing, 3},
                                   {"find", &FairDeals::Find, 25},
                                   {"earn", &FairDeals::Earn, 8},
                                   {"throw away", &FairDeals::ThrowAway, 3},
                                   {"let time pass", &FairDeals::LetTimePass, 2},
                                   {"leave", &FairDeals::Leave, 2}};
  std::vector<const Move*> drawn;
  for (const Move& move : moves) drawn.insert(drawn.end(), move.weight, &move);

  // A failure prints its seed. To repeat the same moves, pass --gtest_random_seed=SEED.
  int seed = GTEST_FLAG_GET(random_seed);
  if (seed == 0) seed = static_cast<int>(std::random_device()() % 99'999 + 1);
  // Each part gets its own seed, but the trace prints the common one. To repeat a failure, the
  // same part has to run with it.
  random.emplace(seed + GetParam());
  player->Levels().SetLvl(30);
  const int rounds = engine::Rounds(20'000 / parts);
  // Go on until each workbench has been used successfully. That seldom takes longer than the
  // planned rounds.
  for (int i = 0; i < rounds || (deals.size() < 8 && i < 5 * rounds); ++i) {
    const Move& move = *drawn[static_cast<std::size_t>(Roll(drawn.size()))];
    SCOPED_TRACE("seed " + std::to_string(seed) + ", move " + std::to_string(i) + ": " + move.name);
    (this->*move.play)();
    // An ASSERT in a move leaves only that move, so the loop has to stop by itself.
    if (HasFatalFailure()) return;
  }
  // Seven different panels and the ring upgrade make 8.
  EXPECT_EQ(deals.size(), 8);
}

}  // namespace
}  // namespace game
