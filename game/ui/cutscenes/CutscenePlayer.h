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

// Tells a story over the whole screen while the game stands still. A click completes the text, the
// next one leads on.
class CutscenePlayer : public engine::Component, public IPauseCaller {
 public:
  void Play(const CutsceneAsset& asset);
  // The same for what every hero has to hear. Whoever leaves the game before its last picture was
  // clicked away hears it again.
  void Tell(const CutsceneAsset& asset);
  // What the hero hasn't heard to its end, if anything.
  void TellAgain();
  void Click();
  // Shows the next picture, or closes after the last, even while the text is still being typed.
  void GoOn();

  // When it is gone, also with its scene; whoever listens is told once.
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
  // Of this picture and the next one, which gets ready while this one is shown.
  std::vector<std::shared_ptr<const engine::Resources>> pixels;
};

}  // namespace game
