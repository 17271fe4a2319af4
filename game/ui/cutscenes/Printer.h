#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace engine {
class Label;
}

namespace game {

// Types a text onto its label letter by letter. Runs in real time, so it works while the game is
// paused.
class Printer : public engine::Component {
 public:
  void Print(const std::string& text);
  bool IsPrinting() const { return isPrinting; }
  // Shows the whole text as soon as the next letter is due.
  void ForcePrintAll() { isPrinting = false; }
  // Stops typing and empties the label.
  void Reset();

  static void Describe(engine::Description<Printer>& d);

 private:
  engine::Routine Type(std::string text);
  void ShowEndMark(bool shown);

  engine::Ref<engine::Label> textLabel;
  engine::Ref<engine::SceneObject> endMark;  // shown when the text is complete; optional
  bool isPrinting = false;
};

}  // namespace game
