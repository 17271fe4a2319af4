#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

namespace engine {

// Members stay in the order of the text.
using Json = nlohmann::ordered_json;

// The object's member of this name, added at the end if there is none. The library's own way copies
// all others with all that they hold whenever it needs more room.
Json& Member(Json& object, const std::string& name);

enum class DoubledKeys { LastHolds, AreErrors };

// Reads a whole text. False, with the place and reason in "error", for anything that is no
// JSON or lies deeper than 64 levels. Never throws.
bool ParseJson(std::string_view text, Json& result, std::string& error,
               DoubledKeys doubledKeys = DoubledKeys::LastHolds);

}  // namespace engine
