#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/foundation/collections/InspectorDictionary.h"

namespace engine {
class Sprite;
}

namespace game {

// A typeface of sprites, for numbers that are shown by the dozen.
class SpriteFont : public engine::Asset {
 public:
  // Stands for every character that has no sprite of its own. May be none.
  engine::Ref<engine::Sprite> DefaultSymbol;
  // By the character, {"7": "number/7"}.
  InspectorDictionary<std::string, engine::Ref<engine::Sprite>> Symbols;

  engine::Ref<engine::Sprite> GetSymbol(std::string_view character) const;
  // One for each character of the text.
  std::vector<engine::Ref<engine::Sprite>> GetSymbols(std::string_view text) const;

  static void Describe(engine::Description<SpriteFont>& d);
};

}  // namespace game
