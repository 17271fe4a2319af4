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

// A font made of sprites, for numbers that appear in large quantities.
class SpriteFont : public engine::Asset {
 public:
  // Replaces characters that have no sprite. Can be null.
  engine::Ref<engine::Sprite> DefaultSymbol;
  // The sprites by their characters, such as {"7": "number/7"}.
  InspectorDictionary<std::string, engine::Ref<engine::Sprite>> Symbols;

  engine::Ref<engine::Sprite> GetSymbol(std::string_view character) const;
  std::vector<engine::Ref<engine::Sprite>> GetSymbols(std::string_view text) const;

  static void Describe(engine::Description<SpriteFont>& d);
};

}  // namespace game
