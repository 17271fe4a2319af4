#pragma once

#include <optional>

#include "engine/content/Assets.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/foundation/GameTime.h"
#include "game/ui/cutscenes/Cutscene.h"

namespace engine {
class Image;
}

namespace game {

class Enabler;
class Printer;

// Tells a story over the whole screen while the game is paused. A click completes the text, the
// next click shows the next picture.
class CutscenePlayer : public engine::Component, public IPauseCaller {
 public:
  void Play(const CutsceneAsset& asset);
  // Plays a story that every hero has to see. If the player leaves the game before the end of the
  // story, TellAgain can repeat it.
  void Tell(const CutsceneAsset& asset);
  // Repeats a story that the player has left before its end. Does nothing if there is none.
  void TellAgain();
  void Click();
  // Shows the next picture, or closes after the last one. Doesn't wait until the text is complete.
  void GoOn();

  // Raised when the story is over, or when its scene is left. Afterwards all listeners are removed,
  // so each of them is called only once.
  engine::Event<> OnEndSingle;

  static void Describe(engine::Description<CutscenePlayer>& d);

 protected:
  void OnDisable() override;

 private:
  void ShowContent();
  void Close();

  engine::Ref<engine::Image> image;
  engine::Ref<Printer> printer;
  engine::Ref<Enabler> enabler;
  std::optional<Cutscene> cutscene;
  bool isRemembered = false;
  // Keeps the textures of the current picture and of the next one in memory, so that the next one
  // is loaded before it is shown.
  std::vector<std::shared_ptr<const engine::Resources>> pixels;
};

}  // namespace game
