// What a player who has died can choose from.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/foundation/GameTime.h"

namespace engine {
class Button;
class CanvasGroup;
class Label;
class Slider;
}  // namespace engine

namespace game {

class UIAnimator;

// The only way on leads to the last town. The game stands still meanwhile.
class GameOverScript : public engine::Component, public IPauseCaller {
 public:
  void Open();
  void ReviveInTown();

  static void Describe(engine::Description<GameOverScript>& d);

 protected:
  void OnDestroy() override { Unpause(*this); }

 private:
  engine::Routine ShowButton();

  engine::Ref<UIAnimator> animator;
  engine::Ref<engine::CanvasGroup> reviveInTownButton;
};

// Offers to get up on the spot for watching a film, for a few seconds. After that, or when the
// player declines, the game is over.
class ReviveScript : public engine::Component {
 public:
  void OpenRevive();
  void WatchRewardedVideo();
  void VideoWasNotWatched();

  static void Describe(engine::Description<ReviveScript>& d);

 private:
  engine::Routine CountDown();
  void UpdateUI();
  void RewardedVideoWatched();
  void Close();

  engine::Ref<GameOverScript> gameOverPanel;
  engine::Ref<engine::Slider> slider;
  engine::Ref<UIAnimator> animator;
  engine::Ref<engine::Label> descriptionLabel;
  engine::Ref<engine::Button> adButton;
  engine::Ref<engine::Label> buttonLabel;
  bool isStopped = false;
  bool isOver = false;
  float timer = 0;  // seconds left
};

}  // namespace game
