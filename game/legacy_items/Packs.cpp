/*
 * Opens packs that hold one random item, and sets up the old skill books. Consume checks for
 * space, asks the subclass for an item through GetRandomItemFor, and takes one pack off the stack.
 * The subclasses roll the rarity with RollRarity and leave the creation to ItemBuilder.
 */
#include "game/legacy_items/Packs.h"

#include "engine/content/Describe.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/Chance.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Numbers.h"
#include "game/items/containers/PlayerItems.h"
#include "game/legacy_items/ItemBuilder.h"
#include "game/legacy_items/ItemDatabase.h"

namespace game {

ENGINE_CLASS(GemPack);
ENGINE_CLASS(SkillBookPack);
ENGINE_CLASS(UniqueArmorPack);
ENGINE_CLASS(SkillBook);

void SingleItemPack::Describe(engine::Description<SingleItemPack>& d) { d.Base<SavableStack>(); }

void SingleItemPack::Complete() {
  name = Type();
  // This is also the lowest rarity that RollRarity returns.
  rarity = 4;
}

std::string SingleItemPack::GetDescription() const { return Localize(name + "Description"); }

int SingleItemPack::RollRarity() {
  // The second roll only happens if this one fails. Read as percentages, that makes 5% for rarity
  // 6, 19% for rarity 5 (20% of the other 95%) and 76% for rarity 4.
  if (Chance(5)) return 6;
  return Chance(20) ? 5 : 4;
}

void SingleItemPack::Consume(Player& consumer) {
  ItemContainer& bag = PlayerItems::Of(consumer).Inventory();
  // The slot is found before anything is rolled or used up, so a full inventory costs no pack.
  ItemSlot* slot = bag.FindEmptySlot();
  if (!slot) {
    GlobalEvents::CallWarning(Localize("InventoryIsFull"));
    return;
  }
  slot->SetItem(GetRandomItemFor(consumer));
  AddAmount(-1);
}

std::shared_ptr<ItemInstance> SingleItemPack::TryGetNewItemVersion() const {
  return MakeNewItem(ItemDatabase::Instance().others[Type()].Get(), amount);
}

std::shared_ptr<Item> GemPack::GetRandomItemFor(Player&) const {
  return ItemBuilder::GetRandomGem(RollRarity());
}

std::shared_ptr<Item> SkillBookPack::GetRandomItemFor(Player& player) const {
  return ItemBuilder::GetSkillBookFor(player, RollRarity());
}

SkillBook::SkillBook(int rank, const std::string& skillName) : Rank(rank), SkillName(skillName) {
  rarity = rank;
  // Builds the name from the rarity, so the rarity must be set first. A book of rank 3 is called
  // "SkillBookRank3".
  UpdateObsolete();
}

void SkillBook::Describe(engine::Description<SkillBook>& d) {
  d.Base<SavableItem>().Field("Rank", &SkillBook::Rank).Field("SkillName", &SkillBook::SkillName);
}

void SkillBook::UpdateObsolete() { name = "SkillBookRank" + std::to_string(rarity); }

int SkillBook::GetPrice(CurrencyType currency) const {
  return ToInt(FourfoldByRarity(rarity, currency == CurrencyType::Gold ? 250 : 5));
}

}  // namespace game
