// Lists of sprites as assets.
#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/foundation/collections/InspectorDictionary.h"

namespace engine {
class Sprite;
}

namespace game {

// Variants of a sprite, from which an object chooses its look.
class SpriteGroup : public engine::Asset {
 public:
  std::vector<engine::Ref<engine::Sprite>> sprites;

  static void Describe(engine::Description<SpriteGroup>& d);
};

// Sprites that code finds by name (see CommonFiles::GetSprite).
class SpritesHolder : public engine::Asset {
 public:
  InspectorDictionary<std::string, engine::Ref<engine::Sprite>> nameSpritePairs;

  static void Describe(engine::Description<SpritesHolder>& d);
};

}  // namespace game
