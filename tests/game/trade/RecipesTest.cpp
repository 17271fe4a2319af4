// Tests recipes and upgrades. They must never use up ingredients without giving a result.
#include "game/core/Seeds.h"
#include "game/items/kinds/GemItem.h"
#include "game/trade/deprecated/Furnace.h"
#include "game/trade/recipes/EquipmentRecipes.h"
#include "game/trade/recipes/JewelleryUpgrader.h"
#include "game/trade/recipes/Recipe.h"
#include "game/trade/recipes/Table.h"
#include "tests/game/items/GearTest.h"

namespace game {
namespace {

// Shared fixture for crafting tests, with a rare sword as the usual ingredient and epic swords as
// possible results. The helpers add assets under "test/", put items into the player's bag and turn
// bonuses into comparable text.
class Recipes : public GearTest {
 protected:
  using Placed = RecipeBase::Placed;

  Recipes() {
    AddGear("sword", "'randomModifiersAsset': 'test/many'", "rare");
    // The epic swords have levels 5, 5 and 9. With ingredients of level 6, two of them tie and one
    // is too high, so a test can see how a recipe chooses.
    AddGear("sword_5",
            "'lvl': 5, 'randomModifiersAsset': 'test/many', "
            "'mainStatModifierBases': ['test/modifiers/armor']",
            "epic");
    AddGear("sword_5_too", "'lvl': 5, 'randomModifiersAsset': 'test/many'", "epic");
    AddGear("sword_9", "'lvl': 9, 'randomModifiersAsset': 'test/many'", "epic");
    AddItem("ruby", "GemItemBase",
            "'statModifiers': [{'statName': 'test/stats/Damage', 'value': 1}]");
    // Must come after the items are added. A test that adds more gear and wants recipes to find it
    // calls this again.
    itemFiles.Initialize();
  }

  // The name is given without "test/", but JSON that refers to the asset needs the full path.
  template <class T>
  const T& Add(const std::string& name, const std::string& json) {
    AddContent("test/" + name, json);
    return *assets.Get<T>("test/" + name);
  }
  // Returns the same instance that was handed to the bag, so a test can watch its amount change
  // while recipes use it.
  std::shared_ptr<ItemInstance> Give(const std::string& id, int amount = 1) {
    auto item = Make(id, amount);
    Bag().ForceAddItem(item);
    return item;
  }
  // Only for ids of equipment: for other items the cast gives null, and setting the level would
  // fail.
  std::shared_ptr<EquipmentItem> GiveGear(const std::string& id, int lvl = 1) {
    auto item = std::dynamic_pointer_cast<EquipmentItem>(Give(id));
    item->SetLvl(lvl);
    return item;
  }
  // Takes away the empty slots only. A stack that is already in the bag can still grow, which
  // matters for results that stack.
  void FillBag() {
    while (Bag().FindEmptySlot()) Give("relic");
  }
  // Writes the id and strength of the bonuses, main ones first, such as "sharper 99, ". Equal
  // texts mean the same bonuses with the same strengths in the same order.
  static std::string Modifiers(const EquipmentItem& item) {
    std::string all;
    for (const auto* list :
         {&item.Stats().mainStatModifiers, &item.Stats().additionalStatModifiers}) {
      for (const auto& each : *list) {
        all += each.GetData().id + " " + std::to_string(each.GetData().per) + ", ";
      }
    }
    return all;
  }
  // The length of the actions is part of the asset's name, so recipes with different actions don't
  // replace each other: no action gives "bow0", 'SetPlayerLevel' gives "bow28". Two action texts
  // of equal length would share a name.
  const Recipe& BowOfSword(const std::string& actions = "") {
    return Add<Recipe>("recipes/bow" + std::to_string(actions.size()),
                       "{'$class': 'Recipe', 'result': {'itemBase': 'test/bow', 'amount': 1}, "
                       "'requiredComponents': [{'itemBase': 'test/sword', 'amount': 1}, "
                       "{'itemBase': 'test/arrow', 'amount': 3}], "
                       "'actions': [" +
                           actions + "]}");
  }
};

TEST_F(Recipes, IngredientsAreKeptWhenTheResultFindsNoRoom) {
  const Recipe& bow = BowOfSword();
  Placed placed{GiveGear("sword"), Give("arrow", 5)};
  FillBag();
  // The sword's own slot doesn't count as room, although crafting would empty it. The check for
  // room therefore has to come before the ingredients are taken.
  EXPECT_FALSE(bow.TryCraft(placed, Bag()));
  EXPECT_EQ(warnings.Last(), "InventoryIsFull");
  EXPECT_EQ(Bag().GetAmount(Asset("sword")), 1);
  EXPECT_EQ(placed[1]->Amount(), 5);

  // When the bag is full, a result that can join a stack in the bag must still be possible.
  const auto& arrows = Add<Recipe>(
      "arrows", R"({'$class': 'Recipe', 'result': {'itemBase': 'test/arrow', 'amount': 9},
                     'requiredComponents': [{'itemBase': 'test/sword', 'amount': 1}]})");
  EXPECT_TRUE(arrows.TryCraft({placed[0]}, Bag()));
  // The nine new arrows join the five that were there, and the sword is used up.
  EXPECT_EQ(placed[1]->Amount(), 14);
  // The arrow recipe has freed the first sword's slot. The new sword takes it, so the bag is full
  // again and the bow is refused until a slot is emptied.
  const Placed again{GiveGear("sword"), placed[1]};
  EXPECT_FALSE(bow.TryCraft(again, Bag()));
  Bag().Slots()[5].RemoveItem();
  EXPECT_TRUE(bow.TryCraft(again, Bag()));
  // 14 arrows less the 3 that the bow needs.
  EXPECT_EQ(placed[1]->Amount(), 11);
  EXPECT_EQ(Bag().GetAmount(Asset("sword")), 0);
}

TEST_F(Recipes, ARecipeNeedsAllItsIngredients) {
  const Recipe& bow = BowOfSword();
  auto sword = GiveGear("sword");
  // Items are matched to the required components by position, so the right items in the wrong
  // order fail too, as do missing, null and too small ones. The first case names its type because
  // the compiler can't deduce the type of the list from nested braces.
  for (const Placed& placed : {Placed{},
                               {sword},
                               {sword, nullptr},
                               {sword, Make("arrow", 2)},
                               {Make("arrow", 3), sword},
                               {nullptr, Make("arrow", 3)}}) {
    EXPECT_FALSE(bow.TryCraft(placed, Bag()));
  }
  EXPECT_EQ(Bag().GetAmount(Asset("sword")), 1);
}

TEST_F(Recipes, ARecipeCanKeepThePropertiesOfAnIngredient) {
  // The player's level differs from the sword's level of 12, so the two actions below can't be
  // mistaken for each other.
  player->Levels().SetLvl(40);
  auto sword = GiveGear("sword", 12);
  sword->SetEnchant(3);
  sword->GemContainer().TryAddSocket();
  sword->GemContainer().Sockets()[0].TryInsertItem(Make("ruby"));
  const Placed placed{sword, Give("arrow", 9)};
  // With this action, the bow takes over the enchantment and the gem as well as the level.
  auto made = std::dynamic_pointer_cast<EquipmentItem>(
      BowOfSword("{'$class': 'SetIngradientLevel'}").TryCraft(placed, Bag()));
  ASSERT_TRUE(made);
  EXPECT_EQ(made->ItemAsset().Id(), "bow");
  EXPECT_EQ(made->Lvl(), 12);
  EXPECT_EQ(made->Enchantment(), 3);
  EXPECT_TRUE(made->GemContainer().Sockets()[0].InsertedItem());
  // The gem has moved into the bow. A ruby in the bag would mean that it was given back or
  // doubled.
  EXPECT_EQ(Bag().GetAmount(Asset("ruby")), 0);

  // The first bow took 3 of the 9 arrows, so the same stack is enough for a second one.
  auto young =
      BowOfSword("{'$class': 'SetPlayerLevel'}").TryCraft({GiveGear("sword"), placed[1]}, Bag());
  EXPECT_EQ(std::dynamic_pointer_cast<EquipmentItem>(young)->Lvl(), 40);
}

// Adds recipes that turn three rare pieces into one piece of a chosen rarity.
class Heirlooms : public Recipes {
 protected:
  // The text in more holds further ingredients and must begin with a comma. Its length is part of
  // the asset's name, which keeps the epic recipe with dust apart from the one without.
  const InheritedEquipmentRecipe& To(const std::string& rarity, const std::string& more = "") {
    // This text stops inside the path of the rarity, so the name of a rarity, the closing quote
    // and the braces must follow it.
    const std::string piece =
        "'any': {'icon': 'any', 'subrarity': 'items/subrarities/Normal', 'rarity': "
        "'items/rarities/";
    const std::string rare = "{'$class': 'InheritedEquipmentIngredient', " + piece + "rare'}}";
    return Add<InheritedEquipmentRecipe>(rarity + std::to_string(more.size()),
                                         "{'$class': 'InheritedEquipmentRecipe', 'ingredients': [" +
                                             rare + ", " + rare + ", " + rare + more +
                                             "], 'equipmentResult': {" + piece + rarity + "'}}}");
  }
  std::shared_ptr<EquipmentItem> MakeGearOf(const ItemInstance& item) {
    return std::dynamic_pointer_cast<EquipmentItem>(
        std::const_pointer_cast<Item>(item.shared_from_this()));
  }
};

TEST_F(Heirlooms, TheSameThreePiecesAlwaysGiveTheSameResult) {
  const Placed three{GiveGear("sword", 6), GiveGear("sword", 6), GiveGear("sword", 6)};
  auto& sockets = dynamic_cast<EquipmentItem&>(*three[0]).GemContainer();
  sockets.TryAddSocket();
  sockets.Sockets()[0].TryInsertItem(Make("ruby"));
  std::string first;
  for (int i = 0; i < 3; ++i) {
    Placed copies;
    // Crafting uses up its ingredients, so each round works on clones and the originals remain for
    // the last recipe. The clones are never put into the bag.
    for (const auto& each : three) {
      copies.push_back(std::static_pointer_cast<ItemInstance>(each->Clone()));
    }
    auto heir = std::dynamic_pointer_cast<EquipmentItem>(To("epic").TryCraft(copies, Bag()));
    ASSERT_TRUE(heir);
    // Of all swords of this rarity, the recipe makes the one with the highest level that isn't
    // above that of the ingredients. If several have that level, it makes the first.
    EXPECT_EQ(heir->ItemAsset().Id(), "sword_5");
    // The base sword has level 5, but the result gets level 6 from the ingredients.
    EXPECT_EQ(heir->Lvl(), 6);
    // An epic result has three additional bonuses, while the rare one below has two.
    EXPECT_EQ(heir->Stats().additionalStatModifiers.size(), 3);
    // The result has as many main modifiers as equipment that the player finds.
    EXPECT_EQ(heir->Stats().mainStatModifiers.size(), 1);
    if (i == 0) first = Modifiers(*heir);
    EXPECT_EQ(Modifiers(*heir), first);
  }
  auto equal = std::dynamic_pointer_cast<EquipmentItem>(To("rare").TryCraft(three, Bag()));
  ASSERT_TRUE(equal);
  EXPECT_EQ(equal->Stats().additionalStatModifiers.size(), 2);
  // The three original swords are gone. The one that is counted is the new rare piece, which is a
  // "sword" itself.
  EXPECT_EQ(Bag().GetAmount(Asset("sword")), 1);
  // Here gems go back to the bag instead of into the result. Three rounds with clones and one with
  // the originals return one ruby each.
  EXPECT_EQ(Bag().GetAmount(Asset("ruby")), 4);
}

TEST_F(Heirlooms, ThreePiecesOfTheSameTypeAreNeeded) {
  AddItem("cap", "EquipmentItemBase",
          "'equipmentType': 'items/equipment_types/helmet', "
          "'requiredClasses': 'characters/classes/all'",
          "rare");
  AddGear("old_sword", "'version': 'V3_Legacy'", "rare");
  // The constructor has already run this, before the cap and the old sword were added.
  itemFiles.Initialize();
  const auto& recipe = To("epic");
  const Placed two{GiveGear("sword", 9), GiveGear("sword", 9)};
  // The cap is a helmet, and the old sword is set apart by its version although it is rare like
  // the others.
  for (const char* third : {"bow", "cap", "old_sword", "relic"}) {
    EXPECT_FALSE(recipe.IsAvailable({two[0], two[1], Make(third)})) << third;
  }
  EXPECT_FALSE(recipe.IsAvailable({two[0], two[1], nullptr}));
  EXPECT_TRUE(recipe.IsAvailable({two[0], two[1], Make("sword")}));
  // This recipe needs dust as its fourth ingredient, so a fourth piece of equipment doesn't fit.
  const auto& dear =
      To("epic", ", {'$class': 'Ingredient', 'item': {'itemBase': 'test/dust', 'amount': 2}}");
  EXPECT_TRUE(dear.IsAvailable({two[0], two[1], Make("sword"), Make("dust", 2)}));
  EXPECT_FALSE(dear.IsAvailable({two[0], two[1], Make("sword"), Make("sword")}));
  // There is no legendary sword, so this recipe has no possible result.
  EXPECT_FALSE(To("legendary").TryCraft({two[0], two[1], GiveGear("sword")}, Bag()));
  // The failed craft has used up none of the three swords.
  EXPECT_EQ(Bag().GetAmount(Asset("sword")), 3);
}

TEST_F(Recipes, ARandomPieceStaysTheSameUntilItIsMade) {
  // The dust needed is 6 times the whole part of level.factor. For 0.9 that is 0, so an empty
  // place is accepted. For 2.9 it is 2 * 6 = 12, and an empty place no longer suffices.
  const auto& recipe = Add<RandomEquipmentRecipe>("recipes/random", R"({
      '$class': 'RandomEquipmentRecipe', 'seedKey': 'EpicEquipmentCraftSeed', 'goldPrice': 50,
      'substanceAsset': 'test/dust', 'substanceBaseAmount': 6,
      'equipmentResult': {
        'any': {'icon': 'any', 'rarity': 'items/rarities/epic',
                'subrarity': 'items/subrarities/Normal'},
        'EquipmentType': 'items/equipment_types/bow',
        'RequiredClasses': 'characters/classes/all'}})");
  player->Levels().SetLvl(8);
  level.factor = 0.9f;
  EXPECT_TRUE(recipe.IsAvailable({nullptr}));
  level.factor = 2.9f;
  EXPECT_EQ(recipe.GetIngredients()[0]->RequiredAmount(), 12);
  EXPECT_FALSE(recipe.IsAvailable({nullptr}));

  Seeds::SetSeed("EpicEquipmentCraftSeed", 7);
  const Placed placed{Give("dust", 30)};
  FillBag();
  auto make = [&] {
    return std::dynamic_pointer_cast<EquipmentItem>(recipe.TryCraft(placed, Bag()));
  };
  // A refused craft must leave both the seed and the dust alone. If it moved the seed on, a player
  // with a full bag could try again and again until a better piece came up.
  EXPECT_FALSE(make());
  EXPECT_EQ(Seeds::GetSeed("EpicEquipmentCraftSeed"), 7);
  EXPECT_EQ(placed[0]->Amount(), 30);
  // Builds the piece that the refused craft would have given, from seed 7 and the player's level
  // of 8. The piece made later must have the same seed and bonuses.
  engine::SeededRandom seventh(7);
  const EquipmentItem refused(dynamic_cast<const EquipmentItemBase&>(Asset("sword_5")), 8,
                              &seventh);

  // Two crafts follow, and each needs a slot for its piece.
  for (int i = 1; i <= 2; ++i) Bag().Slots()[static_cast<std::size_t>(i)].RemoveItem();
  auto made = make();
  ASSERT_TRUE(made);
  EXPECT_EQ(made->ItemAsset().Id(), "sword_5");
  EXPECT_EQ(made->Lvl(), 8);
  EXPECT_EQ(made->GetSeed(), refused.GetSeed());
  EXPECT_EQ(Modifiers(*made), Modifiers(refused));
  // 30 - 12 = 18, which is enough for one more piece. Each success also moves the seed on by one,
  // from 7 to 8 and then to 9.
  EXPECT_EQ(placed[0]->Amount(), 18);
  EXPECT_EQ(Seeds::GetSeed("EpicEquipmentCraftSeed"), 8);
  ASSERT_TRUE(make());
  EXPECT_EQ(Seeds::GetSeed("EpicEquipmentCraftSeed"), 9);
}

TEST_F(Recipes, ATableOffersWhatThePlayersClassCanUse) {
  // Puts one recipe into the folder that the three groups below take their elements from.
  BowOfSword();
  const std::string group = "'name': 'any', 'elements': 'test/recipes'";
  Add<RecipeGroup>("groups/all", "{'$class': 'RecipeGroup', " + group + "}");
  for (const char* of : {"for_archers", "for_mages"}) {
    Add<ClassRecipeGroup>(std::string("groups/") + of,
                          "{'$class': 'ClassRecipeGroup', 'requiredClasses': 'characters/classes/" +
                              std::string(of) + "', " + group + "}");
  }
  const auto& table = Add<Table>("table", R"({'$class': 'Table', 'groups': ['test/groups/for_mages',
                      'test/groups/all', 'test/groups/for_archers']})");
  std::string offered;
  // The first 12 characters of a key are "test/groups/". What remains shows that the table keeps
  // its own order and leaves out the group for mages.
  for (const auto& each : table.GetGroups(*player)) offered += each->key.substr(12) + " ";
  EXPECT_EQ(offered, "all for_archers ");
}

// Adds an upgrade from "sword" to "sword_5", which costs another sword, three arrows and ten gold.
class Upgrades : public Recipes {
 protected:
  Upgrades() {
    AddContent("test/upgrades/one", R"({'$class': 'UpgradeRecipe', 'bound': true,
        'targetItemAsset': 'test/sword', 'resultItemAsset': 'test/sword_5',
        'ingredientAssets': [{'itemBase': 'test/sword', 'amount': 1},
                             {'itemBase': 'test/arrow', 'amount': 3},
                             {'itemBase': 'test/gold', 'amount': 10}]})");
    // The upgrade table is a folder. The recipe has to be in it before Initialize reads the table.
    AddContent("test/upgrader", "{'$class': 'JewelleryUpgrader', 'upgradeTable': 'test/upgrades'}");
    upgrader = assets.Get<JewelleryUpgrader>("test/upgrader");
    upgrader->Initialize();
    // Gold is listed as an ingredient but is paid from the wallet. This is exactly enough for one
    // upgrade.
    Bag().Wallet().SetCurrency(CurrencyType::Gold, 10);
  }

  engine::Ref<JewelleryUpgrader> upgrader;
};

// An upgrade turns a piece into a better one, with better bonuses. The new piece has the old one's
// enchantment and gems. It also has the old one's level, unless it needs a higher level.
TEST_F(Upgrades, TheUpgradedPieceKeepsItsProperties) {
  struct Case {
    int lvl, then;
  };
  // "sword_5" needs level 5, so a sword of level 1 is raised to 5, while levels 5 and 33 stay as
  // they are.
  for (const Case& each : {Case{1, 5}, {5, 5}, {33, 33}}) {
    auto sword = GiveGear("sword");
    // This second sword is the ingredient. The first one is the piece to upgrade and can't pay for
    // itself.
    Give("sword");
    Give("arrow", 3);
    Bag().Wallet().SetCurrency(CurrencyType::Gold, 10);
    // This is a copy, so the changes reach the sword only through SetDataT.
    EquipmentItemData data = sword->GetDataT();
    data.lvl = each.lvl;
    data.enchantment = 3;
    data.lvlsInc = each.lvl / 3;
    data.lvlInv = 70;
    data.additionalModifiersData = {{"harder", 40}, {"sharper", 99}};
    sword->SetDataT(data);
    sword->GemContainer().TryAddSocket();
    sword->GemContainer().Sockets()[0].TryInsertItem(Make("ruby"));

    const auto better =
        std::dynamic_pointer_cast<EquipmentItem>(upgrader->TryUpgrade(sword, *player));
    ASSERT_TRUE(better);
    EXPECT_EQ(better->Lvl(), each.then);
    // Whole division gives 0, 1 and 11. Raising level 1 to the required 5 doesn't count as an
    // increase, so the first case stays at 0.
    EXPECT_EQ(better->LvlsIncreased(), each.lvl / 3);
    EXPECT_EQ(better->LvlInvested(), 70);
    EXPECT_EQ(better->Enchantment(), 3);
    EXPECT_TRUE(better->GemContainer().Sockets()[0].InsertedItem());
    EXPECT_EQ(Bag().GetAmount(Asset("ruby")), 0);
    for (const auto& modifier : better->Stats().additionalStatModifiers) {
      // The upgrade lifts a bonus of 40 to 60, but 99 stops at 100.
      EXPECT_EQ(modifier.Per(), modifier.GetData().id == "harder" ? 60 : 100);
    }
  }
}

// An upgrade changes the piece that the player has chosen. It uses up other pieces of the same kind
// only as ingredients, and never those that are locked or blocked.
TEST_F(Upgrades, TheChosenPieceIsTheOneThatChanges) {
  auto kept = GiveGear("sword");
  kept->SetLocked(true);
  auto held = GiveGear("sword");
  held->Block([] {});
  auto chosen = GiveGear("sword");
  Give("arrow", 4);
  // Three swords are in the bag, but one is locked, one is blocked and one is the chosen piece, so
  // none is left as an ingredient.
  EXPECT_EQ(JewelleryUpgrader::CountFor(*chosen, Asset("sword"), *player), 0);
  EXPECT_FALSE(upgrader->TryUpgrade(chosen, *player));
  auto spare = GiveGear("sword");
  // The lock protects a sword from being used up, but the player may still upgrade that sword
  // itself.
  EXPECT_TRUE(upgrader->CanUpgrade(kept.get(), *player));

  auto better = upgrader->TryUpgrade(chosen, *player);
  ASSERT_TRUE(better);
  EXPECT_TRUE(better->Bound());
  // The chosen sword has become "sword_5", the spare one is used up, and 4 - 3 = 1 arrow remains.
  EXPECT_EQ(Show(Bag()), "sword 1, sword 1, sword_5 1, arrow 1");
  EXPECT_TRUE(Bag().Contains(*kept) && Bag().Contains(*held));
  EXPECT_EQ(Bag().Wallet().Gold(), 0);
  // No recipe has "sword_5" as its target.
  EXPECT_FALSE(upgrader->IsUpgradable(better.get()));
}

TEST_F(Upgrades, LockedGearCanBeUpgradedWithLockedMaterials) {
  auto kept = GiveGear("sword");
  kept->SetLocked(true);
  Give("sword");
  Give("arrow", 3)->SetLocked(true);
  // Locked materials count here because the piece to upgrade is locked too. For an unlocked piece,
  // a locked sword wasn't counted.
  EXPECT_EQ(JewelleryUpgrader::CountFor(*kept, Asset("arrow"), *player), 3);
  const auto better = upgrader->TryUpgrade(kept, *player);
  ASSERT_TRUE(better);
  EXPECT_TRUE(better->Locked());
  EXPECT_EQ(Show(Bag()), "sword_5 1");
}

TEST_F(Upgrades, TwoRecipesForOneItemAreAnError) {
  // This recipe lands in the same folder as the first and has the same target, so the upgrader
  // couldn't tell which result is meant.
  AddContent("test/upgrades/two", R"({'$class': 'UpgradeRecipe',
      'targetItemAsset': 'test/sword', 'resultItemAsset': 'test/sword_9'})");
  AddContent("test/upgrader2", "{'$class': 'JewelleryUpgrader', 'upgradeTable': 'test/upgrades'}");
  EXPECT_THROW(assets.Get<JewelleryUpgrader>("test/upgrader2")->Initialize(), std::runtime_error);
}

// Three pieces that burn for two seconds each. The temperature depends on how many are left (300,
// 200, 100), which lets a test tell which piece is burning.
struct Coal : IFuelItem {
  int left = 3;
  float seconds = 2;
  int Temperature() const override { return 100 * left; }
  float Duration() const override { return seconds; }
  int Amount() const override { return left; }
  void Use() override { --left; }
};

TEST_F(Recipes, AFurnaceBurnsPieceByPiece) {
  Firebox fire;
  struct Log : engine::Tracked {
    float left = 0;
    void Set(float now, float) { left = now; }
  } log;
  fire.FuelDurationChangedEvent.Add(&log, &Log::Set);
  fire.SetFuel(std::make_shared<Coal>());
  fire.Activate();
  // One long step must burn through several pieces: after 5 of the 6 seconds, the third has one
  // second left.
  fire.Simulate(5);
  EXPECT_FLOAT_EQ(log.left, 1);
  // A piece is taken from the fuel when it starts to burn, so none is left although the fire is
  // still hot. Its temperature of 100 was read before it was taken.
  EXPECT_FALSE(fire.HasFuel());
  EXPECT_EQ(fire.Temperature(), 100);
  fire.Simulate(1);
  EXPECT_EQ(fire.Temperature(), 0);
}

TEST_F(Recipes, TheResultDependsOnTheTemperature) {
  std::vector<FurnaceRecipe> recipes(1);
  recipes[0].itemAsset = itemFiles.TryGetItemBase("arrow");
  // The first range that fits decides. At 300 both fit, and dust is listed first. At 200 only the
  // relic fits, and at 100 neither does.
  recipes[0].heatingTime = 1;
  recipes[0].possibleResults = {{250, 350, itemFiles.TryGetItemBase("dust")},
                                {150, 350, itemFiles.TryGetItemBase("relic")}};
  Firebox fire;
  ItemBag bag;
  struct Log : engine::Tracked {
    std::string names;
    void Add(const ItemBag::Items& items) { names += items.back()->Name() + " "; }
  } log;
  bag.ChangedEvent.Add(&log, &Log::Add);
  Heater heater(recipes, fire, bag);
  std::shared_ptr<ItemInstance> before;
  auto arrows = Make("arrow", 9);
  EXPECT_TRUE(heater.TryPlaceHeatable(arrows, before));
  // No recipe heats dust. The refusal must leave the arrows in their place.
  EXPECT_FALSE(heater.TryPlaceHeatable(Make("dust"), before));
  EXPECT_TRUE(heater.HasTargetItem());

  fire.SetFuel(std::make_shared<Coal>());
  fire.Activate();
  // The fire moves first, so the heater works with the temperature of the same step. Sixty steps
  // cover the six seconds that the coal lasts.
  for (int i = 0; i < 60; ++i) {
    fire.Simulate(0.1f);
    heater.Simulate(0.1f);
  }
  // At the lowest temperature no result is possible, and the pieces are lost.
  EXPECT_EQ(log.names, "dust relic relic ");
  EXPECT_EQ(arrows->Amount(), 4);
}

}  // namespace
}  // namespace game
