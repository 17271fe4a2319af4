#pragma once

#include <string>

namespace game {

class CharacterConfig;

// A new character of the list, with all that its class begins with. Returns its id.
std::string CreateCharacter(const CharacterConfig& config, const std::string& name);

}  // namespace game
