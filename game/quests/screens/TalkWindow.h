#pragma once

#include <functional>
#include <string>

#include "game/presentation/interface/windows/Window.h"

namespace engine {
class Label;
}

namespace game {

// What somebody says about a quest. The talk counts once the player has confirmed it.
class TalkWindow : public Window {
 public:
  void Open(const std::string& title, const std::string& text, std::function<void()> okay = {});
  void Okay();

  static void Describe(engine::Description<TalkWindow>& d);

 private:
  engine::Ref<engine::Label> titleText;
  engine::Ref<engine::Label> contentText;
  std::function<void()> onOkay;
};

}  // namespace game
