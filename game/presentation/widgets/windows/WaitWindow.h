#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Label;
}

namespace game {

// Covers the screen with a text while something long goes on. The game isn't paused, and one
// Close ends it however often it was opened. Close it on every way out of the operation.
class WaitWindow : public engine::Component {
 public:
  void Open();  // with "Please wait"
  void Open(const std::string& message);
  void Close();

  static void Describe(engine::Description<WaitWindow>& d);

 private:
  engine::Ref<engine::Label> text;
};

}  // namespace game
