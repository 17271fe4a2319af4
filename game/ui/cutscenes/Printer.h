#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace engine {
class Label;
}

namespace game {

// Types a text onto its label, letter by letter, in real time.
class Printer : public engine::Component {
 public:
  void Print(const std::string& text);
  bool IsPrinting() const { return isPrinting; }
  // Shows the rest as soon as the letter that is being typed is there.
  void ForcePrintAll() { isPrinting = false; }
  // Stops, and empties the label.
  void Reset();

  static void Describe(engine::Description<Printer>& d);

 private:
  engine::Routine Type(std::string text);
  void ShowEndMark(bool shown);

  engine::Ref<engine::Label> textLabel;
  engine::Ref<engine::SceneObject> endMark;  // seen when all is there; may be none
  bool isPrinting = false;
};

}  // namespace game
