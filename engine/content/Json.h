#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

namespace engine {

// JSON whose objects keep their members in the order of the text.
using Json = nlohmann::ordered_json;

// Returns the object's member with this name. If there is none, adds it at the end, with the value
// null. Use this instead of the library's operator[]: that copies all members, with everything in
// them, whenever the object needs more memory.
Json& Member(Json& object, const std::string& name);

enum class DoubledKeys { LastHolds, AreErrors };

// Parses a whole text. Returns false when it isn't valid JSON or is nested more than 64 levels
// deep. Then "error" holds the place and the reason. Never throws.
bool ParseJson(std::string_view text, Json& result, std::string& error,
               DoubledKeys doubledKeys = DoubledKeys::LastHolds);

}  // namespace engine
