// The windows that ask the player to rate the game.
#pragma once

#include <vector>

#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Button;
class Image;
class Sprite;
}  // namespace engine

namespace game {

class Links;
class RateCaller;

// Asks whether the player wants to rate the game, and tells the answer to the RateCaller.
class RateWindow : public Window {
 public:
  void Open(RateCaller& caller);
  void OnOkay();
  void OnRefuse();
  // The Escape key calls this. It must count as a refusal, or the question soon comes again.
  void Close() override { OnRefuse(); }

  static void Describe(engine::Description<RateWindow>& d);

 protected:
  void OnClosed() override { rateCaller = nullptr; }

 private:
  engine::Ref<RateCaller> rateCaller;
};

// First asks the player how many stars the game deserves. Players who give many stars are then
// asked to rate the game in the store, and others to write a mail to the developers.
class RateGame : public Window {
 public:
  // Decides at random whether to open the window, but never opens it after the player has rated the
  // game. Returns whether the window has opened.
  bool TryOpen();
  void SetStars(int count);
  void SubmitStars();
  void RateInStore();
  void MaybeLater();
  // The Escape key calls this. It must count as "Later", or the question soon comes again.
  void Close() override { MaybeLater(); }

  static void Describe(engine::Description<RateGame>& d);

 private:
  engine::Ref<Links> links;
  engine::Ref<engine::SceneObject> starPage;
  engine::Ref<engine::SceneObject> goodRatingPage;
  engine::Ref<engine::SceneObject> badRatingPage;
  std::vector<engine::Ref<engine::Image>> stars;
  engine::Ref<engine::Button> submitButton;
  engine::Ref<engine::Sprite> emptyStar;
  engine::Ref<engine::Sprite> fullStar;
  int givenStars = 0;
};

}  // namespace game
