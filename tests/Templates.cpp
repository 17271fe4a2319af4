/*
 * Parses JSON text into a template; malformed text makes the parser throw.
 */
#include "tests/Templates.h"

#include <nlohmann/json.hpp>

namespace engine {

Template MakeTemplate(std::string_view text) { return Template(Json::parse(text)); }

}  // namespace engine
