/*
 * Implements cards and the slot that holds one in a piece of equipment. SetEnchantment and
 * RemoveEnchantment change the slot during play and raise ChangedEvent, whereas SetData fills it
 * from a saved record without raising the event. A record that matches no card is kept in unknown,
 * and GetData hands it back when the equipment is saved.
 */
#include "game/items/kinds/CardItem.h"

#include <algorithm>
#include <utility>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/characters/classes/EquipmentType.h"
#include "game/characters/stats/StatTexts.h"
#include "game/core/Localization.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemFiles.h"
#include "game/items/ObjectType.h"
#include "game/items/equipment/RarityTable.h"
#include "game/items/kinds/GemItem.h"
#include "game/items/kinds/ResourceItem.h"

namespace game {

ENGINE_CLASS(CardItemAsset);
using CardItemAssetType = ObjectTypeOf<CardItemAsset>;
ENGINE_CLASS(CardItemAssetType);
using CardItemType = ObjectTypeOf<CardItem>;
ENGINE_CLASS(CardItemType);

void CardItemAsset::Describe(engine::Description<CardItemAsset>& d) {
  d.Base<ExtendedItemAsset>()
      .Field("requiredLvl", &CardItemAsset::requiredLvl)
      .Field("requiredTypes", &CardItemAsset::requiredTypes)
      .Needed("modifiers", &CardItemAsset::modifiers);
}

int CardItemAsset::GetScore(int equipmentLevel) const {
  float score = 0;
  // Converts the sum, not the single scores, so that fractions count: two modifiers that score 0.5
  // each add 1.
  for (const FixedStatModifier& each : modifiers) {
    score += GetGearScore({*each.statName, each.value, each.modifierType},
                          EquipmentTypeEnum::Artifact, equipmentLevel);
  }
  return ToInt(score);
}

std::string CardItemAsset::GetDescription() const {
  return Format("{0}: {1}\n", Localize("required_level"), requiredLvl) + DescribeEffect(modifiers) +
         DescribeRequiredTypes(requiredTypes) + Localize("CardDescription");
}

int CardItemAsset::GetPrice(CurrencyType currency) const {
  if (currency != CurrencyType::Gold) return 0;
  // The entries go by rarity and don't rise throughout: the fifth is 1000 again, between 80'000
  // and 320'000. Keep their positions when changing a price.
  return OfRarity({1000, 5000, 20'000, 80'000, 1000, 320'000, 1'280'000}, *Rarity());
}

std::shared_ptr<CardItem> CardItemAsset::GetItemInstanceT() const {
  return std::make_shared<CardItem>(*this);
}

bool CardItem::SupportsEquipmentType(const EquipmentType& type) const {
  const auto& required = ItemAssetT().RequiredTypes();
  return required.empty() || Contains(required, &type);
}

ItemAssetInfo CardItem::GetMeltResource() const {
  const int dust = OfRarity({1, 64, 256, 1024, 1, 4096, 16'384}, *Rarity());
  // Multiplies as double because an int product would overflow for big stacks, for example 131'072
  // cards at 16'384 dust each.
  return {ItemFiles::Instance()->GemDustAsset.Get(), ToInt(static_cast<double>(dust) * Amount())};
}

void CardContainerData::Describe(engine::Description<CardContainerData>& data) {
  data.Field("ei", &CardContainerData::ei).Field("d", &CardContainerData::d);
}

void CardContainer::SetEnchantment(std::shared_ptr<CardItem> card) {
  enchantmentItem = std::move(card);
  // Drops the unknown record. Otherwise GetData would bring it back once the new card is taken
  // out.
  unknown = {};
  ChangedEvent();
}

std::shared_ptr<CardItem> CardContainer::RemoveEnchantment() {
  // Empties the slot before the event, so that listeners already see it without a card.
  auto card = std::exchange(enchantmentItem, nullptr);
  if (!card) return nullptr;
  // Unlock the card. Otherwise it would lock the whole stack that it joins in the bag.
  card->SetLocked(false);
  ChangedEvent();
  return card;
}

CardContainerData CardContainer::GetData() const {
  CardContainerData data = unknown;
  // A card that was loaded by its id in ei is saved as a full record in d from now on.
  if (enchantmentItem) data.d = enchantmentItem->GetDataT();
  return data;
}

void CardContainer::SetData(const CardContainerData& data) {
  const ItemFiles& files = *ItemFiles::Instance();
  // The full record comes first because it also restores the state of the card. The id in ei can
  // only give a new card with default values.
  if (auto* asset = files.TryGetItemBase<CardItemAsset>(data.d.baseItemId)) {
    enchantmentItem = asset->ItemAssetOf::GetItemInstanceT(data.d);
  } else if (auto* known = files.TryGetItemBase<CardItemAsset>(data.ei)) {
    enchantmentItem = known->GetItemInstanceT();
  } else {
    unknown = data;
  }
}

}  // namespace game
