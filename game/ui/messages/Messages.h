// What tells the player that something has happened.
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

// A row of the log. Fades in, stays for a while, fades out and makes room for those below.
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

// The log. Messages wait in line until one of its rows is free; none is lost.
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

// The latest warning, large, for as long as it takes to read it. The same one again changes
// nothing while it is shown. Runs in real time. It lies on every window that is open, and whatever
// opens later covers it.
class InGameWarning : public engine::Component {
 public:
  void ShowText(const std::string& newText, const engine::Color& color);

  static void Describe(engine::Description<InGameWarning>& d);

 protected:
  void Awake() override;

 private:
  engine::Routine Pop();

  engine::Ref<engine::Label> text;
  engine::Ref<engine::Image> plate;  // behind it, and fades with it
  float minSize = 1;
  float maxSize = 1.1f;
  float growFactor = 1;  // a second
  float minOpacity = 0;
  float maxOpacity = 1;
};

}  // namespace game
