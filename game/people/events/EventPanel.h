// The screen of the season.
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

// One step: what one gets, and what is still missing, or a button to take it.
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

// Lights up while a reward waits: nobody gets it any more once the season has ended.
class EventRewardHint : public engine::Component, public IPlayerView {
 public:
  void Initialize(Player& player) override;

  static void Describe(engine::Description<EventRewardHint>& d);

 private:
  void UpdateSign();

  engine::Ref<GameEventHandler> handler;
  engine::Ref<engine::SceneObject> sign;
};

// Shows the first season that is on. Says so when there is none, or when nobody can tell.
class EventPanel : public Window {
 public:
  void EnterEventLocation();

  static void Describe(engine::Description<EventPanel>& d);

 protected:
  void OnOpened() override;
  void OnClosed() override;

 private:
  // The one that suits the player's level best, of those that he can travel to.
  LocationAsset& FindLocation() const;
  void UpdateUI();
  // Each step is a part of the bar of the same length, however much it asks for.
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
  // One of the three is shown.
  engine::Ref<engine::SceneObject> eventContent;
  engine::Ref<engine::SceneObject> checkInternetPanel;
  engine::Ref<engine::SceneObject> noEventsPanel;

  engine::Ref<GameEvent> inspectedEvent;
  AutoIncreasedList<EventRewardBlock*> eventRewardBlocks{
      [this] { return &eventRewardBlockTemplate.Create(eventRewardsContent.Get()); }};
};

}  // namespace game
