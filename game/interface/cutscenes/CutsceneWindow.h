#pragma once

#include <string>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Animator;
class Label;
}  // namespace engine

namespace game {

// A title that comes in and goes again at a moment of the story.
class CutsceneWindow : public engine::Component {
 public:
  // The text follows after so many seconds of real time.
  void Open(const std::string& text, const engine::Color& color, float revealTextIn);
  void Close();

  static void Describe(engine::Description<CutsceneWindow>& d);

 private:
  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::Label> titleText;
  engine::AuthoredEvent<> openEvent;
  engine::AuthoredEvent<> closeEvent;
};

// Lets content open and close it.
class CutsceneWindowCaller : public engine::Component {
 public:
  void Open();
  void Close();

  static void Describe(engine::Description<CutsceneWindowCaller>& d);

 private:
  std::string titleKey;
  engine::Color titleColor;
  float revealTextIn = 1;
};

}  // namespace game
