/*
 * Covers old items that are mostly just an amount of something: resources, chance stones and
 * money. A Resource gets its price, description and newer version from the database entry for its
 * kind, while a ChanceStone derives its name and chance from its rarity. A Currency is paid into
 * the player's wallet when it is used. Complete fills in the derived values, so the constructors
 * here set their fields before they call it.
 */
#include "game/legacy_items/Resource.h"

#include "engine/content/Describe.h"
#include "game/core/Localization.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/money/Currencies.h"
#include "game/legacy_items/ItemDatabase.h"

namespace game {

ENGINE_CLASS(Resource);
ENGINE_CLASS(ScrollOfOblivion);
ENGINE_CLASS(ChanceStone);
ENGINE_CLASS(Currency);

void Resource::Describe(engine::Description<Resource>& d) { d.Base<SavableStack>(); }

void Resource::Complete() {
  // The name must be set by now, as it becomes the key for Kind. A kind that is already set is
  // kept, even if the name differs.
  if (kind.empty()) kind = name;
}

const OldResource& Resource::Kind() const { return ItemDatabase::Instance().resources[kind]; }

// The version comes from the table, so each kind of resource can change its layout separately. The
// kind must be known before this is called.
int Resource::LastVersion() const { return Kind().version; }

std::string Resource::GetDescription() const {
  const std::string& shared = Kind().description;
  return Localize(shared.empty() ? name + "Description" : shared);
}

std::string Resource::GetLocalizedItemType() const { return Localize("Resource"); }

int Resource::GetPrice(game::CurrencyType currency) const {
  const OldResource& known = Kind();
  // For example, with other = 5 and otherIsForAll, ten pieces cost 5 in total. Without
  // otherIsForAll they would cost 50.
  if (currency != CurrencyType::Gold && known.otherIsForAll) return known.other;
  // The cast makes the multiplication use double, so a large stack can't overflow an int here.
  return ToInt(static_cast<double>(currency == CurrencyType::Gold ? known.gold : known.other) *
               amount);
}

std::shared_ptr<ItemInstance> Resource::TryGetNewItemVersion() const {
  return MakeNewItem(Kind().becomes.Get(), amount);
}

void ScrollOfOblivion::Consume(Player&) { AddAmount(-1); }

ChanceStone::ChanceStone(int ownRarity, int ownAmount) {
  rarity = ownRarity;
  amount = ownAmount;
  Complete();
}

void ChanceStone::Describe(engine::Description<ChanceStone>& d) {
  d.Base<SavableStack>().Field("Chance", &ChanceStone::Chance);
}

void ChanceStone::Complete() {
  name = GetName(rarity);
  Chance = GetChance(rarity);
}

std::string ChanceStone::GetName(int rarity) {
  // Chance stones exist only in rarity 3 and 4. Any other rarity gives an empty name and, in
  // GetChance, a chance of 0, which also makes the price 0.
  if (rarity == 3) return "ChanceStone";
  return rarity == 4 ? "PowerfulChanceStone" : "";
}

int ChanceStone::GetChance(int rarity) {
  if (rarity == 3) return 10;
  return rarity == 4 ? 100 : 0;
}

std::string ChanceStone::GetDescription() const {
  return Format(Localize("ChanceStoneDescription"), Chance);
}

std::string ChanceStone::GetLocalizedItemType() const { return Localize("Resource"); }

int ChanceStone::GetPrice(game::CurrencyType currency) const {
  // The price grows with the chance: two stones with a chance of 10 cost 50 * 10 * 2 = 1000 gold,
  // or 300 in another currency.
  return ToInt((currency == CurrencyType::Gold ? 50.0 : 15.0) * Chance * amount);
}

std::shared_ptr<ItemInstance> ChanceStone::TryGetNewItemVersion() const {
  return MakeNewItem(
      ItemDatabase::Instance().others[Chance == 100 ? "PowerfulChanceStone" : "ChanceStone"].Get(),
      amount);
}

Currency::Currency(game::CurrencyType type, int ownAmount) : CurrencyType(type) {
  amount = ownAmount;
  Complete();
}

void Currency::Describe(engine::Description<Currency>& d) {
  d.Base<SavableItem>()
      .Field("CurrencyType", &Currency::CurrencyType)
      .Field("amount", &Currency::amount);
}

void Currency::Complete() {
  name = engine::NameOf(CurrencyType);
  // Only these two currencies set a rarity. Others keep the one they have.
  if (CurrencyType == CurrencyType::Gold) rarity = 3;
  if (CurrencyType == CurrencyType::Crystals) rarity = 4;
}

std::string Currency::GetDescription() const {
  return Localize(std::string(engine::NameOf(CurrencyType)) + "Description");
}

int Currency::GetPrice(game::CurrencyType currency) const {
  const float worth = GetValue(currency);
  // The amount is divided by the worth: 100 pieces at a worth of 4 give 25. The check avoids a
  // division by zero, and the price is then 0.
  return worth > 0 ? ToInt(static_cast<float>(amount) / worth) : 0;
}

void Currency::Consume(Player& consumer) {
  // The whole amount is paid at once, so the item is destroyed and not reduced by one.
  PlayerItems::Of(consumer).Wallet().AddCurrency(CurrencyType, amount);
  Destroy();
}

}  // namespace game
