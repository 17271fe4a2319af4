/*
 * Measures how much each kind of smith's work changes a gear score, and prints averages by level.
 * A Trial sets the hero's level, picks one random line of gear for the class, and lets Run try
 * more levels, repair, enchantment, recipes and upgrades in turn; the results gather in one list.
 * TrySmith runs a single Trial. PrintSmith repeats that with one hero at several levels, adds up
 * the results by service and level, and divides by their count when it prints.
 */
#include "game/devtools/tables/Smith.h"

#include <algorithm>
#include <cstdio>
#include <map>

#include "engine/App.h"
#include "engine/content/Assets.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/devtools/tables/TrialHeroes.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/trade/recipes/EquipmentRecipes.h"
#include "game/trade/recipes/JewelleryUpgrader.h"
#include "game/trade/recipes/Recipe.h"

namespace game {
namespace {

using Pieces = std::vector<std::shared_ptr<EquipmentItem>>;

class Trial {
 public:
  Trial(engine::App& ownApp, Player& ownHero, int ownLvl)
      : app(ownApp), hero(ownHero), lvl(ownLvl) {
    // One line serves the whole trial. Only recipes and upgrades that name their own item bring in
    // other kinds of gear.
    const auto lines = GearLinesOf(hero.Class());
    line = GetRandomElement(lines);
    hero.Levels().SetLvl(lvl);
  }

  std::vector<SmithsWork> Run() {
    TryLevels();
    TryRepair();
    for (int step : {1, 3, 5, 10}) TryEnchantment(step);
    auto& assets = app.world.Get<engine::Assets>();
    // Both loops read the same folder, but the types need different handling: a RecipeBase gets
    // its ingredients placed, while an UpgradeRecipe makes its result directly from one piece.
    for (const auto& recipe : assets.GetAll<RecipeBase>("recipes")) TryRecipe(*recipe);
    for (const auto& recipe : assets.GetAll<UpgradeRecipe>("recipes")) TryUpgrade(*recipe);
    return std::move(done);
  }

 private:
  ItemContainer& Bag() { return PlayerItems::Of(hero).Inventory(); }

  void TryLevels() {
    constexpr int levels = 5;
    // At level 5 the earlier piece would have level 0, so this service starts at level 6, with a
    // piece raised from 1 to 6. In PrintSmith the cells for levels 1 and 5 therefore stay blank.
    if (lvl <= levels) return;
    const auto piece = MakeGear(line, "epic", lvl - levels);
    const float before = piece->GetTotalGearScore();
    piece->SetLvl(lvl);
    done.push_back({"five levels more", "", before, piece->GetTotalGearScore()});
  }

  // A broken piece has no effect, so its score before the repair counts as zero.
  void TryRepair() {
    const auto piece = MakeGear(line, "epic", lvl);
    done.push_back({"repair", "", 0, piece->GetTotalGearScore()});
  }

  // Starts from a new piece each time, so +10 is measured against gear as MakeGear returns it and
  // not on top of +5.
  void TryEnchantment(int step) {
    const auto piece = MakeGear(line, "epic", lvl);
    const float before = piece->GetTotalGearScore();
    piece->SetEnchant(step);
    done.push_back({"enchanted, +" + std::to_string(step), "", before, piece->GetTotalGearScore()});
  }

  void TryRecipe(const RecipeBase& recipe) {
    Pieces used;
    RecipeBase::Placed placed;
    // A piece of gear goes into both lists, because its score is needed later. Anything else is a
    // material and is placed in the required amount.
    for (const auto& ingredient : recipe.GetIngredients()) {
      const auto piece = FindFor(*ingredient);
      if (piece) used.push_back(piece);
      placed.push_back(piece ? piece : GetThings(*ingredient));
    }
    const auto made = std::dynamic_pointer_cast<EquipmentItem>(recipe.TryCraft(placed, Bag()));
    for (const auto& item : Bag().GetItems()) Bag().RemoveItem(*item);
    // Null means that nothing was crafted or that the product isn't gear. Neither has a score to
    // compare, so the recipe adds no result.
    if (!made) return;
    float before = 0;
    // With pieces that score 80, 95 and 90, "before" is 95.
    for (const auto& each : used) before = std::max(before, scores[each.get()]);
    if (used.empty()) before = FindLike(*made)->GetTotalGearScore();
    // Only pieces of gear are counted here, not materials. Three pieces make it "three in one",
    // none "made new", and any other number falls to the last case.
    const std::string service = used.size() == 3 ? "three in one, " + made->Rarity()->Name()
                                : used.empty()   ? "made new, " + made->Rarity()->Name()
                                                 : "a piece with a name";
    done.push_back({service, recipe.key, before, made->GetTotalGearScore()});
  }

  // Returns null for an ingredient that isn't gear, which tells TryRecipe to call GetThings
  // instead.
  std::shared_ptr<EquipmentItem> FindFor(const IIngredient& ingredient) {
    std::shared_ptr<EquipmentItem> piece;
    if (auto* any = dynamic_cast<const InheritedEquipmentIngredient*>(&ingredient)) {
      // MakeGear wants the bare rarity, so the folder is cut off: "items/rarities/epic" becomes
      // "epic".
      piece = MakeGear(line, any->Rarity()->key.substr(std::string("items/rarities/").size()), lvl);
    } else if (auto* one = dynamic_cast<const Ingredient*>(&ingredient)) {
      auto* asset = dynamic_cast<const EquipmentItemBase*>(one->Asset());
      // A named piece isn't lowered beneath its asset's level: an asset of level 20 stays at 20 in
      // a trial at level 10.
      if (asset) piece = asset->GetItemInstanceT(), piece->SetLvl(std::max(lvl, asset->Lvl()));
    }
    // The key is an address, so the piece has to live until its score is read; the list "used" in
    // TryRecipe sees to that. A later piece at the same address overwrites the entry.
    if (piece) scores[piece.get()] = piece->GetTotalGearScore();
    return piece;
  }

  static std::shared_ptr<ItemInstance> GetThings(const IIngredient& ingredient) {
    // The cast is to a reference, so another kind of ingredient throws std::bad_cast.
    auto things = dynamic_cast<const Ingredient&>(ingredient).Asset()->GetItemInstance();
    things->SetAmount(ingredient.RequiredAmount());
    return things;
  }

  static std::shared_ptr<EquipmentItem> FindLike(const EquipmentItem& made) {
    auto found = made.ItemAssetT().GetItemInstanceT();
    found->SetLvl(made.Lvl());
    return found;
  }

  void TryUpgrade(const UpgradeRecipe& recipe) {
    const auto piece =
        std::dynamic_pointer_cast<EquipmentItem>(recipe.TargetItemAsset()->GetItemInstance());
    // Skips targets that aren't gear, and those above the hero's level. The rest are raised to
    // that level before the upgrade.
    if (!piece || piece->Lvl() > lvl) return;
    piece->SetLvl(lvl);
    const auto better = std::dynamic_pointer_cast<EquipmentItem>(recipe.MakeResult(*piece));
    done.push_back({"a better ring or amulet", recipe.key, piece->GetTotalGearScore(),
                    better->GetTotalGearScore()});
  }

  engine::App& app;
  Player& hero;
  int lvl;
  std::string line;
  // The gear scores of the pieces that a recipe uses up, noted before the recipe is used.
  std::map<const EquipmentItem*, float> scores;
  std::vector<SmithsWork> done;
};

}  // namespace

// The hero stays at this level afterwards.
std::vector<SmithsWork> TrySmith(engine::App& app, Player& hero, int lvl) {
  return Trial(app, hero, lvl).Run();
}

void PrintSmith(engine::App& app) {
  constexpr int rounds = 60;
  constexpr int levels[] = {1, 5, 10, 15, 20, 30, 45, 70, 100, 150, 200};
  struct Sum {
    double before = 0, after = 0;
    int count = 0;
  };
  // Recipes with the same service name share a Sum, so a count can be higher than the number of
  // rounds.
  std::map<std::string, std::map<int, Sum>> services;
  Player& hero = MakeHero(app, "warrior", 1);
  for (int lvl : levels) {
    for (int i = 0; i < rounds; ++i) {
      for (const SmithsWork& each : TrySmith(app, hero, lvl)) {
        Sum& sum = services[each.service][lvl];
        sum.before += each.before, sum.after += each.after, ++sum.count;
      }
    }
  }
  hero.Object().Destroy();
  std::printf("How good gear is before the smith's work, and after it, at level\n\n%-26s", "");
  // Each level takes 13 characters, the 7 for "before" plus the 6 for "after" below.
  for (int lvl : levels) std::printf("%13d", lvl);
  for (const auto& [service, sums] : services) {
    std::printf("\n%-26s", service.c_str());
    for (int lvl : levels) {
      const auto sum = sums.find(lvl);
      // A service without results at this level gets a blank cell, which keeps the columns
      // aligned. An entry that exists has a count of at least 1, so the division below is never by
      // zero.
      if (sum == sums.end()) {
        std::printf("%13s", "");
      } else {
        const auto& [before, after, count] = sum->second;
        std::printf("%7.0f%6.0f", before / count, after / count);
      }
    }
  }
  std::printf("\n");
}

}  // namespace game
