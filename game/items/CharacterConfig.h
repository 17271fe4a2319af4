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

// Describes a class to players who create a hero: how it looks, and which items the new hero gets.
class CharacterConfig : public engine::Asset {
 public:
  const engine::Ref<engine::Sprite>& Icon() const { return icon; }
  const game::CharacterClass& CharacterClass() const { return *characterClass; }
  // The localization key of the text that describes the class.
  const std::string& DescriptionKey() const { return descriptionKey; }
  // The idle animation of the hero, and the painting behind it.
  const engine::Ref<engine::SpriteClip>& Figure() const { return figure; }
  const engine::Ref<engine::Sprite>& Painting() const { return painting; }

  // The equipment and the bag of a new hero. All these items are bound to the hero.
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
