#pragma once

#include <string>

#include "engine/object/Ref.h"

namespace engine {
class Sprite;
}

namespace game {

// A line of the log on the screen, translated already.
struct LogMessage {
  std::string Text;
  engine::Ref<engine::Sprite> Sprite;
};

}  // namespace game
