#pragma once

#include "engine/content/Asset.h"

namespace engine {

// A typeface; being written.
class Font : public Asset {};

}  // namespace engine
