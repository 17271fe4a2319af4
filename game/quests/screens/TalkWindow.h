#pragma once

#include <functional>
#include <string>

#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Label;
}

namespace game {

// What somebody says about a quest. It counts as read whichever way the player closes it, but not
// when the game is left instead.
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
