#pragma once

#include <functional>
#include <string>

#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Label;
}

namespace game {

// Shows what an NPC says about a quest. The callback `read` is called whenever the player closes
// the window, but not if the player leaves the game while the window is open.
class TalkWindow : public Window {
 public:
  using Callback = std::function<void()>;

  void Open(const std::string& title, const std::string& text, Callback read = {});
  void Close() override;

  static void Describe(engine::Description<TalkWindow>& d);

 private:
  engine::Ref<engine::Label> titleText;
  engine::Ref<engine::Label> contentText;
  Callback onRead;
};

}  // namespace game
