// The window of the current seasonal event.
#pragma once

#include <functional>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/characters/actors/IPlayerView.h"
#include "game/foundation/collections/AutoIncreasedList.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Button;
class Image;
class Label;
class RectTransform;
class Slider;
class Sprite;
}  // namespace engine

namespace game {

class GameEvent;
class GameEventHandler;
class ItemTranslationsPanel;
class LocationAsset;
struct EventReward;

// Shows one reward: its items, and below them one of three things. This is the progress that the
// reward requires, a button to claim the reward, or a text that it was claimed.
class EventRewardBlock : public engine::Component {
 public:
  void Translate(int progress, engine::Ref<engine::Sprite> progressItem, const EventReward& reward,
                 std::function<void()> onClaim);
  void Claim();

  static void Describe(engine::Description<EventRewardBlock>& d);

 private:
  engine::Ref<ItemTranslationsPanel> itemTranslations;
  engine::Ref<engine::SceneObject> line;
  engine::Ref<engine::Image> progressItemImage;
  engine::Ref<engine::Label> requiredProgressText;
  engine::Ref<engine::SceneObject> claimedText;
  engine::Ref<engine::Button> claimButton;
  std::function<void()> claimAction;
};

// Shows a sign while a reward can be claimed. The player loses unclaimed rewards when the event
// ends.
class EventRewardHint : public engine::Component, public IPlayerView {
 public:
  void Initialize(Player& player) override;

  static void Describe(engine::Description<EventRewardHint>& d);

 private:
  void UpdateSign();

  engine::Ref<GameEventHandler> handler;
  engine::Ref<engine::SceneObject> sign;
};

// Shows the first active event. If no event is active, the window says so. If the date isn't known,
// the window asks the player to check the network connection.
class EventPanel : public Window {
 public:
  void EnterEventLocation();

  static void Describe(engine::Description<EventPanel>& d);

 protected:
  void OnOpened() override;
  void OnClosed() override;

 private:
  // Returns the location of the event that fits the player's level best, among those that the
  // player has visited before. Returns the startLocationAsset if there is no better one.
  LocationAsset& FindLocation() const;
  void UpdateUI();
  // The value of the progress bar from 0 to 1. Each reward takes up an equally long section of the
  // bar, whatever progress it requires.
  float BarValue() const;

  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::Label> descriptionText;
  engine::Ref<engine::Label> endDateText;
  engine::Ref<engine::Label> progressText;
  engine::Ref<engine::Image> progressImage;
  engine::Ref<engine::Image> background;
  engine::Ref<engine::Button> teleportButton;
  engine::Ref<engine::Label> teleportButtonText;
  engine::Ref<engine::Slider> slider;
  engine::Ref<engine::SceneObject> eventRewardsContent;
  engine::TemplateOf<EventRewardBlock> eventRewardBlockTemplate;
  // Only one of these three is visible at a time.
  engine::Ref<engine::SceneObject> eventContent;
  engine::Ref<engine::SceneObject> checkInternetPanel;
  engine::Ref<engine::SceneObject> noEventsPanel;

  engine::Ref<GameEvent> inspectedEvent;
  AutoIncreasedList<EventRewardBlock*> eventRewardBlocks{
      [this] { return &eventRewardBlockTemplate.Create(eventRewardsContent.Get()); }};
};

}  // namespace game
