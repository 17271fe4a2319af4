/*
 * Describes two kinds of sprite asset to the engine, each with one field that is tied to its
 * quoted name.
 */
#include "game/core/Sprites.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"

namespace game {

ENGINE_CLASS(SpriteGroup);
ENGINE_CLASS(SpritesHolder);

void SpriteGroup::Describe(engine::Description<SpriteGroup>& d) {
  d.Field("sprites", &SpriteGroup::sprites);
}

void SpritesHolder::Describe(engine::Description<SpritesHolder>& d) {
  d.Field("nameSpritePairs", &SpritesHolder::nameSpritePairs);
}

}  // namespace game
