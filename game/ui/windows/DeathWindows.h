// What a player who has died can choose from.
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

// The only way on leads to the last town.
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

// Offers to get up on the spot for watching a film, for a few seconds. After that, or when the
// player declines, the game is over.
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
