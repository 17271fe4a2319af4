/*
 * Fills the tiles that show items in lists. ItemTranslation does the drawing: it reads the common
 * data from IItemTranslatable, then uses dynamic casts to find out which further signs the object
 * supports. The inspectable and clickable tiles wrap an ItemTranslation and share ownership of the
 * item, because a tap can come long after the tile was filled. ItemTranslationsPanel fills a list
 * of inspectable tiles and spawns more when needed. Tiles are filled again for other items, so a
 * sign that doesn't apply must be switched off explicitly.
 */
#include "game/items/screens/ItemTranslation.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Rarity.h"
#include "game/items/ItemInstance.h"
#include "game/items/equipment/IEquipable.h"
#include "game/items/equipment/Sockets.h"
#include "game/items/kinds/CardItem.h"
#include "game/items/screens/GearComparison.h"
#include "game/items/screens/ItemWindows.h"

namespace game {

ENGINE_CLASS(ItemTranslation);
ENGINE_CLASS(InspectableItemTranslation);
ENGINE_CLASS(ClickableItemTranslation);
ENGINE_CLASS(ItemTranslationsPanel);

void ItemTranslation::Describe(engine::Description<ItemTranslation>& d) {
  d.Needed("iconImage", &ItemTranslation::iconImage)
      .Needed("rarityImage", &ItemTranslation::rarityImage)
      .Needed("subrarityImage", &ItemTranslation::subrarityImage)
      .Needed("limited", &ItemTranslation::limited)
      .Needed("lockedImage", &ItemTranslation::lockedImage)
      .Needed("boundImage", &ItemTranslation::boundImage)
      .Needed("amountText", &ItemTranslation::amountText)
      .Needed("enchantmentText", &ItemTranslation::enchantmentText)
      .Needed("almostBrokenFrame", &ItemTranslation::almostBrokenFrame)
      .Needed("brokenFrame", &ItemTranslation::brokenFrame)
      .Field("gemSlots", &ItemTranslation::gemSlots)
      .Field("emptyGemSlot", &ItemTranslation::emptyGemSlot)
      .Field("fullGemSlot", &ItemTranslation::fullGemSlot)
      .Needed("card", &ItemTranslation::card);
}

// A failed cast below gives null, which hides the sign in question. So an asset that is no Item
// shows neither a lock nor a bound sign, instead of those of the previous item.
void ItemTranslation::SetTranslation(const IItemTranslatable* shown) {
  Object().SetActive(shown != nullptr);
  if (!shown) return;
  const ItemTranslationData data = shown->GetTranslationData();
  iconImage->SetSprite(data.IconSprite);
  rarityImage->SetSprite(data.RaritySprite);
  rarityImage->SetColor(data.RarityColor);
  subrarityImage->SetSprite(data.SubraritySprite);
  subrarityImage->SetEnabled(bool(data.SubraritySprite));
  // An amount of 1 or less shows no number.
  amountText->SetText(data.Amount > 1 ? NumberToStringK(static_cast<float>(data.Amount)) : "");
  limited->SetActive(data.Limited);
  auto* item = dynamic_cast<const Item*>(shown);
  lockedImage->SetActive(item && item->Locked());
  boundImage->SetActive(item && item->Bound());
  ShowDurability(*shown);

  auto* enchantable = dynamic_cast<const IEnchantable*>(shown);
  const int enchantment = enchantable ? enchantable->Enchantment() : 0;
  // An enchantment of 3 reads "+3". At 0, the text is emptied and its object hidden.
  enchantmentText->SetText(enchantment > 0 ? "+" + std::to_string(enchantment) : "");
  enchantmentText->Object().SetActive(enchantment > 0);
  ShowSockets(dynamic_cast<const IHasGemContainer*>(shown));
  auto* instance = dynamic_cast<const ItemInstance*>(shown);
  ShowCard(instance ? instance->GetComponent<CardContainer>() : nullptr);
  // The comparison is optional on a tile. It receives null when the shown object is no Item.
  if (auto* comparison = Object().Get<GearComparison>()) comparison->Show(item);
}

void ItemTranslation::ShowDurability(const IItemTranslatable& shown) {
  auto* durable = dynamic_cast<const IHasDurability*>(&shown);
  almostBrokenFrame->SetActive(durable && durable->IsAlmostBroken());
  brokenFrame->SetActive(durable && durable->IsBroken());
}

void ItemTranslation::ShowSockets(const IHasGemContainer* owner) {
  // Replaces the sockets of an item without a gem container, so that the loop below still runs and
  // hides the images.
  static const std::deque<ItemSocket> none;
  const auto& sockets = owner ? owner->GemContainer().Sockets() : none;
  // Runs over the images, not the sockets: with three images and two sockets, the third image is
  // hidden. Sockets beyond the last image aren't shown.
  for (std::size_t i = 0; i < gemSlots.size(); ++i) {
    gemSlots[i]->Object().SetActive(i < sockets.size());
    if (i >= sockets.size()) continue;
    const auto& gem = sockets[i].InsertedItem();
    gemSlots[i]->SetSprite(gem ? fullGemSlot : emptyGemSlot);
    // An empty socket gets the default color, or else it would keep the tint of a gem shown
    // earlier.
    gemSlots[i]->SetColor(gem ? gem->Rarity()->Color() : engine::Color());
  }
}

// The card is read only if the container exists and is enchanted, so hasCard also guards the
// pointer in the last line.
void ItemTranslation::ShowCard(const CardContainer* container) {
  const bool hasCard = container && container->IsEnchanted();
  card->Object().SetActive(hasCard);
  if (hasCard) card->SetColor(container->Card()->Rarity()->Color());
}

void InspectableItemTranslation::Describe(engine::Description<InspectableItemTranslation>& d) {
  d.Needed("itemTranslation", &InspectableItemTranslation::itemTranslation)
      .Field("allowInspection", &InspectableItemTranslation::allowInspection);
}

void InspectableItemTranslation::SetTranslation(std::shared_ptr<const IItemTranslatable> shown) {
  item = std::move(shown);
  Object().SetActive(item != nullptr);
  // Uses the member, because the move has emptied the parameter.
  itemTranslation->SetTranslation(item.get());
}

void InspectableItemTranslation::OnPointerClick(const engine::PointerEvent&) {
  // The item can be null here. Inspect then does nothing.
  if (allowInspection) InspectableItemWindow::Inspect(item);
}

void ClickableItemTranslation::Describe(engine::Description<ClickableItemTranslation>& d) {
  d.Needed("itemTranslation", &ClickableItemTranslation::itemTranslation)
      .Field("caption", &ClickableItemTranslation::caption);
}

void ClickableItemTranslation::SetTranslation(std::shared_ptr<Item> shown,
                                              const std::string& text) {
  item = std::move(shown);
  Object().SetActive(item != nullptr);
  itemTranslation->SetTranslation(item.get());
  // The caption is optional. Clear passes no text, so it empties the caption too.
  if (caption) caption->SetText(text);
}

void ItemTranslationsPanel::Describe(engine::Description<ItemTranslationsPanel>& d) {
  d.Needed("content", &ItemTranslationsPanel::content)
      .Needed("translationTemplate", &ItemTranslationsPanel::translationTemplate);
}

void ItemTranslationsPanel::SetTranslation(const Shown& shown) {
  translations.Show(
      shown, [](InspectableItemTranslation& tile, const auto& each) { tile.SetTranslation(each); });
}

// Turns each asset into an example item, then lets the other overload show the list.
void ItemTranslationsPanel::SetTranslation(const std::vector<ItemAssetInfo>& shown) {
  Shown items;
  for (const ItemAssetInfo& each : shown) items.push_back(each.GetExample());
  SetTranslation(items);
}

InspectableItemTranslation* ItemTranslationsPanel::SpawnTranslation() {
  return &translationTemplate.Create(content.Get());
}

}  // namespace game
