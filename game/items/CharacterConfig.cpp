/*
 * Registers the fields of two kinds of content data under their names: the presentation of a
 * character class with its starting items, and the single equipment entries that it lists.
 */
#include "game/items/CharacterConfig.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/animation/SpriteClip.h"
#include "game/characters/classes/CharacterClass.h"

namespace game {

ENGINE_CLASS(CharacterConfig);

void CharacterConfig::Describe(engine::Description<CharacterConfig>& description) {
  // characterClass is registered as needed because its accessor dereferences the reference without
  // a check. The accessors of the other fields return them as they are, even when empty.
  description.Field("icon", &CharacterConfig::icon)
      .Needed("characterClass", &CharacterConfig::characterClass)
      .Field("descriptionKey", &CharacterConfig::descriptionKey)
      .NamesText()
      .Field("figure", &CharacterConfig::figure)
      .Field("painting", &CharacterConfig::painting)
      .Field("equipmentItems", &CharacterConfig::equipmentItems)
      .Field("inventoryItems", &CharacterConfig::inventoryItems);
}

void StartingEquipment::Describe(engine::Description<StartingEquipment>& d) {
  d.Field("slotType", &StartingEquipment::slotType)
      .Field("assetInfo", &StartingEquipment::assetInfo);
}

}  // namespace game
