#include "tests/drive/Errands.h"

#include <algorithm>
#include <cstdio>
#include <functional>

#include "engine/content/Assets.h"
#include "engine/object/SceneObject.h"
#include "game/characters/CharacterFiles.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/Formulas.h"
#include "game/effects/passives/tree/SkillTree.h"
#include "game/foundation/ActionData.h"
#include "game/foundation/CurrencyType.h"
#include "game/items/ItemAssetInfo.h"
#include "game/items/ItemFiles.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/kinds/GemItem.h"
#include "game/items/kinds/ResourceItem.h"
#include "game/items/potions/HealthPotion.h"
#include "game/skills/Skill.h"
#include "game/skills/manager/ActiveSkillsManager.h"
#include "game/trade/benches/Repairing.h"
#include "game/trade/recipes/EquipmentRecipes.h"
#include "game/trade/recipes/Table.h"
#include "game/trade/shops/FixedShop.h"
#include "game/trade/shops/MerchantUI.h"

namespace drive {

using game::EquipmentItem;
using game::Player;

namespace {

game::ItemContainer& BagOf(Player& player) { return game::PlayerItems::Of(player).Inventory(); }
auto& WornBy(Player& player) { return player.Object().Get<game::Equipment>()->Slots(); }
EquipmentItem* AsGear(const std::shared_ptr<game::Item>& item) {
  return dynamic_cast<EquipmentItem*>(item.get());
}

// Whether the hero can easily get more items of this kind, such as herbs. Such items may be
// destroyed when the bag is full. Maps don't count: a quest may have given them.
bool IsOneOfMany(const game::Item& item) {
  const auto* thing = dynamic_cast<const game::ItemInstance*>(&item);
  return thing && dynamic_cast<const game::IStackable*>(&item) &&
         *item.Rarity() != game::Rarity::Special &&
         !thing->ItemAsset().key.starts_with("items/maps/");
}

float WorthWhole(const EquipmentItem& gear) { return 1 + gear.GetTotalGearScore(); }

// Broken gear has no effect until it is repaired. So WorthOf returns 0 for it.
bool IsBroken(const EquipmentItem& gear) { return gear.CurrentDurability() <= 0; }
float WorthOf(const game::Item* item) {
  auto* gear = dynamic_cast<const EquipmentItem*>(item);
  return gear && !IsBroken(*gear) ? WorthWhole(*gear) : 0;
}

float WorthOfAll(Player& player) {
  float worth = 0;
  for (const game::ItemSlot& slot : WornBy(player)) worth += WorthOf(slot.Item().get());
  return worth;
}

// Returns the slot in which this gear would help the hero most, and sets `gain` to how much better
// it is than the gear in that slot. Broken gear is rated as if it were repaired. Null if the gear
// would be no improvement in any slot.
game::ItemSlot* FindPlace(Player& player, const EquipmentItem& gear, float& gain) {
  game::ItemSlot* best = nullptr;
  gain = 0;
  for (game::ItemSlot& slot : WornBy(player)) {
    const float more = WorthWhole(gear) - WorthOf(slot.Item().get());
    if (more > gain && slot.CanBePlaced(&gear, false)) gain = more, best = &slot;
  }
  return best;
}

void PutOn(Player& player) {
  for (const auto& item : BagOf(player).GetItems()) {
    float gain = 0;
    EquipmentItem* gear = AsGear(item);
    game::ItemSlot* place = gear && !IsBroken(*gear) ? FindPlace(player, *gear, gain) : nullptr;
    if (place) place->ResolveReplacing(item);
  }
}

// Whether this gear is broken, but would be better than what the hero wears once it is repaired.
bool IsWorthMending(Player& player, const EquipmentItem& gear) {
  float gain = 0;
  return IsBroken(gear) && FindPlace(player, gear, gain);
}

void InsertGems(Player& player) {
  for (const game::ItemSlot& slot : WornBy(player)) {
    EquipmentItem* gear = AsGear(slot.Item());
    if (!gear) continue;
    for (game::ItemSocket& socket : gear->GemContainer().Sockets()) {
      for (const auto& item : BagOf(player).GetItems()) {
        auto* gem = dynamic_cast<game::GemItem*>(item.get());
        if (socket.Status() != game::ItemSocketStatus::Empty || !gem) continue;
        if (socket.TryInsertItem(gem->ItemAsset().GetItemInstance())) {
          BagOf(player).TryRemoveItem(gem->ItemAsset(), 1);
        }
      }
    }
  }
}

void Learn(Player& player) {
  for (const auto& item : BagOf(player).GetItems()) {
    if (!dynamic_cast<game::ISkillBook*>(item.get())) continue;
    dynamic_cast<game::IHasActions&>(*item).GetActionsData().back().Action(player);
  }
  auto& skills = *player.ActiveSkillsManager();
  for (const game::ClassSkill& each : skills.ClassSkills()) {
    if (!each.skill->Learned()) continue;
    // Spend the skill points on two skills first, since two skills with high ranks are better than
    // many with low ranks.
    const bool isFavourite = &each - skills.ClassSkills().data() < 2;
    while ((isFavourite || skills.ClassSkills()[1].skill->Rank() > 2) &&
           each.skill->CanBeUpgraded() && skills.TryUpgradeSkill(each.skill.Get())) {
    }
    const bool isAtHand = std::ranges::any_of(
        skills.SkillSlots(), [&](const auto& slot) { return slot.Skill() == each.skill.Get(); });
    if (!isAtHand) skills.TryEquipSkill(*each.skill);
  }
  auto& tree = *player.Object().GetInChildren<game::SkillTree>(true);
  for (game::SkillTreeNode& node : tree.Nodes()) node.TryLearn();
}

// Destroys gear while the bag is nearly full, the cheapest first. When the bag is almost completely
// full, also destroys other items that are easy to get again. Quests need free slots for the items
// that they give.
void MakeRoom(Player& player) {
  constexpr std::size_t roomWanted = 8, roomNeeded = 2;
  auto& bag = BagOf(player);
  const auto price = [](const game::Item& of) { return of.GetPrice(game::CurrencyType::Gold); };
  for (auto room = bag.FindEmptySlots(roomWanted).size(); room < roomWanted;
       room = bag.FindEmptySlots(roomWanted).size()) {
    std::shared_ptr<game::Item> least;
    for (const auto& item : bag.GetItems()) {
      const bool isReplaceable = AsGear(item) || (room < roomNeeded && IsOneOfMany(*item));
      if (isReplaceable && (!least || price(*item) < price(*least))) least = item;
    }
    if (!least) return;
    least->Destroy();
  }
}

}  // namespace

void TakeCareOf(Player& player) {
  PutOn(player);
  InsertGems(player);
  Learn(player);
  MakeRoom(player);
}

Errands::Errands(Player& ownPlayer, engine::Assets& ownAssets)
    : player(ownPlayer), assets(ownAssets) {}

void Errands::Do() {
  constexpr float worthAThought = 0.02f;
  auto& wallet = BagOf(player).Wallet();
  found = wallet.Gold();
  TakeCareOf(player);
  MeltAndSell();

  SellSpoils();
  Mend();
  BuyPotions();

  constexpr int mostBought = 60;
  for (int i = 0; i < mostBought; ++i) {
    auto offers = GetOffers();
    std::erase_if(offers, [](const Offer& each) { return each.gain < worthAThought; });
    std::ranges::sort(offers, std::greater{}, &Offer::gain);
    const auto best = std::ranges::find_if(
        offers, [&](const Offer& each) { return each.price <= wallet.Gold(); });
    if (best == offers.end()) {
      if (offers.empty()) break;
      const auto cheapest = [](const auto& of) {
        return *std::ranges::min_element(of, {}, &Offer::price);
      };
      const float good = offers[0].gain / 2;
      wishes = {cheapest(offers)};
      std::erase_if(offers, [good](const Offer& each) { return each.gain < good; });
      wishes.push_back(cheapest(offers));
      break;
    }
    const int before = wallet.Gold();
    if (!best->take()) break;
    spent[best->purpose] += before - wallet.Gold();
    bought += (bought.empty() ? "" : ", ") + best->name;
    TakeCareOf(player);
  }
  // Sell the old gear that was replaced by better gear.
  MeltAndSell();
  for (auto* items : {&BagOf(player), &game::PlayerItems::Of(player).PersonalStorage()}) {
    while (const auto* next = items->TryGetNextExpansion()) {
      if (!wallet.CanAfford(next->Price) || !items->TryBuyNextExpansion(player)) break;
      bought += ", a row more";
    }
  }
}

std::vector<Errands::Offer> Errands::GetOffers() {
  std::vector<Offer> offers;
  AddGoods(offers);
  AddCastings(offers);
  AddLevels(offers);
  AddSockets(offers);
  AddRanks(offers);
  return offers;
}

void Errands::AddGoods(std::vector<Offer>& offers) {
  for (const char* key : {"shops/ash", "shops/vane"}) {
    const auto shop = assets.Get<game::Shop>(key);
    for (game::IShopProduct* product : shop->GetProducts()) {
      auto* gear = dynamic_cast<const EquipmentItem*>(&product->ItemInspectable());
      float gain = 0;
      if (!gear || !FindPlace(player, *gear, gain)) continue;
      offers.push_back({gear->GetInspectableData(&player).NameText, "gear",
                        product->ItemBasePrice().Amount(), gain / WorthOfAll(player),
                        [this, shop, product] { return shop->TryBuyProduct(player, *product); }});
    }
  }
}

// Adds offers for new gear that the smith can make ("cast"). The result is random, so its worth is
// estimated from a known item of the same kind.
void Errands::AddCastings(std::vector<Offer>& offers) {
  for (const auto& group : assets.Get<game::Table>("recipes/smith")->GetGroups(player)) {
    for (const auto& each : group->Elements()) {
      auto* recipe = dynamic_cast<const game::RandomEquipmentRecipe*>(each.Get());
      if (!recipe || recipe->GetIngredients().size() > 1) continue;
      const auto result = recipe->Result();
      auto& wanted =
          dynamic_cast<const game::RandomEquipmentRecipe::RandomEquipmentResult&>(*result);
      const game::EquipmentItemBase* kind = nullptr;
      for (const auto& asset : game::ItemFiles::Instance()->GetAssets()) {
        auto* gear = dynamic_cast<const game::EquipmentItemBase*>(asset.Get());
        const bool fits = gear && gear->Rarity().Get() == wanted.any.rarity.Get() &&
                          gear->Subrarity().Get() == wanted.any.subrarity.Get() &&
                          &gear->EquipmentType() == wanted.EquipmentType.Get() &&
                          gear->CanUse(player.Class()) && gear->Lvl() <= player.Lvl();
        if (fits && (!kind || gear->Lvl() > kind->Lvl())) kind = gear;
      }
      float gain = 0;
      if (!kind || !FindPlace(player, EquipmentItem(*kind, player.Lvl()), gain)) continue;
      const int substance = recipe->GetSubstanceLvlAmount();
      offers.push_back(
          {"cast " + std::string(engine::NameOf<game::Rarity>(*kind->Rarity())) + " " +
               recipe->LocalizedName(),
           "smith", recipe->Price().Amount + PriceOfSubstance(substance), gain / WorthOfAll(player),
           [this, recipe, substance] {
             auto& bag = BagOf(player);
             if (!TryGetSubstance(substance) || !bag.Wallet().TryPay(recipe->Price())) {
               return false;
             }
             // At the hero's first levels, casting needs no magic substance, so the bag may have
             // none. TryCraft still expects one entry in the list, which may be null.
             auto heaps = bag.FindItems(*game::ItemFiles::Instance()->MagicSubstanceAsset);
             heaps.resize(1);
             return recipe->TryCraft(heaps, bag) != nullptr;
           }});
    }
  }
}

// Adds offers to raise the level of worn gear. That is worth its price only for rare gear, because
// the hero won't soon find anything better.
void Errands::AddLevels(std::vector<Offer>& offers) {
  const auto& growth = *game::CharacterFiles::Instance()->LevelStatFormula;
  for (const game::ItemSlot& slot : WornBy(player)) {
    EquipmentItem* gear = AsGear(slot.Item());
    const int lvls = gear ? player.Lvl() - gear->Lvl() : 0;
    if (lvls < 1 || game::Rarity(*gear->Rarity()) < game::Rarity::Rare) continue;
    const int price = gear->GetLevelIncreasementPrice(lvls).Amount();
    const float grows = growth.Evaluate(player.Lvl()) / growth.Evaluate(gear->Lvl()) - 1;
    offers.push_back(
        {std::to_string(lvls) + " levels for " + gear->GetInspectableData(&player).NameText,
         "smith", std::max(PriceOfSubstance(price), 1), grows * WorthOf(gear) / WorthOfAll(player),
         [this, gear, lvls, price] {
           return TryGetSubstance(price) && gear->TryIncreaseLevels(lvls, BagOf(player));
         }});
  }
}

void Errands::AddSockets(std::vector<Offer>& offers) {
  constexpr float aGem = 0.02f;
  if (!BagOf(player).HasAnyItemOfType<game::GemItem>()) return;
  for (const game::ItemSlot& slot : WornBy(player)) {
    EquipmentItem* gear = AsGear(slot.Item());
    if (!gear || !gear->GemContainer().CanAddSocket()) continue;
    game::GemContainer& sockets = gear->GemContainer();
    const int price = sockets.GetNextSocketPrice();
    offers.push_back({"socket", "smith", price, aGem, [this, &sockets, price] {
                        return BagOf(player).Wallet().TryRemoveCurrency(game::CurrencyType::Gold,
                                                                        price) &&
                               sockets.TryAddSocket();
                      }});
  }
}

// Finds the first skill whose next rank costs more skill points than the hero has, and adds an
// offer for this rank. The missing points come from books, so the price of the offer is the price
// of these books.
void Errands::AddRanks(std::vector<Offer>& offers) {
  constexpr float aRank = 0.06f;
  auto& skills = *player.ActiveSkillsManager();
  for (const game::ClassSkill& each : skills.ClassSkills()) {
    if (!each.skill->Learned() || !each.skill->CanBeUpgraded()) continue;
    const int points = each.skill->GetNextRankPrice() - skills.Points();
    if (points <= 0) continue;
    const auto price = assets.Get<game::FixedShop>("shops/vane")->GetProducts()[1];
    offers.push_back({"rank " + std::to_string(each.skill->Rank() + 1), "books",
                      points * price->ItemBasePrice().Amount(), aRank, [this, points] {
                        return TryBuy("shops/vane", "items/books/skill_book_1", points);
                      }});
    return;
  }
}

// Repairs gear while there is enough money: first broken gear, then the most valuable gear.
void Errands::Mend() {
  const auto use = [](const EquipmentItem* gear) {
    return std::pair(IsBroken(*gear), WorthWhole(*gear));
  };
  for (;;) {
    std::vector<EquipmentItem*> damaged;
    for (const game::ItemSlot& slot : WornBy(player)) {
      EquipmentItem* gear = AsGear(slot.Item());
      if (gear && gear->IsDamaged()) damaged.push_back(gear);
    }
    for (const auto& item : BagOf(player).GetItems()) {
      EquipmentItem* gear = AsGear(item);
      if (gear && IsWorthMending(player, *gear)) damaged.push_back(gear);
    }
    std::erase_if(damaged, [this](EquipmentItem* gear) {
      return game::Repairing::GetPrice({gear}) > BagOf(player).Wallet().Gold();
    });
    if (damaged.empty()) return;
    EquipmentItem* next = *std::ranges::max_element(damaged, {}, use);
    spent["mending"] += game::Repairing::GetPrice({next});
    game::Repairing::TryRepair({next});
    PutOn(player);
  }
}

// Sells common resources such as bones and herbs. Keeps as many of each as the largest recipe of
// the herbalist needs.
void Errands::SellSpoils() {
  auto& bag = BagOf(player);
  for (const auto& item : bag.GetItems()) {
    const auto* thing = dynamic_cast<const game::ResourceItem*>(item.get());
    if (!thing || *thing->Rarity() != game::Rarity::Common ||
        *thing->Subrarity() != game::Subrarity::Normal) {
      continue;
    }
    const game::ItemAsset& asset = thing->ItemAsset();
    const int rest = bag.GetAmount(asset) - WantedByHerbalist(asset);
    if (rest <= 0) continue;
    const int price = asset.GetPrice(game::CurrencyType::Gold) * rest / 2;
    if (price <= 0 || !bag.TryRemoveItem(asset, rest)) continue;
    sold += price;
    bag.Wallet().AddCurrency(game::CurrencyType::Gold, price);
  }
}

int Errands::WantedByHerbalist(const game::ItemAsset& asset) const {
  int most = 0;
  for (const auto& group : assets.Get<game::Table>("recipes/herbalist")->GetGroups(player)) {
    for (const auto& recipe : group->Elements()) {
      for (const auto& each : recipe->GetIngredients()) {
        auto* wanted = dynamic_cast<const game::Ingredient*>(each.get());
        if (wanted && wanted->Asset() == &asset) most = std::max(most, wanted->RequiredAmount());
      }
    }
  }
  return most;
}

void Errands::MeltAndSell() {
  auto& bag = BagOf(player);
  int wanted = 0;
  std::vector<Offer> levels;
  AddLevels(levels);
  for (const Offer& each : levels) wanted += each.price / std::max(PriceOfSubstance(1), 1);
  for (const auto& item : bag.GetItems()) {
    EquipmentItem* gear = AsGear(item);
    if (!gear || gear->Locked() || IsWorthMending(player, *gear)) continue;
    const auto rest = gear->GetMeltResource();
    const int price = game::MerchantUI::GetSellingPrice(*item);
    constexpr int goldForSubstance = 15;
    if (wanted > 0 && rest.Amount() * goldForSubstance > price) {
      wanted -= rest.Amount();
      bag.ForceAddItem(rest.GetItemInstance());
    } else {
      sold += price;
      bag.Wallet().AddCurrency(game::CurrencyType::Gold, price);
    }
    item->Destroy();
  }
}

void Errands::BuyPotions() {
  // All potions together may cost at most one fifth (1/share) of the hero's gold.
  constexpr int wanted = 6, share = 5;
  struct Kind {
    const char* name;
    int price;
  };
  for (const Kind& kind : {Kind{"great_health_potion", 240}, Kind{"health_potion", 90},
                           Kind{"small_health_potion", 0}}) {
    const std::string key = std::string("items/potions/") + kind.name;
    const auto asset = assets.Get<game::ItemAsset>(key);
    const int before = BagOf(player).Wallet().Gold();
    const bool isTooStrong =
        dynamic_cast<const game::HealthPotionAsset&>(*asset).RequiredLvl > player.Lvl();
    if (isTooStrong || wanted * kind.price > before / share) continue;
    for (int i = BagOf(player).GetAmount(*asset); i < wanted; ++i) {
      if (!TryBuy("shops/ilse", key, 1)) break;
    }
    spent["potions"] += before - BagOf(player).Wallet().Gold();
    return;
  }
}

bool Errands::TryBuy(const std::string& shop, const std::string& item, int amount) {
  const auto seller = assets.Get<game::FixedShop>(shop);
  for (game::IShopProduct* each : seller->GetProducts()) {
    auto& product = dynamic_cast<game::FixedShopProduct&>(*each);
    if (product.ItemBase().key == item) return seller->TryBuyProduct(player, product, amount);
  }
  return false;
}

int Errands::PriceOfSubstance(int amount) {
  constexpr int goldForOne = 15;
  const auto& asset = *game::ItemFiles::Instance()->MagicSubstanceAsset;
  return std::max(amount - BagOf(player).GetAmount(asset), 0) * goldForOne;
}

bool Errands::TryGetSubstance(int amount) {
  const auto& asset = *game::ItemFiles::Instance()->MagicSubstanceAsset;
  const int missing = amount - BagOf(player).GetAmount(asset);
  return missing <= 0 || TryBuy("shops/ilse", "items/resources/magic_substance", missing);
}

std::string Errands::Describe(int goldBefore, double minutes) const {
  const int left = BagOf(player).Wallet().Gold();
  char line[400];
  const int income = found - goldBefore + sold;
  std::snprintf(line, sizeof line, "found %d, sold for %d;", found - goldBefore, sold);
  std::string text = line;
  for (const auto& [purpose, amount] : spent) {
    if (amount > 0) text += " " + purpose + " " + std::to_string(amount) + ",";
  }
  text += " keeps " + std::to_string(left);
  for (const Offer& wish : wishes) {
    const double away = (wish.price - left) / std::max(income / std::max(minutes, 1.0), 0.1);
    std::snprintf(line, sizeof line, "; %s %s for %d, in %.0f min",
                  &wish == wishes.data() ? "next" : "dreams of", wish.name.c_str(), wish.price,
                  std::max(away, 0.0));
    text += line;
  }
  return text + (bought.empty() ? "" : "\n           bought " + bought);
}

}  // namespace drive
