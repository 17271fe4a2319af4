#pragma once

#include "engine/content/Template.h"

namespace game {

// An object template from its text, as content files hold them.
engine::Template MakeTemplate(const char* text);

}  // namespace game
