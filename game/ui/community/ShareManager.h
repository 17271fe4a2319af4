#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace engine {
class CanvasGroup;
}

namespace game {

// Sends a picture of the game to wherever the player wants it.
class ShareManager : public engine::Component {
 public:
  void ClickShare();

  static void Describe(engine::Description<ShareManager>& d);

 protected:
  void Start() override;

 private:
  engine::Routine TakeSSAndShare();

  std::string Eng, Ukr, Rus;
  std::string subject;
  // The window with the button isn't in the picture.
  engine::Ref<engine::CanvasGroup> hidden;
  std::string ShareText;
};

}  // namespace game
