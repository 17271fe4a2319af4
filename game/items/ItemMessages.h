#pragma once

#include "game/core/LogMessage.h"

namespace game {

struct ItemAssetInfo;

// Returns a message such as "Received: Iron ore x3" for the log on the screen.
LogMessage ItemReceivedMessage(const ItemAssetInfo& info);

}  // namespace game
