/*
 * Implements what all items share: state flags, change and destruction events, the cached save
 * text and the data for slots and tooltips. Changes go through CallChanged, or at least
 * ForgetSavedText, since GetSavedText returns its cache until that is cleared. Block and Unblock
 * hand an item from one user to the next.
 */
#include "game/items/Item.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/TypeName.h"
#include "game/core/Localization.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemAssetInfo.h"
#include "game/items/ItemTraits.h"
#include "game/items/containers/ItemSlot.h"

namespace game {
namespace {

std::string ValueLine(const std::string& label, const std::string& sprite, float value) {
  return "<color=#897739>" + label + ": <sprite name=" + sprite + ">" + NumberToStringK(value) +
         "</color>";
}

// An item that can't be melted gives an empty info, so callers test Asset() before they use the
// result.
ItemAssetInfo MeltResourceOf(const Item& item) {
  auto* meltable = dynamic_cast<const IMeltable*>(&item);
  return meltable ? meltable->GetMeltResource() : ItemAssetInfo{};
}

}  // namespace

void ObjectData::Describe(engine::Description<ObjectData>& d) {
  d.Field("Type", &ObjectData::Type).Field("SerializedObject", &ObjectData::SerializedObject);
}

// Slot, blocking, frozen look and saved text are left out and start at their defaults. Listeners
// of ChangedEvent and DestroyedEvent stay with the original as well, while those in
// DestroyedEventSelf come along.
Item::Item(const Item& other)
    : Tracked(other),
      enable_shared_from_this(other),
      IItemTranslatable(other),
      IItemInspectable(other),
      DestroyedEventSelf(other.DestroyedEventSelf),
      locked(other.locked),
      bound(other.bound) {}

std::string Item::LocalizedName() const { return Localize(Name()); }

std::string Item::ToString() const {
  return "<color=#" + GetHex(Rarity()->Color()) + ">[" + LocalizedName() + "]</color>";
}

std::string Item::GetLocalizedItemType() const {
  // typeid on *this gives the class of the actual item, so each derived class gets its own
  // localization key without an override.
  return Localize(engine::PlainName(typeid(*this)));
}

void Item::SetSlot(ItemSlot* newSlot) { slot = newSlot; }

void Item::CallChanged() {
  // The cache goes first, so that a listener that asks for the saved text gets the new state.
  ForgetSavedText();
  ChangedEvent();
}

const std::string& Item::GetSavedText() const {
  // An empty string means that nothing is cached.
  if (savedText.empty()) savedText = engine::ToJson(GetObjectData());
  return savedText;
}

void Item::SetBound(bool value) {
  bound = value;
  ForgetSavedText();
}

void Item::SetLocked(bool value) {
  locked = value;
  CallChanged();
}

void Item::Block(std::function<void()> onUnblocked) {
  // Releases the previous user first, so its callback runs before the new one is stored.
  Unblock();
  blocked = true;
  whenUnblocked = std::move(onUnblocked);
  CallChanged();
}

void Item::Unblock() {
  if (!blocked) return;
  blocked = isLookFrozen = false;
  // The callback is taken out before the call, so it can't run twice, and a nested Unblock returns
  // early because blocked is already false.
  if (auto callback = std::exchange(whenUnblocked, nullptr)) callback();
  CallChanged();
}

void Item::FreezeLook(bool on) {
  // Raises the event only when the look goes from frozen to not frozen; freezing, or repeating a
  // call, raises nothing.
  if (std::exchange(isLookFrozen, on) && !on) ChangedEvent();
}

void Item::Destroy() {
  // Keep the item alive during this call: its slot may hold the last reference, and releases it on
  // DestroyedEvent.
  auto self = weak_from_this().lock();
  CallChanged();
  DestroyedEvent();
  // Loops over a copy, so a listener may add or remove entries without invalidating the loop.
  for (const auto& listener : std::vector(DestroyedEventSelf)) listener(*this);
}

ItemTranslationData Item::GetTranslationData() const {
  ItemTranslationData data{Icon(), Rarity()->Background(), Subrarity()->Background(),
                           Rarity()->Color()};
  if (auto* stack = dynamic_cast<const IHasAmount*>(this)) data.Amount = stack->Amount();
  return data;
}

ItemInspectionData Item::GetInspectableData(const Player* viewer) const {
  ItemInspectionData data(viewer);
  data.NameText = LocalizedName();
  data.TypeText = GetLocalizedItemType();
  data.IconSprite = Icon();
  data.SetRarity(*Rarity(), *Subrarity());
  data.AddDescription({GetDescription()});
  if (bound) data.AddDescription({Localize("ItemIsBound"), 0, "Limitations"});
  // Worth means a gold price above zero or a resource from melting; either one is enough.
  const bool hasWorth = GetPrice(CurrencyType::Gold) > 0 || MeltResourceOf(*this).Asset();
  // Show no prices for an IAutoConsumable. It is consumed when the player receives it, so it can
  // never be sold.
  if (hasWorth && !dynamic_cast<const IAutoConsumable*>(this)) {
    data.AddDescription(GetValuesDescription());
  }
  if (auto* stack = dynamic_cast<const IHasAmount*>(this)) data.SetAmountText(stack->Amount());
  return data;
}

DescriptionElement Item::GetValuesDescription() const {
  // GetPrice covers the whole stack, and half of it is shown: a price of 25 becomes 12.5 before
  // formatting.
  float price = static_cast<float>(GetPrice(CurrencyType::Gold)) * 0.5f;
  std::string text = ValueLine(Localize("SellingPrice"), "Gold", price);
  if (ItemAssetInfo resource = MeltResourceOf(*this); resource.Asset()) {
    text += "\n" + ValueLine(Localize("MeltingValue"), resource.Asset()->Name(),
                             static_cast<float>(resource.Amount()));
  }
  return {text, 1, "Prices"};
}

}  // namespace game
