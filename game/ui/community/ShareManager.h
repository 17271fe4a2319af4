#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace engine {
class CanvasGroup;
}

namespace game {

// Takes a screenshot and lets the player share it.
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
  // The window that contains the share button. It is hidden in the screenshot.
  engine::Ref<engine::CanvasGroup> hidden;
  std::string ShareText;
};

}  // namespace game
