/*
 * Shows the player's progress in a seasonal event and lets the player claim rewards or travel
 * there. OnOpened picks the first active event and subscribes UpdateUI to it, and OnClosed undoes
 * this, so inspectedEvent is set only while an event is on display. A click on a reward's button
 * runs from Claim through the stored action to GameEvent::TryClaimReward, whose event leads back
 * to UpdateUI. EventRewardHint is separate from the window and follows the handler's Changed
 * event.
 */
#include "game/people/events/EventPanel.h"

#include <algorithm>
#include <ranges>

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Slider.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/Stats.h"
#include "game/core/Localization.h"
#include "game/core/RealTime.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemAsset.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/people/events/EventAsset.h"
#include "game/people/events/GameEvent.h"
#include "game/people/events/GameEventHandler.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/world/locations/LocationAsset.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/maps/LocationWindow.h"

namespace game {

ENGINE_CLASS(EventRewardBlock);
ENGINE_CLASS(EventRewardHint);
ENGINE_CLASS(EventPanel);

void EventRewardBlock::Describe(engine::Description<EventRewardBlock>& d) {
  d.Needed("itemTranslations", &EventRewardBlock::itemTranslations)
      .Needed("line", &EventRewardBlock::line)
      .Needed("progressItemImage", &EventRewardBlock::progressItemImage)
      .Needed("requiredProgressText", &EventRewardBlock::requiredProgressText)
      .Needed("claimedText", &EventRewardBlock::claimedText)
      .Needed("claimButton", &EventRewardBlock::claimButton)
      .Method("Claim", &EventRewardBlock::Claim);
}

// A reward that was received shows claimedText, whatever the progress is. Otherwise the progress
// decides: if 30 is required, 29 still shows the line with the requirement, and 30 shows the
// button.
void EventRewardBlock::Translate(int progress, engine::Ref<engine::Sprite> progressItem,
                                 const EventReward& reward, std::function<void()> onClaim) {
  claimAction = std::move(onClaim);
  // Filters by the same class as GameEvent::TryClaimReward, so the block shows the items that the
  // player will get.
  itemTranslations->SetTranslation(reward.asset.GetItemBasesInfo(Player::Current()->Class()));
  const bool earned = progress >= reward.asset.requiredProgress;
  claimedText->SetActive(reward.received);
  claimButton->Object().SetActive(!reward.received && earned);
  line->SetActive(!reward.received && !earned);
  progressItemImage->SetSprite(progressItem);
  requiredProgressText->SetText(std::to_string(reward.asset.requiredProgress));
}

void EventRewardBlock::Claim() {
  // The action is empty until the first call of Translate.
  if (claimAction) claimAction();
}

void EventRewardHint::Describe(engine::Description<EventRewardHint>& d) {
  d.Needed("handler", &EventRewardHint::handler).Needed("sign", &EventRewardHint::sign);
}

// The handler may have raised Changed before this view subscribed, so the sign is also updated
// once right away.
void EventRewardHint::Initialize(Player&) {
  handler->Changed.Add(this, &EventRewardHint::UpdateSign);
  UpdateSign();
}

void EventRewardHint::UpdateSign() { sign->SetActive(handler->IsRewardWaiting()); }

void EventPanel::Describe(engine::Description<EventPanel>& d) {
  d.Base<Window>()
      .Needed("nameText", &EventPanel::nameText)
      .Needed("descriptionText", &EventPanel::descriptionText)
      .Needed("endDateText", &EventPanel::endDateText)
      .Needed("progressText", &EventPanel::progressText)
      .Needed("progressImage", &EventPanel::progressImage)
      .Needed("background", &EventPanel::background)
      .Needed("teleportButton", &EventPanel::teleportButton)
      .Needed("teleportButtonText", &EventPanel::teleportButtonText)
      .Needed("slider", &EventPanel::slider)
      .Needed("eventRewardsContent", &EventPanel::eventRewardsContent)
      .Needed("eventRewardBlockTemplate", &EventPanel::eventRewardBlockTemplate)
      .Needed("eventContent", &EventPanel::eventContent)
      .Needed("checkInternetPanel", &EventPanel::checkInternetPanel)
      .Needed("noEventsPanel", &EventPanel::noEventsPanel)
      .Method("EnterEventLocation", &EventPanel::EnterEventLocation);
}

void EventPanel::OnOpened() {
  auto* handler = GameEventHandler::Instance();
  const bool isOn = handler && !handler->ActiveEvents().empty();
  const bool knowsTime = RealTime::CurrentTime().has_value();
  eventContent->SetActive(isOn);
  // Without the time, the handler can't tell which events are active. The window then asks for a
  // connection instead of claiming that there are no events.
  checkInternetPanel->SetActive(!knowsTime);
  noEventsPanel->SetActive(knowsTime && !isOn);
  // Returns with inspectedEvent still null, which OnClosed takes as the sign that there is nothing
  // to unsubscribe.
  if (!isOn) return nameText->SetText(Localize("Seasons"));
  inspectedEvent = handler->ActiveEvents().front().get();
  // Both events refresh the whole window, so a claimed reward and a picked up item show up while
  // it is open.
  inspectedEvent->RewardReceivedEvent.Add(this, &EventPanel::UpdateUI);
  inspectedEvent->ProgressChangedEvent.Add(this, &EventPanel::UpdateUI);
  UpdateUI();
}

// Without the removal, the event would go on calling UpdateUI on a closed window, where
// inspectedEvent is null.
void EventPanel::OnClosed() {
  if (!inspectedEvent) return;
  inspectedEvent->RewardReceivedEvent.Remove(this, &EventPanel::UpdateUI);
  inspectedEvent->ProgressChangedEvent.Remove(this, &EventPanel::UpdateUI);
  inspectedEvent = nullptr;
}

// Must run only while inspectedEvent is set. Fills in everything again on each call, so it doesn't
// matter which of the two events caused it.
void EventPanel::UpdateUI() {
  const EventAsset& asset = inspectedEvent->Asset();
  nameText->SetText(Localize(asset.name));
  nameText->SetColor(asset.color);
  descriptionText->SetText(Localize(asset.name + "Description"));
  endDateText->SetText(
      Format(Localize("DayOfMonth"), Localize(asset.end.month), std::to_string(asset.end.day)));
  background->SetSprite(asset.background);
  progressImage->SetSprite(asset.progressItemAsset->Icon());
  progressText->SetText(std::to_string(inspectedEvent->Progress()));

  const bool mayEnter = Player::Current()->Stats().levels.Lvl() >= asset.minLvl;
  // Hides the button for an event without a start location. This also protects FindLocation, which
  // dereferences its result. A level that is too low only disables the button, and its text then
  // names the required level.
  teleportButton->Object().SetActive(bool(asset.startLocationAsset));
  teleportButton->SetInteractable(mayEnter);
  teleportButtonText->SetText(mayEnter ? Localize("Start")
                                       : Localize("required_level") + ": " +
                                             std::to_string(asset.minLvl));

  const auto& rewards = inspectedEvent->Rewards();
  const auto indices = std::views::iota(0, static_cast<int>(rewards.size()));
  // The action runs at a later click, when the local variables here are gone. It therefore copies
  // the index and looks up the event and the player only then.
  eventRewardBlocks.Show(indices, [&](EventRewardBlock& block, int i) {
    block.Translate(inspectedEvent->Progress(), asset.progressItemAsset->Icon(),
                    rewards[static_cast<std::size_t>(i)],
                    [this, i] { inspectedEvent->TryClaimReward(i, *Player::Current()); });
  });
  // Makes the bar as long as all blocks together: three rewards with blocks 200 wide give 600.
  // Each of the equal sections in BarValue is then as wide as one block. Show must come first,
  // because it provides the block that is measured.
  float blockWidth = eventRewardBlocks[0]->Object().GetOrAdd<engine::RectTransform>().Width();
  slider->Object().GetOrAdd<engine::RectTransform>().SetWidth(blockWidth *
                                                              static_cast<float>(rewards.size()));
  slider->SetValue(BarValue());
}

// Adds up how full each section is, from 0 to 1, and divides by the number of sections. With
// rewards at 10, 30 and 60 and a progress of 20, the sections give 1, 0.5 and 0, so the bar stands
// at 1.5 / 3 = 0.5.
float EventPanel::BarValue() const {
  const auto& rewards = inspectedEvent->Rewards();
  float filled = 0;
  int before = 0;
  for (const EventReward& reward : rewards) {
    const int after = reward.asset.requiredProgress;
    // A reward that requires no more than the one before it adds nothing, since its section would
    // have a length of zero or less to divide by.
    if (after > before) {
      filled += std::clamp(static_cast<float>(inspectedEvent->Progress() - before) /
                               static_cast<float>(after - before),
                           0.0f, 1.0f);
    }
    before = after;
  }
  return filled / static_cast<float>(rewards.size());
}

// The last match wins, so the result depends on the list being sorted with the easiest location
// first. If the minimum levels are 10, 20 and 30, a hero of level 25 gets the second location, or
// the first if the second wasn't visited.
LocationAsset& EventPanel::FindLocation() const {
  const EventAsset& asset = inspectedEvent->Asset();
  engine::Ref<LocationAsset> chosen = asset.startLocationAsset;
  for (const auto& each : asset.furtherLocationAssets) {
    const bool isFit = each->Lvls().min <= Player::Current()->Lvl();
    if (isFit && LocationManager::Instance()->IsVisited(*each)) chosen = each;
  }
  return *chosen;
}

void EventPanel::EnterEventLocation() {
  // Choose the location before closing: FindLocation reads inspectedEvent, which OnClosed sets to
  // null.
  LocationAsset& place = FindLocation();
  Close();
  if (auto* window = UserInterface::GetWindow<LocationWindow>()) window->OpenPUW(place);
}

}  // namespace game
