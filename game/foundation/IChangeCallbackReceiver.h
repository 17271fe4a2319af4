#pragma once

#include "engine/object/Event.h"

namespace game {

// Something whose changes others follow.
class IChangeCallbackReceiver {
 public:
  virtual ~IChangeCallbackReceiver() = default;

  engine::Event<> ChangedEvent;
};

}  // namespace game
