/*
 * Describes an item in a window and offers what can be done with it. The window classes take an
 * item in OpenWindow and pass it to a ScalableItemWindow, which fills its ItemDescriptionPanel and
 * adapts the height when the content changes size. The two windows that can delete share the
 * SafeDelete logic for a second press, and both close before they destroy the item. Their OnClosed
 * drops the item, so code that still needs it after Close must hold its own pointer.
 */
#include "game/items/screens/ItemWindows.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/ScrollView.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/Delays.h"
#include "game/items/Item.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/IEquipable.h"
#include "game/items/screens/GearComparison.h"
#include "game/presentation/widgets/choices/Tick.h"
#include "game/presentation/widgets/layout/MovingText.h"
#include "game/presentation/widgets/windows/ButtonsBlock.h"
#include "game/presentation/widgets/windows/UserInterface.h"

namespace game {

ENGINE_CLASS(ItemDescriptionPanel);
ENGINE_CLASS(ScalableItemWindow);
ENGINE_CLASS(InspectableItemWindow);
ENGINE_CLASS(InteractableItemWindow);
ENGINE_CLASS(ItemWindow);

void ItemDescriptionPanel::Describe(engine::Description<ItemDescriptionPanel>& d) {
  d.Needed("itemIcon", &ItemDescriptionPanel::itemIcon)
      .Needed("itemRarityFrame", &ItemDescriptionPanel::itemRarityFrame)
      .Needed("itemSubrarityFrame", &ItemDescriptionPanel::itemSubrarityFrame)
      .Needed("nameText", &ItemDescriptionPanel::nameText)
      .Needed("typeText", &ItemDescriptionPanel::typeText)
      .Needed("rarityText", &ItemDescriptionPanel::rarityText)
      .Needed("amountText", &ItemDescriptionPanel::amountText)
      .Needed("enchantmentText", &ItemDescriptionPanel::enchantmentText)
      .Needed("enchantmentEffect", &ItemDescriptionPanel::enchantmentEffect)
      .Needed("descriptionText", &ItemDescriptionPanel::descriptionText)
      .Needed("blocks", &ItemDescriptionPanel::blocks)
      .Needed("buttonsBlock", &ItemDescriptionPanel::buttonsBlock);
}

void ItemDescriptionPanel::SetTranslation(const IItemInspectable& item, const Player* viewer) {
  const ItemInspectionData data = item.GetInspectableData(viewer);
  nameText->SetText(data.NameText);
  typeText->SetText(data.TypeText);
  rarityText->SetText(data.RarityText);
  itemIcon->SetSprite(data.IconSprite);
  itemRarityFrame->SetSprite(data.RaritySprite);
  itemRarityFrame->SetColor(data.RarityColor);
  itemSubrarityFrame->SetSprite(data.SubraritySprite);
  itemSubrarityFrame->SetEnabled(bool(data.SubraritySprite));
  descriptionText->SetText(data.DescriptionText());
  amountText->SetText(data.AmountText);
  enchantmentText->SetText(data.EnchantmentText);
  // The effect follows the text, so an item without an enchantment text shows neither.
  enchantmentEffect->SetActive(!data.EnchantmentText.empty());
  if (auto* comparison = Object().Get<GearComparison>()) {
    // Passes null if the inspected object is no Item.
    comparison->Show(dynamic_cast<const Item*>(&item));
  }
  // Hides the lines that this item doesn't need, because an earlier item may have filled them.
  for (std::size_t i = 0; i < blocks.size(); ++i) {
    const bool isUsed = i < data.BlocksData().size();
    blocks[i]->Object().SetActive(isUsed);
    if (isUsed) blocks[i]->Set(data.BlocksData()[i]);
  }
}

void ScalableItemWindow::Describe(engine::Description<ScalableItemWindow>& d) {
  d.Needed("rectTransform", &ScalableItemWindow::rectTransform)
      .Needed("itemDescriptionPanel", &ScalableItemWindow::itemDescriptionPanel)
      .Needed("scrollRect", &ScalableItemWindow::scrollRect)
      .Needed("content", &ScalableItemWindow::content);
}

void ScalableItemWindow::SetTranslation(const IItemInspectable& item, const Player* viewer) {
  itemDescriptionPanel->SetTranslation(item, viewer);
  // Without this, a new item would appear at the position to which the player scrolled the
  // previous one.
  scrollRect->ShowStart();
}

void ScalableItemWindow::Awake() {
  // Must be read before Fit first changes the height. Otherwise a shrunken height would become the
  // limit for longer texts.
  baseHeight = rectTransform->Height();
  content->SizeChanged.Add(this, &ScalableItemWindow::Fit);
}

// Adds the parts of the window around the scrolled view to the height of the content. With a base
// height of 600 and a view of 500, 100 lies around the view. Content of 300 then gives a window of
// 400 without scrolling. Content of 800 would need 900, so the window gets 600 and scrolls.
// Content of 495 would need 595, which is within 10 of the full height, so the window also stays
// at 600.
void ScalableItemWindow::Fit() {
  // If the window would shrink by less than this, it keeps its full height.
  constexpr float leastShrinkage = 10;
  const auto& view = scrollRect->Object().GetOrAdd<engine::RectTransform>();
  // Taken from the current heights, not from baseHeight, because an earlier call may have shrunk
  // the window. The result stays the same as long as the view grows and shrinks with the window.
  const float around = rectTransform->Height() - view.Height();
  const float wanted = content->Height() + around;
  const bool scrolls = wanted >= baseHeight - leastShrinkage;
  rectTransform->SetHeight(scrolls ? baseHeight : wanted);
  scrollRect->vertical = scrolls;
}

void InspectableItemWindow::Describe(engine::Description<InspectableItemWindow>& d) {
  d.Base<Window>().Needed("itemWindow", &InspectableItemWindow::itemWindow);
}

void InspectableItemWindow::Inspect(const std::shared_ptr<const IItemTranslatable>& pictured) {
  // The cast shares ownership, so the window keeps the item alive even if the tile gets another
  // one meanwhile. It gives null for a null tile item or one without a description.
  auto inspectable = std::dynamic_pointer_cast<const IItemInspectable>(pictured);
  auto* window = UserInterface::GetWindow<InspectableItemWindow>();
  if (inspectable && window) window->OpenWindow(inspectable, Player::Current());
}

// The item must not be null, which Inspect has checked. The window is filled before it opens.
void InspectableItemWindow::OpenWindow(std::shared_ptr<const IItemInspectable> shown,
                                       const Player* viewer) {
  item = std::move(shown);
  itemWindow->SetTranslation(*item, viewer);
  Open();
}

// If the button turns red at 10.0 s, a press at 10.2 is ignored, and one at 10.6 returns true.
// Without a second press, the routine resets the button at about 11.0, and the next press only
// turns it red again.
bool SafeDelete::Press(engine::Component& window, engine::Button& button) {
  constexpr engine::Color red{0.941f, 0.247f, 0.286f};
  constexpr float waitsFor = 1;      // seconds
  constexpr double seenAfter = 0.4;  // seconds until the player has seen the red button
  const double now = window.Time().RealTime();
  if (armed) {
    // An ignored press leaves armedAt and the routine as they are, so it doesn't prolong the wait.
    if (now - armedAt < seenAfter) return false;
    Reset(button);
    return true;
  }
  armedAt = now;
  SetArmed(true);
  button.Object().GetRequired<engine::Image>().SetColor(red);
  // The routine uses this object, so the window passed in should be the one that holds it, as both
  // callers do. The button is held by a Ref and checked, because it may be gone by then.
  forget =
      window.StartRoutine(WaitForUnscaledRoutine(waitsFor, [this, pressed = engine::Ref(&button)] {
        if (pressed) Reset(*pressed);
      }));
  return false;
}

void SafeDelete::Reset(engine::Button& button) {
  // Otherwise an old routine could end a later wait too early: armed at 10.0, reset at 10.5 and
  // armed again at 10.8, the button would turn back at 11.0.
  forget.Stop();
  SetArmed(false);
  button.Object().GetRequired<engine::Image>().SetColor({1, 1, 1});
}

void SafeDelete::SetArmed(bool value) {
  armed = value;
  // Raised even if the value stays the same, for example by a Reset on opening, so listeners must
  // cope with repeated values.
  ArmedChanged(armed);
}

void InteractableItemWindow::Describe(engine::Description<InteractableItemWindow>& d) {
  d.Base<Window>()
      .Needed("itemWindow", &InteractableItemWindow::itemWindow)
      .Needed("deleteButton", &InteractableItemWindow::deleteButton)
      .Needed("lockTick", &InteractableItemWindow::lockTick)
      .Method("Delete", &InteractableItemWindow::Delete);
}

void InteractableItemWindow::OpenWindow(const std::shared_ptr<Item>& shown, Player& viewer) {
  // Set before the tick below changes: if SetValue raises Changed, SetLocked must write to this
  // item and not to the previous one.
  item = shown;
  // The window is opened many times but subscribes only the first time. Otherwise the handlers
  // would run once more per change after each opening.
  if (!std::exchange(listens, true)) {
    lockTick->Changed.Add(this, &InteractableItemWindow::SetLocked);
    safeDelete.ArmedChanged.Add(this, &InteractableItemWindow::OnDeleteArmed);
  }
  // Undoes the disabling in OnClosed. It also enables the delete button, so the check for a locked
  // item has to come later.
  SetButtonsEnabled(true);
  safeDelete.Reset(*deleteButton);
  lockTick->SetValue(item->Locked());
  deleteButton->SetInteractable(!item->Locked());
  AddActions(viewer);
  itemWindow->SetTranslation(*item, &viewer);
  Open();
}

// Adds buttons for the item's own actions, then for actions that other code offers, and last for
// putting equipment on or taking it off.
void InteractableItemWindow::AddActions(Player& viewer) {
  // Removes the buttons of the item shown before.
  itemWindow->ButtonsBlock().Clear();
  Actions actions;
  if (auto* active = dynamic_cast<IHasActions*>(item.get())) actions = active->GetActionsData();
  // Listeners get the list with the item's own actions already in it, and their additions become
  // buttons in the same loop.
  ActionsAskedEvent(item, viewer, actions);
  for (const auto& action : actions) {
    AddButton(
        action.Localized ? action.Name : Localize(action.Name),
        [run = action.Action, player = engine::Ref(&viewer)] {
          if (player) run(*player);
        },
        action.Interactable);
  }
  auto* worn = viewer.Object().Get<Equipment>();
  if (!dynamic_cast<IEquipable*>(item.get()) || !worn) return;
  // An item in the bag that the hero can't equip gets neither button.
  if (PlayerItems::Of(viewer).Inventory().Contains(*item) && worn->CanEquip(*item)) {
    AddButton(Localize("Equip"), [worn = engine::Ref(worn), shown = item] { worn->Equip(shown); });
    itemWindow->ButtonsBlock().MakeMain();
  } else if (worn->Contains(*item)) {
    AddButton(Localize("Unequip"),
              [worn = engine::Ref(worn), shown = item] { worn->Unequip(shown); });
  }
}

// The button's function holds the item in "kept", although it doesn't use it. So the item outlives
// OnClosed for an action that refers to it without owning it.
void InteractableItemWindow::AddButton(const std::string& text, std::function<void()> action,
                                       bool interactable) {
  itemWindow->ButtonsBlock().AddButton(
      text,
      [this, run = std::move(action), kept = item] {
        // Comes first, so that another press while the action runs or the window closes can't
        // start a second action.
        SetButtonsEnabled(false);
        run();
        Close();
      },
      interactable);
}

// Ignores whether the item is locked. After enabling, the caller has to set the delete button
// again, as OpenWindow does.
void InteractableItemWindow::SetButtonsEnabled(bool on) {
  itemWindow->ButtonsBlock().SetButtonsEnabled(on);
  lockTick->SetInteractable(on);
  deleteButton->SetInteractable(on);
}

void InteractableItemWindow::SetLocked(bool locked) {
  deleteButton->SetInteractable(!locked);
  // There is no item before the first opening or after closing, when the tick may still change.
  if (item) item->SetLocked(locked);
}

// While the delete button waits for its second press, Enter must not press the main button: the
// player wants to delete the item, but would put it on.
void InteractableItemWindow::OnDeleteArmed(bool armed) {
  itemWindow->ButtonsBlock().SetEnterEnabled(!armed);
}

void InteractableItemWindow::Delete() {
  // The lock is checked before Press, so a press for a locked item doesn't even turn the button
  // red.
  if (!item || item->Locked() || !safeDelete.Press(*this, *deleteButton)) return;
  // Keeps the item alive and reachable, since OnClosed clears the member.
  const auto gone = item;
  Close();
  gone->Destroy();
}

// The window can stay visible during its closing animation, so its buttons are disabled here. The
// reset also stops the routine that waits for the second press.
void InteractableItemWindow::OnClosed() {
  SetButtonsEnabled(false);
  safeDelete.Reset(*deleteButton);
  item = nullptr;
}

namespace {

// Destroys its object when the closing animation has ended.
class GoesWhenHidden : public engine::Component {
 protected:
  void OnDisable() override { Object().Destroy(); }
};

}  // namespace

void ItemWindow::Describe(engine::Description<ItemWindow>& d) {
  d.Base<Window>()
      .Needed("itemWindow", &ItemWindow::itemWindow)
      .Needed("closeButton", &ItemWindow::closeButton)
      .Needed("deleteButton", &ItemWindow::deleteButton)
      .Needed("lockButton", &ItemWindow::lockButton)
      .Field("buyButton", &ItemWindow::buyButton)
      .Field("locked", &ItemWindow::locked)
      .Field("unlocked", &ItemWindow::unlocked)
      .Field("store", &ItemWindow::store)
      .Method("Lock", &ItemWindow::Lock)
      .Method("Delete", &ItemWindow::Delete);
}

// Needs a non-null object, but not necessarily an Item: for anything else, the member is null and
// the buttons for deleting and locking stay hidden. They also need an item that lies in a slot,
// even if "allowed" permits both. A stored window hides the close button as well.
void ItemWindow::OpenWindow(const std::shared_ptr<IItemInspectable>& shown, const Player* viewer,
                            Allowed allowed) {
  item = std::dynamic_pointer_cast<Item>(shown);
  const bool isOwned = item && item->Slot();
  closeButton->Object().SetActive(allowed.close && !store);
  deleteButton->Object().SetActive(allowed.destroy && isOwned && !store);
  lockButton->Object().SetActive(allowed.lock && isOwned && !store);
  safeDelete.Reset(*deleteButton);
  // Needs the new item. It also enables the delete button again, which OnClosed disabled.
  UpdateLock();
  itemWindow->SetTranslation(*shown, viewer);
  // GetOrAdd prevents a second component if the window is opened again before it is gone.
  if (!store) Object().GetOrAdd<GoesWhenHidden>();
  Open();
}

// Has to be called again for each opening of a stored window, because OnClosed disables the
// button.
void ItemWindow::OfferToBuy(const std::string& text, std::function<void()> buy) {
  buyButton->Initialize(text, std::move(buy));
  buyButton->SetInteractable(true);
}

void ItemWindow::UpdateLock() {
  const bool isLocked = item && item->Locked();
  lockButton->Object().GetRequired<engine::Image>().SetSprite(isLocked ? locked : unlocked);
  deleteButton->SetInteractable(!isLocked);
}

void ItemWindow::Lock() {
  if (item) item->SetLocked(!item->Locked());
  // Refreshes the picture and the delete button together. If the delete button was already red,
  // Delete still refuses a locked item.
  UpdateLock();
}

void ItemWindow::Delete() {
  if (!item || item->Locked() || !safeDelete.Press(*this, *deleteButton)) return;
  // OnClosed clears the member, so this copy is what remains for Destroy after the window has
  // closed.
  const auto gone = item;
  Close();
  gone->Destroy();
}

void ItemWindow::OnClosed() {
  deleteButton->SetInteractable(false);
  // Only some windows have this button. Disabling it prevents a purchase while the window closes.
  if (buyButton) buyButton->SetInteractable(false);
  item = nullptr;
}

}  // namespace game
