// The windows that open when the hero has died.
#pragma once

#include "engine/time/Routines.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Button;
class CanvasGroup;
class Label;
class Slider;
}  // namespace engine

namespace game {

// The last window after the hero's death. Its button leads the hero back to the last town, and the
// window can't be closed in any other way.
class GameOverScript : public Window {
 public:
  void Close() override {}
  void ReviveInTown();

  static void Describe(engine::Description<GameOverScript>& d);

 protected:
  void OnOpened() override;

 private:
  engine::Routine ShowButton();

  engine::Ref<engine::Label> descriptionLabel;
  engine::Ref<engine::CanvasGroup> reviveInTownButton;
};

// Offers for a few seconds to revive the hero on the spot, if the player watches an ad. If the
// player declines or the time is over, the GameOverScript window follows.
class ReviveScript : public Window {
 public:
  void OpenRevive();
  void WatchRewardedVideo();
  void VideoWasNotWatched();
  void Close() override { VideoWasNotWatched(); }

  static void Describe(engine::Description<ReviveScript>& d);

 private:
  engine::Routine CountDown();
  void UpdateUI();
  void RewardedVideoWatched();
  void End();

  engine::Ref<GameOverScript> gameOverPanel;
  engine::Ref<engine::Slider> slider;
  engine::Ref<engine::Label> descriptionLabel;
  engine::Ref<engine::Button> adButton;
  engine::Ref<engine::Label> buttonLabel;
  bool isStopped = false;
  bool isOver = false;
  float timer = 0;  // seconds left
};

}  // namespace game
