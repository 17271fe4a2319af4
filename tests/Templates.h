#pragma once

#include <string_view>

#include "engine/content/Template.h"

namespace engine {

// Makes an object template from JSON text like that of content files. Use this instead of including
// the JSON library, which takes longer to compile than most tests.
Template MakeTemplate(std::string_view text);

}  // namespace engine
