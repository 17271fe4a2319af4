#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Label;
}

namespace game {

// A loading overlay: covers the screen with a text while something takes long. The game isn't
// paused. A single Close is enough, even after several calls of Open. Make sure that Close is
// called even if the operation fails.
class WaitWindow : public engine::Component {
 public:
  void Open();  // shows "Please wait"
  void Open(const std::string& message);
  void Close();

  static void Describe(engine::Description<WaitWindow>& d);

 private:
  engine::Ref<engine::Label> text;
};

}  // namespace game
