/*
 * Makes equipment from seeded random numbers, so that equal inputs give an equal piece. One recipe
 * pools the bonuses of three placed pieces, shuffles them and lets one of the three decide the
 * type, classes and level of the result; its seed is the sum of their seeds. The other reads a
 * stored seed, which moves on once a piece has been made. Both pick the asset with FindBest and
 * return null if none matches. The order and number of draws from the generator are part of the
 * result, so adding, removing or moving a draw changes what players get.
 */
#include "game/trade/recipes/EquipmentRecipes.h"

#include <algorithm>
#include <map>

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/graphics/Sprite.h"
#include "game/characters/CharacterFiles.h"
#include "game/characters/actors/Player.h"
#include "game/characters/classes/CharacterClass.h"
#include "game/characters/stats/Formulas.h"
#include "game/core/Localization.h"
#include "game/core/Seeds.h"
#include "game/foundation/NumberReferences.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemFiles.h"
#include "game/items/containers/ItemContainer.h"
#include "game/items/equipment/EquipmentItem.h"

namespace game {

ENGINE_CLASS(InheritedEquipmentRecipe);
ENGINE_CLASS(RandomEquipmentRecipe);

namespace {

using Gear = std::vector<const EquipmentItem*>;

// Keeps the order of the slots and skips empty slots and other items, for which the cast gives
// null. The pointers don't own the pieces, so use them only while placed holds the items.
Gear GearOf(const RecipeBase::Placed& placed) {
  Gear gear;
  for (const auto& item : placed) {
    if (auto* piece = dynamic_cast<EquipmentItem*>(item.get())) gear.push_back(piece);
  }
  return gear;
}

// Describes the equipment asset that a recipe is looking for.
struct Wanted {
  EquipmentVersion version;
  const FixedRarity* rarity;
  const FixedSubrarity* subrarity;
  const EquipmentType* type;
  const CharacterClasses* classes;
  int lvl;
};

// Returns the matching asset with the highest level that isn't above the wanted level. If several
// have that level, returns the first. Null if no asset matches.
const EquipmentItemBase* FindBest(const Wanted& wanted) {
  const EquipmentItemBase* best = nullptr;
  for (const auto& asset : ItemFiles::Instance()->GetAssets()) {
    auto* each = dynamic_cast<const EquipmentItemBase*>(asset.Get());
    // Type and classes are compared by address: an asset fits only if it refers to the very same
    // objects, not to others with equal contents.
    const bool fits = each && each->Version() == wanted.version &&
                      each->Rarity() == wanted.rarity && each->Subrarity() == wanted.subrarity &&
                      &each->EquipmentType() == wanted.type &&
                      &each->RequiredClasses() == wanted.classes && each->Lvl() <= wanted.lvl;
    // Example: for a wanted level of 20 and fitting assets of levels 10, 18, 25 and 18, the 25 is
    // left out above, and the strict comparison keeps the first 18.
    if (fits && (!best || each->Lvl() > best->Lvl())) best = each;
  }
  return best;
}

// Sorts the pieces by their seeds. Don't replace this by std::sort: it may put pieces with equal
// seeds in a different order. The same ingredients would then make a different piece than in
// earlier versions of the game.
void Sort(Gear& three) {
  // Needs three pieces. The first two steps bring the smallest seed to the front, the last orders
  // the rest: 5, 3, 1 becomes 3, 5, 1, then 1, 5, 3, then 1, 3, 5. A stable sort is no substitute
  // either: with seeds 2, 2, 1 the second step swaps the outer pieces, which reverses the two
  // equal ones.
  for (auto [left, right] : {std::pair(0, 1), {0, 2}, {1, 2}}) {
    auto &a = three[static_cast<std::size_t>(left)], &b = three[static_cast<std::size_t>(right)];
    if (a->GetSeed() > b->GetSeed()) std::swap(a, b);
  }
}

// Fills the list from its end, each time with a random element of the part that is still open. A
// list of 4 takes 3 draws, and a list of 0 or 1 takes none, so the number of pooled bonuses also
// affects the draws that follow.
void Shuffle(std::vector<RandomModifierData>& all, engine::SeededRandom& random) {
  for (std::size_t n = all.size(); n > 1;) {
    const auto k = static_cast<std::size_t>(random.Next(static_cast<int>(n)));
    std::swap(all[k], all[--n]);
  }
}

}  // namespace

void InheritedEquipmentRecipe::Describe(engine::Description<InheritedEquipmentRecipe>& d) {
  d.Base<RecipeBase>()
      .Needed("ingredients", &InheritedEquipmentRecipe::ingredients)
      .Field("equipmentResult", &InheritedEquipmentRecipe::equipmentResult);
}

std::shared_ptr<const IItemTranslatable> InheritedEquipmentRecipe::Result() const {
  return std::make_shared<InheritedEquipmentIngredient>(equipmentResult);
}

// The size is tested before the pieces are compared, so gear[0] exists. Required classes may
// differ between the pieces; Make takes those of the piece it picks.
bool InheritedEquipmentRecipe::IsAvailable(const Placed& placed) const {
  const Gear gear = GearOf(placed);
  return RecipeBase::IsAvailable(placed) && gear.size() == 3 &&
         std::ranges::all_of(gear, [&](const EquipmentItem* each) {
           return &each->EquipmentType() == &gear[0]->EquipmentType() &&
                  each->ItemAssetT().Version() == gear[0]->ItemAssetT().Version();
         });
}

// Counts the unlocked pieces for each pair of type and version, and succeeds at the third of one
// pair. Two pieces of one version and a third of another give counts of 2 and 1, which isn't
// enough. The first entry of ingredients must be the one that describes the equipment, since it
// filters the pieces.
bool InheritedEquipmentRecipe::HasIngredients(const ItemContainer& bag) const {
  if (!RecipeBase::HasIngredients(bag)) return false;
  std::map<std::pair<const EquipmentType*, EquipmentVersion>, int> fitting;
  for (const auto& item : bag.GetItems()) {
    auto* gear = dynamic_cast<const EquipmentItem*>(item.get());
    if (!gear || gear->Locked() || !ingredients.front()->Check(gear)) continue;
    if (++fitting[{&gear->EquipmentType(), gear->ItemAssetT().Version()}] == 3) return true;
  }
  return false;
}

// A sum doesn't depend on the order of the slots. Together with Sort this means that pieces with
// different seeds give the same result in whichever slots they lie.
int InheritedEquipmentRecipe::GetSeed(const Placed& placed) {
  int seed = 0;
  for (const EquipmentItem* each : GearOf(placed)) seed += each->GetSeed();
  return seed;
}

// Call this only with three pieces of equipment placed, as IsAvailable demands: Sort and the
// choice of the model index all three.
std::shared_ptr<ItemInstance> InheritedEquipmentRecipe::Make(const Placed& placed) const {
  Gear parents = GearOf(placed);
  Sort(parents);
  std::vector<RandomModifierData> inherited;
  for (const EquipmentItem* each : parents) {
    for (const auto& modifier : each->Stats().additionalStatModifiers) {
      inherited.push_back(modifier.GetData());
    }
  }
  engine::SeededRandom random(GetSeed(placed));
  Shuffle(inherited, random);
  // The picked piece sets the version, type, classes and highest asset level; the rarity comes
  // from equipmentResult.
  const EquipmentItem& model = *parents[static_cast<std::size_t>(random.Next(0, 3))];
  const EquipmentItemBase& kind = model.ItemAssetT();
  const EquipmentItemBase* asset =
      FindBest({kind.Version(), equipmentResult.Rarity().Get(), equipmentResult.Subrarity().Get(),
                &kind.EquipmentType(), &kind.RequiredClasses(), model.Lvl()});
  if (!asset) return nullptr;

  auto modifiersAmount = static_cast<std::size_t>(asset->GetModifiersAmount());
  // Taking the front of the shuffled list is a random choice. Example: parents with 2, 3 and 3
  // bonuses pool 8, and an asset with room for 3 keeps the first 3. The minimum stops resize from
  // adding blank bonuses if the pool is smaller than that. The test is for a different rarity, not
  // for a higher one.
  if (parents[0]->Rarity() == equipmentResult.Rarity()) {
    inherited.resize(std::min(inherited.size(), modifiersAmount));
  } else {
    // A result of higher rarity than its ingredients has one newly rolled bonus. The others are
    // inherited.
    inherited.resize(
        std::min(inherited.size(), modifiersAmount - std::min<std::size_t>(modifiersAmount, 1)));
    // With room for 4, up to 3 bonuses are inherited and the first one rolled here is added. The
    // inner minimum above keeps an amount of 0 from wrapping around to a huge unsigned number.
    const auto own = asset->RollAdditionalModifiers(&random);
    if (own.empty()) return nullptr;
    inherited.push_back(own[0].GetData());
  }
  // Roll the main modifiers last. Rolling them earlier would change all later random numbers. The
  // same ingredients would then make a different piece than in earlier versions of the game.
  std::vector<RandomModifierData> main;
  for (const auto& modifier : asset->GetMainModifiers(&random)) main.push_back(modifier.GetData());
  return std::make_shared<EquipmentItem>(*asset, model.Lvl(), main, inherited);
}

void RandomEquipmentRecipe::RandomEquipmentResult::Describe(
    engine::Description<RandomEquipmentResult>& d) {
  d.Field("any", &RandomEquipmentResult::any)
      .Needed("EquipmentType", &RandomEquipmentResult::EquipmentType)
      .Needed("RequiredClasses", &RandomEquipmentResult::RequiredClasses);
}

// Starts from the general text for the rarity. The type is appended to TypeText, so Inspect has to
// fill that first.
ItemInspectionData RandomEquipmentRecipe::RandomEquipmentResult::GetInspectableData(
    const Player* viewer) const {
  ItemInspectionData data = any.Inspect(viewer);
  data.NameText = Localize("RandomEquipmentItem");
  data.TypeText += " / " + EquipmentType->Localize();
  data.AddDescription({Replace(Localize("RandomEquipmentItemDescription"), "{type}",
                               "<color=white>" + EquipmentType->Localize() + "</color>")});
  return data;
}

void RandomEquipmentRecipe::Describe(engine::Description<RandomEquipmentRecipe>& d) {
  d.Base<RecipeBase>()
      .Needed("seedKey", &RandomEquipmentRecipe::seedKey)
      .Field("goldPrice", &RandomEquipmentRecipe::goldPrice)
      .Needed("substanceAsset", &RandomEquipmentRecipe::substanceAsset)
      .Field("substanceBaseAmount", &RandomEquipmentRecipe::substanceBaseAmount)
      .Field("ingredientAssets", &RandomEquipmentRecipe::ingredientAssets)
      .Field("equipmentResult", &RandomEquipmentRecipe::equipmentResult);
}

// The formula's value becomes an integer before it is multiplied, so the amount is a multiple of
// the base: a base of 5 and a value of 3 give 15.
int RandomEquipmentRecipe::GetSubstanceLvlAmount() const {
  return substanceBaseAmount *
         ToInt(CharacterFiles::Instance()->LevelStatFormula->Evaluate(Player::Current()->Lvl()));
}

// Built anew on each call, so that the substance amount follows the current level.
RecipeBase::Ingredients RandomEquipmentRecipe::GetIngredients() const {
  Ingredients ingredients{
      std::make_shared<Ingredient>(ItemAssetInfo(substanceAsset, GetSubstanceLvlAmount()))};
  for (const ItemAssetInfo& each : ingredientAssets) {
    ingredients.push_back(std::make_shared<Ingredient>(each));
  }
  return ingredients;
}

std::shared_ptr<const IItemTranslatable> RandomEquipmentRecipe::Result() const {
  return std::make_shared<RandomEquipmentResult>(equipmentResult);
}

std::string RandomEquipmentRecipe::LocalizedName() const {
  return equipmentResult.EquipmentType->Localize();
}

// Reads the seed without changing it. Until OnMade runs, repeated calls at the same level give the
// same piece. The piece gets the player's level even if the best asset has a lower one.
std::shared_ptr<ItemInstance> RandomEquipmentRecipe::Make(const Placed&) const {
  const int lvl = Player::Current()->Lvl();
  const EquipmentItemBase* asset = FindBest(
      {EquipmentVersion::V4, equipmentResult.any.rarity.Get(), equipmentResult.any.subrarity.Get(),
       equipmentResult.EquipmentType.Get(), equipmentResult.RequiredClasses.Get(), lvl});
  if (!asset) return nullptr;
  engine::SeededRandom random(Seeds::GetSeed(seedKey));
  return std::make_shared<EquipmentItem>(*asset, lvl, &random);
}

// Has to come after Make, which reads the same key.
void RandomEquipmentRecipe::OnMade(ItemInstance&, const Placed&) const {
  // Add as unsigned, so that the largest int wraps around to the smallest.
  Seeds::SetSeed(seedKey, static_cast<int>(static_cast<unsigned>(Seeds::GetSeed(seedKey)) + 1));
}

}  // namespace game
