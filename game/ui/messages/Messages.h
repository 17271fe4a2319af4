// Messages on the screen about what happens in the game.
#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routines.h"
#include "game/core/LogMessage.h"

namespace engine {
class Image;
class Label;
class LayoutElement;
struct Color;
}  // namespace engine

namespace game {

class FadeUI;

// One row of the message log. It fades in, stays for a while and fades out. Then it shrinks, so
// that the rows below it move up.
class GameMessageUI : public engine::Component {
 public:
  void Initialize(const LogMessage& message, float duration, std::function<void()> onEnd);

  static void Describe(engine::Description<GameMessageUI>& d);

 private:
  void StartDisabling(std::function<void()> onEnd);
  engine::Routine Shrink(float duration, std::function<void()> onEnd);

  engine::Ref<engine::LayoutElement> layoutElement;
  engine::Ref<FadeUI> fadeUI;
  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Label> text;
};

// The message log. Messages wait in a queue until a row is free, so none is lost.
class GameLogUI : public engine::Component {
 public:
  static void Describe(engine::Description<GameLogUI>& d);

 protected:
  void Awake() override;
  void Update() override;

 private:
  void AddMessage(const LogMessage& message) { messages.push_back(message); }
  void Free(engine::Ref<GameMessageUI> row);

  std::vector<engine::Ref<GameMessageUI>> availableMessageUIs;
  std::deque<LogMessage> messages;
};

// Shows the latest warning in large letters, for as long as it takes to read the text. Repeating a
// warning that is still shown changes nothing. Runs in real time. The warning is drawn above all
// windows that are already open, but windows that open later cover it.
class InGameWarning : public engine::Component {
 public:
  void ShowText(const std::string& newText, const engine::Color& color);

  static void Describe(engine::Description<InGameWarning>& d);

 protected:
  void Awake() override;

 private:
  engine::Routine Pop();

  engine::Ref<engine::Label> text;
  engine::Ref<engine::Image> plate;  // behind the text; fades with it
  float minSize = 1;
  float maxSize = 1.1f;
  float growFactor = 1;  // change of scale per second
  float minOpacity = 0;
  float maxOpacity = 1;
};

}  // namespace game
