#pragma once

#include <string_view>

#include "engine/content/Template.h"

namespace engine {

// An object template from its text, as content files hold them. Who makes templates in this way
// needn't compile the whole JSON library, which takes longer than most tests.
Template MakeTemplate(std::string_view text);

}  // namespace engine
