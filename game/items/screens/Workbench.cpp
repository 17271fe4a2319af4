/*
 * Runs an attempt to change items and plays its animation. Work may ask a question first, then
 * WorkNow lets the subclass do the work at once through TryWork, and only the display of the
 * result is delayed. The flag busy is set from then until FinishAnimation and holds back new
 * attempts, drops and updates. The routine, a tap and closing the workbench can each end the
 * animation, and all of them go through FinishAnimation, which reveals the result if that hasn't
 * happened yet.
 */
#include "game/items/screens/Workbench.h"

#include <algorithm>
#include <utility>

#include "engine/canvas/Button.h"
#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/Rarity.h"
#include "game/items/Item.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/screens/ChangeLines.h"
#include "game/items/screens/ItemSlots.h"
#include "game/items/screens/PriceLine.h"
#include "game/presentation/sound/SoundPlayers.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"

namespace game {

ENGINE_CLASS(WorkbenchView);
ENGINE_CLASS(Workbench);

namespace {

// Durations of the animation, in real seconds because the game is paused.
constexpr float processTime = 0.5f;  // until the result is revealed
constexpr float successTime = 0.4f;  // how long a success is shown
constexpr float failureTime = 0.9f;  // how long a failure is shown
// The player can skip the rest of the animation this long after the result was revealed.
constexpr float leastViewTime = 0.3f;

}  // namespace

void WorkbenchView::Describe(engine::Description<WorkbenchView>& d) {
  d.Needed("itemHolders", &WorkbenchView::itemHolders)
      .Needed("workButton", &WorkbenchView::workButton)
      .Needed("infoPanel", &WorkbenchView::infoPanel)
      .Needed("practicePanel", &WorkbenchView::practicePanel)
      .Needed("nameText", &WorkbenchView::nameText)
      .Needed("changeLine", &WorkbenchView::changeLine)
      .Needed("modifiersPanel", &WorkbenchView::modifiersPanel)
      .Needed("priceLine", &WorkbenchView::priceLine)
      .Needed("refundLine", &WorkbenchView::refundLine)
      .Needed("blockingPanel", &WorkbenchView::blockingPanel)
      .Needed("rays", &WorkbenchView::rays)
      .Needed("arrowProcess", &WorkbenchView::arrowProcess)
      .Needed("arrowFailure", &WorkbenchView::arrowFailure)
      .Field("succeededSounds", &WorkbenchView::succeededSounds)
      .Field("failedSounds", &WorkbenchView::failedSounds);
}

void WorkbenchView::Clear() {
  changeLine->Show("");
  modifiersPanel->Clear();
  priceLine->Clear();
  refundLine->Clear();
  workButton->SetInteractable(false);
}

void Workbench::Describe(engine::Description<Workbench>& d) {
  d.Method("Work", &Workbench::Work)
      .Method("ResetAll", &Workbench::ResetAll)
      .Method("SkipAnimation", &Workbench::SkipAnimation);
}

void Workbench::Awake() {
  view = &RequireComponent<WorkbenchView>(*this);
  for (const auto& holder : view->itemHolders) {
    // The slots use the same test as UpdateUI, so an item that was accepted is released later if
    // Takes has come to refuse it.
    holder->AddLimitation(
        [this](const Item& item, std::string& whyFalse) { return Takes(item, whyFalse); });
    holder->ItemChangedEvent.Add(this, &Workbench::UpdateUI);
    holder->ItemDroppedEvent.Add(this, &Workbench::ForgetAnswer);
  }
}

std::vector<std::shared_ptr<Item>> Workbench::Items() const {
  std::vector<std::shared_ptr<Item>> found;
  // Empty slots are left out, so an index in this list isn't the number of a slot.
  for (const auto& holder : view->itemHolders) {
    if (holder->Item()) found.push_back(holder->Item());
  }
  return found;
}

std::shared_ptr<Item> Workbench::PlacedItem() const {
  const auto all = Items();
  return all.empty() ? nullptr : all.front();
}

void Workbench::UpdateUI() {
  if (busy || !IsRunning()) return;
  // Releasing comes before the calls of IsReady, whose answer can depend on the items that are
  // left.
  for (const auto& holder : view->itemHolders) {
    std::string whyFalse;
    if (holder->Item() && !Takes(*holder->Item(), whyFalse)) holder->TryUnblockCurrentItem();
  }
  view->infoPanel->SetActive(!IsReady());
  view->practicePanel->SetActive(IsReady());
  view->Clear();
  if (!IsReady()) return ShowNothing();
  if (const auto item = PlacedItem()) {
    view->nameText->SetText(item->LocalizedName());
    view->nameText->SetColor(item->Rarity()->Color());
  }
  Show();
}

void Workbench::Work() {
  if (busy || !IsReady()) return;
  const auto question = hasAgreed ? std::nullopt : GetQuestion();
  // Without enough money there is nothing to confirm, so the attempt goes straight to TryWork,
  // which can refuse it.
  if (!question || !PlayerItems::Of(*Player::Current()).Wallet().CanAfford(question->price)) {
    return WorkNow();
  }
  UserInterface::GenericWindows().GetDefaultWindow().Open(question->heading, question->text,
                                                          question->price.ToStringNoColor(),
                                                          engine::Action(this, &Workbench::Agree));
}

void Workbench::Agree() {
  hasAgreed = true;
  WorkNow();
}

void Workbench::WorkNow() {
  // Checked again because Agree comes later than Work, and the items may have changed while the
  // question was open.
  if (busy || !IsReady()) return;
  // While busy, UpdateUI does nothing. So the changes become visible only after the animation.
  busy = true;
  // Must come before TryWork, which changes the items. Otherwise their new looks would give away a
  // result that depends on luck.
  FreezeLooks(LuckDecides());
  result = TryWork();
  // Here isRevealed is still true from before, so FinishAnimation unfreezes the looks and clears
  // busy without playing a sound.
  if (result == Result::Refused) return FinishAnimation();
  isRevealed = false;
  StartRoutine(PlayAnimation());
}

void Workbench::RevealResult() {
  // Stands before the test, so that the looks are unfrozen after a refused attempt too.
  FreezeLooks(false);
  if (std::exchange(isRevealed, true)) return;
  revealedAt = Time().RealTime();
  const bool succeeded = result == Result::Succeeded;
  const auto& sounds = succeeded ? view->succeededSounds : view->failedSounds;
  if (sounds) sounds->PlayRandom(1);
  view->rays->SetActive(succeeded);
  if (succeeded) return;
  view->nameText->SetText(Localize("NotThisTime"));
  view->nameText->SetColor(view->arrowFailure->Color());
}

void Workbench::FreezeLooks(bool on) {
  for (const auto& item : Items()) item->FreezeLook(on);
}

engine::Routine Workbench::PlayAnimation() {
  view->blockingPanel->SetActive(true);
  if (!LuckDecides()) RevealResult();
  // With luck, the progress stops as soon as a tap reveals the result. Without luck, the result is
  // revealed from the start, so the second test keeps the progress running.
  const auto runsOn = [this] { return !isRevealed || !LuckDecides(); };
  for (float passed = 0; passed < processTime && runsOn(); passed += Time().RealDelta()) {
    view->arrowProcess->SetFillAmount(passed / processTime);
    co_yield engine::NextFrame{};
  }
  RevealResult();
  const bool succeeded = result == Result::Succeeded;
  view->arrowProcess->SetFillAmount(succeeded ? 1.0f : 0.0f);
  const float length = succeeded ? successTime : failureTime;
  for (float left = length; left > 0; left -= Time().RealDelta()) {
    // Empties the arrow evenly: with 0.45 of the 0.9 seconds left, it is half full.
    if (!succeeded) view->arrowFailure->SetFillAmount(left / length);
    co_yield engine::NextFrame{};
  }
  FinishAnimation();
}

// If the result was revealed at 10.0 seconds, a tap at 10.2 does nothing and one at 10.4 ends the
// animation.
bool Workbench::WasSeenLongEnough() const {
  return isRevealed && Time().RealTime() - revealedAt > leastViewTime;
}

void Workbench::SkipAnimation() {
  if (!isRevealed) return RevealResult();
  if (WasSeenLongEnough()) FinishAnimation();
}

void Workbench::OnDisable() {
  // The player has closed the workbench in the middle of the animation. The price is paid all the
  // same, so tell the player that the attempt has failed.
  if (busy && result == Result::Failed && !WasSeenLongEnough()) {
    GlobalEvents::CallWarning(Localize("NotThisTime"));
  }
  // Without this, busy could stay set and block the workbench when it is opened again.
  FinishAnimation();
}

void Workbench::FinishAnimation() {
  if (!busy) return;
  RevealResult();
  // Must be cleared before UpdateUI below, which returns at once while busy.
  busy = false;
  StopAllRoutines();
  view->blockingPanel->SetActive(false);
  view->rays->SetActive(false);
  view->arrowProcess->SetFillAmount(0);
  view->arrowFailure->SetFillAmount(0);
  UpdateUI();
}

void Workbench::OnDrop(const engine::PointerEvent& event) {
  const auto dropped = DraggedItem(event);
  if (!dropped || busy) return;
  // Prefer a slot that accepts the item, then an empty one. If no slot accepts the item, TrySetItem
  // tells the player why.
  ItemHolder* best = nullptr;
  // Lower than the lowest score, so that even a full slot that refuses the item can be chosen and
  // give the reason.
  int bestFit = -1;
  for (const auto& holder : view->itemHolders) {
    if (holder->Item() == dropped) return;
    // Scores 3 for an empty slot that accepts the item, 2 for a full one that accepts it, 1 for an
    // empty one that refuses it, and 0 otherwise. Among equals, the first active slot wins.
    const int fits = 2 * holder->CanBePlaced(dropped.get(), false) + !holder->Item();
    if (!holder->Object().IsActive() || fits <= bestFit) continue;
    best = holder.Get();
    bestFit = fits;
  }
  // There is no best slot if none of them is active.
  if (best) best->TrySetItem(dropped);
}

void Workbench::ResetAll() {
  for (const auto& holder : view->itemHolders) holder->TryUnblockCurrentItem();
}

}  // namespace game
