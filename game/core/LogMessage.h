#pragma once

#include <string>

#include "engine/object/Ref.h"

namespace engine {
class Sprite;
}

namespace game {

// A translated line for the log on the screen.
struct LogMessage {
  std::string Text;
  engine::Ref<engine::Sprite> Sprite;
};

}  // namespace game
