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
  // How many titles it has shown.
  int Openings() const { return openings; }

  static void Describe(engine::Description<CutsceneWindow>& d);

 private:
  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::Label> titleText;
  engine::AuthoredEvent<> openEvent;
  engine::AuthoredEvent<> closeEvent;
  int openings = 0;
};

// Lets content open and close it. Whose title has given way to another leaves that one alone.
class CutsceneWindowCaller : public engine::Component {
 public:
  void Open();
  void Close();

  static void Describe(engine::Description<CutsceneWindowCaller>& d);

 private:
  std::string titleKey;
  engine::Color titleColor;
  float revealTextIn = 1;
  int opening = 0;  // its own, or none yet
};

}  // namespace game
