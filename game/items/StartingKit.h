#pragma once

#include <string>

namespace game {

class CharacterConfig;

// Creates a new hero with the items that its class starts with. Returns the hero's id.
std::string CreateCharacter(const CharacterConfig& config, const std::string& name);

}  // namespace game
