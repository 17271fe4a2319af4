/*
 * Runs the bench where the player puts gems and runes into the sockets of an item. A dropped item
 * goes to the holder, whose event stores it and leads to UpdateUI, which shares out the item's
 * sockets among the fixed views. Each view then handles drops and clicks by itself: it inserts a
 * piece, asks before it extracts one, or offers to unlock a new socket. Extracting and unlocking
 * cost gold, which is taken only once the player confirms, after the conditions are checked again.
 */
#include "game/items/screens/GemInsertionUI.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/IEquipable.h"
#include "game/items/equipment/Sockets.h"
#include "game/items/kinds/GemItem.h"
#include "game/items/screens/ItemSlots.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/presentation/sound/SoundPlayers.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"

namespace game {

ENGINE_CLASS(ItemSocketUI);
ENGINE_CLASS(GemInsertionUI);

namespace {

std::string InGold(int price) { return Price{CurrencyType::Gold, price}.ToStringNoColor(); }

// Needs a current player, because the pointer is used without a check.
PlayerItems& Own() { return PlayerItems::Of(*Player::Current()); }

}  // namespace

void ItemSocketUI::Describe(engine::Description<ItemSocketUI>& d) {
  d.Needed("frameImage", &ItemSocketUI::frameImage)
      .Needed("itemTranslation", &ItemSocketUI::itemTranslation)
      .Needed("lockedSign", &ItemSocketUI::lockedSign)
      .Needed("textLabel", &ItemSocketUI::textLabel)
      .Field("insertSounds", &ItemSocketUI::insertSounds)
      .Field("extractSounds", &ItemSocketUI::extractSounds)
      .Needed("emptySlotTextKey", &ItemSocketUI::emptySlotTextKey);
}

// Shows an existing socket, or hides the view when given nulls. The views are reused, so an unlock
// action from an earlier item must be removed, or the view would still look locked.
void ItemSocketUI::SetTranslation(ItemSocketContainer* container, ItemSocket* shown) {
  home = container;
  slot = shown;
  unlockAction = nullptr;
  Show();
}

// Shows a socket that doesn't exist yet. With no slot but an action, a click or a fitting drop
// leads to the unlock offer.
void ItemSocketUI::SetTranslation(ItemSocketContainer& container, std::function<void()> unlock,
                                  const std::string& price) {
  home = &container;
  slot = nullptr;
  unlockAction = std::move(unlock);
  priceText = price;
  Show();
}

void ItemSocketUI::Show() {
  // With neither a socket nor an unlock offer, the whole view disappears.
  Object().SetActive(slot || unlockAction);
  lockedSign->SetActive(bool(unlockAction));
  const auto piece = slot ? slot->InsertedItem() : nullptr;
  itemTranslation->SetTranslation(piece.get());
  if (unlockAction) {
    textLabel->SetText(priceText);
  } else if (auto* gem = dynamic_cast<GemItem*>(piece.get())) {
    std::string lines;
    // Puts each modifier of the gem on its own line. Pieces that aren't gems show their name
    // instead.
    for (const FixedStatModifier& each : gem->Modifiers()) lines += each.ToString() + "\n";
    textLabel->SetText(lines);
  } else {
    textLabel->SetText(piece ? piece->LocalizedName() : Localize(emptySlotTextKey));
  }
}

void ItemSocketUI::OnDrop(const engine::PointerEvent& event) {
  if (const auto dropped = DraggedItem(event)) Insert(dropped);
}

void ItemSocketUI::Insert(const std::shared_ptr<Item>& piece) {
  auto* instance = dynamic_cast<ItemInstance*>(piece.get());
  const bool belongsHere = home && instance && home->Accepts(*instance);
  // A hidden view has no home and refuses everything. A view without a slot passes this check if
  // the piece fits, so that the unlock offer below can follow.
  if (!belongsHere || (slot && slot->Status() != ItemSocketStatus::Empty)) {
    return GlobalEvents::CallWarning(Localize("GemCannotBeInserted"));
  }
  // There is no socket here yet. Offer to add one.
  if (!slot) return unlockAction();
  // Insert only one piece of the stack.
  auto one = std::static_pointer_cast<ItemInstance>(piece->Clone());
  one->SetAmount(1);
  // The stack shrinks only after the socket has taken the clone. If the socket refuses, the clone
  // is dropped and the stack stays whole; otherwise a stack of 5 becomes 4.
  if (!slot->TryInsertItem(one)) return;
  instance->AddAmount(-1);
  Show();
  if (insertSounds) insertSounds->PlayRandom(1);
}

void ItemSocketUI::OnPointerClick(const engine::PointerEvent&) {
  if (unlockAction) {
    unlockAction();
  } else if (slot && slot->Status() == ItemSocketStatus::Full) {
    AskToExtract();
  }
}

void ItemSocketUI::AskToExtract() {
  UserInterface::GenericWindows().GetDefaultWindow().Open(
      Localize("GemExtraction"), Localize("GemExtractionDescription"),
      InGold(slot->GetExtractPrice()), engine::Action(this, &ItemSocketUI::Extract));
}

// Runs when the player confirms, and by then the view may show another socket or none, so the slot
// is checked again.
void ItemSocketUI::Extract() {
  if (!slot || !slot->InsertedItem()) return;
  ItemContainer& bag = Own().Inventory();
  // Room is checked before payment, so a full bag costs the player nothing. The piece leaves the
  // socket only after the gold is paid.
  if (!bag.CanBeAdded(slot->InsertedItem().get())) {
    return GlobalEvents::CallWarning(Localize("InventoryIsFull"));
  }
  if (!bag.Wallet().TryRemoveCurrency(CurrencyType::Gold, slot->GetExtractPrice())) return;
  bag.ForceAddItem(slot->TryExtractItem());
  Show();
  if (extractSounds) extractSounds->PlayRandom(1);
}

void GemInsertionUI::Describe(engine::Description<GemInsertionUI>& d) {
  d.Needed("infoBlock", &GemInsertionUI::infoBlock)
      .Needed("practicalBlock", &GemInsertionUI::practicalBlock)
      .Needed("itemNameLabel", &GemInsertionUI::itemNameLabel)
      .Needed("itemLevelLabel", &GemInsertionUI::itemLevelLabel)
      .Needed("equipmentHolder", &GemInsertionUI::equipmentHolder)
      .Needed("gemSockets", &GemInsertionUI::gemSockets)
      .Needed("runeSockets", &GemInsertionUI::runeSockets);
}

// Lets the player drop the item on the panel itself, not just on the holder.
void GemInsertionUI::OnDrop(const engine::PointerEvent& event) {
  if (const auto dropped = DraggedItem(event)) equipmentHolder->TrySetItem(dropped);
}

void GemInsertionUI::Awake() {
  // Only items that can have gem sockets get in. The text in whyFalse gives the reason for a
  // refusal.
  equipmentHolder->AddLimitation([](const Item& dropped, std::string& whyFalse) {
    if (dynamic_cast<const IHasGemContainer*>(&dropped)) return true;
    // Say how the bench works. "Only gear fits here" would mislead a player who drops a gem: gems
    // do fit, but into the sockets.
    whyFalse = Localize("GemBenchDescription");
    return false;
  });
  equipmentHolder->ItemDroppedEvent.Add(this, &GemInsertionUI::OnSetArmor);
  // Sets the starting state. While there is no item, the info block shows and all socket views are
  // hidden.
  UpdateUI();
}

void GemInsertionUI::OnSetArmor(const std::shared_ptr<Item>& dropped) {
  item = dropped;
  UpdateUI();
}

void GemInsertionUI::UpdateUI() {
  infoBlock->SetActive(!item);
  practicalBlock->SetActive(item != nullptr);
  if (item) {
    itemNameLabel->SetText(item->LocalizedName());
    auto* levelled = dynamic_cast<IHasLevel*>(item.get());
    itemLevelLabel->SetText(levelled ? Localize("Lvl") + " " + std::to_string(levelled->Lvl())
                                     : "");
  }
  // Both casts give null when there is no item, so ShowSockets then hides every view. Gem sockets
  // come from the item's interface, but rune sockets from a component that it may lack.
  auto* socketed = dynamic_cast<IHasGemContainer*>(item.get());
  auto* instance = dynamic_cast<ItemInstance*>(item.get());
  ShowSockets(socketed ? &socketed->GemContainer() : nullptr, gemSockets);
  ShowSockets(instance ? instance->GetComponent<RuneContainer>() : nullptr, runeSockets);
}

// Existing sockets come first, then at most one offer to unlock the next, and the other views are
// hidden. With 2 sockets and 4 views, views 0 and 1 show sockets, view 2 the offer if the
// container can grow, and view 3 nothing.
void GemInsertionUI::ShowSockets(ItemSocketContainer* container,
                                 const std::vector<engine::Ref<ItemSocketUI>>& views) {
  const std::size_t count = container ? container->Sockets().size() : 0;
  for (std::size_t i = 0; i < views.size(); ++i) {
    if (i < count) {
      views[i]->SetTranslation(container, &container->Sockets()[i]);
    } else if (container && i == count && container->CanAddSocket()) {
      views[i]->SetTranslation(
          *container, [this, container] { AskToUnlock(*container); },
          Replace(Localize("UnlockForPrice"), "{price}", InGold(container->GetNextSocketPrice())));
    } else {
      views[i]->SetTranslation(nullptr, nullptr);
    }
  }
}

void GemInsertionUI::AskToUnlock(ItemSocketContainer& container) {
  UserInterface::GenericWindows().GetDefaultWindow().Open(
      Localize("SlotUnlocking"), Localize("SlotUnlockingDescription"),
      InGold(container.GetNextSocketPrice()),
      [self = engine::Ref(this), sockets = engine::Ref(&container)] {
        // Time passes before the player confirms, so the panel, the container and the room for
        // another socket are checked again.
        if (!self || !sockets || !sockets->CanAddSocket()) return;
        // Reads the price anew, so that the player pays what the next socket costs at this moment.
        const int price = sockets->GetNextSocketPrice();
        if (!Own().Wallet().TryRemoveCurrency(CurrencyType::Gold, price)) return;
        sockets->TryAddSocket();
        // Gives the views their sockets again: the unlocked one replaces the offer, and the next
        // view may now show a new offer.
        self->UpdateUI();
      });
}

}  // namespace game
