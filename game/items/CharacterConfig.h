#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/characters/classes/EquipmentType.h"
#include "game/items/ItemAssetInfo.h"

namespace engine {
class Sprite;
class SpriteClip;
}  // namespace engine

namespace game {

class CharacterClass;

struct StartingEquipment {
  EquipmentSlotTypeEnum slotType{};
  ItemAssetInfo assetInfo;

  static void Describe(engine::Description<StartingEquipment>& d);
};

// What the player sees and gets when he makes a character of a class.
class CharacterConfig : public engine::Asset {
 public:
  const engine::Ref<engine::Sprite>& Icon() const { return icon; }
  const game::CharacterClass& CharacterClass() const { return *characterClass; }
  // Of the text that describes the class.
  const std::string& DescriptionKey() const { return descriptionKey; }
  // How he stands about, and before what.
  const engine::Ref<engine::SpriteClip>& Figure() const { return figure; }
  const engine::Ref<engine::Sprite>& Painting() const { return painting; }

  // What a new one wears, and has in its bag. All of it is bound to the character.
  const std::vector<StartingEquipment>& EquipmentItems() const { return equipmentItems; }
  const std::vector<ItemAssetInfo>& InventoryItems() const { return inventoryItems; }

  static void Describe(engine::Description<CharacterConfig>& description);

 private:
  engine::Ref<engine::Sprite> icon;
  engine::Ref<game::CharacterClass> characterClass;
  std::string descriptionKey;
  engine::Ref<engine::SpriteClip> figure;
  engine::Ref<engine::Sprite> painting;
  std::vector<StartingEquipment> equipmentItems;
  std::vector<ItemAssetInfo> inventoryItems;
};

}  // namespace game
