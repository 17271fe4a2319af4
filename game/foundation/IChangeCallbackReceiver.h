#pragma once

#include "engine/object/Event.h"

namespace game {

// Something that raises an event when it changes, such as a stat.
class IChangeCallbackReceiver {
 public:
  virtual ~IChangeCallbackReceiver() = default;

  engine::Event<> ChangedEvent;
};

}  // namespace game
