/*
 * Reads a tag's name from the content field "name".
 */
#include "game/characters/Tag.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(Tag);

void Tag::Describe(engine::Description<Tag>& d) { d.Field("name", &Tag::name).NamesText(); }

}  // namespace game
