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

// Shows a large title for a while, such as the name of a location that the hero enters.
class CutsceneWindow : public engine::Component {
 public:
  // The text appears `revealTextIn` seconds after the window, in real time.
  void Open(const std::string& text, const engine::Color& color, float revealTextIn);
  void Close();
  // How many titles the window has shown so far.
  int Openings() const { return openings; }

  static void Describe(engine::Description<CutsceneWindow>& d);

 private:
  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::Label> titleText;
  engine::AuthoredEvent<> openEvent;
  engine::AuthoredEvent<> closeEvent;
  int openings = 0;
};

// Lets events in the JSON open and close the CutsceneWindow. If other code has opened the window
// since this object did, Close does nothing, because the window then shows the title of that code.
class CutsceneWindowCaller : public engine::Component {
 public:
  void Open();
  void Close();

  static void Describe(engine::Description<CutsceneWindowCaller>& d);

 private:
  std::string titleKey;
  engine::Color titleColor;
  float revealTextIn = 1;
  int opening = 0;  // the window's Openings() when this object opened it; 0 if it never has
};

}  // namespace game
