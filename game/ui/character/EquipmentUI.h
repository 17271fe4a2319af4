#pragma once

#include <optional>
#include <vector>

#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/characters/classes/EquipmentType.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/collections/SerializablePair.h"

namespace engine {
class AudioClip;
class Image;
class Label;
}  // namespace engine

namespace game {

class CharacterConfig;
class Equipment;
class HeroPicture;
class Item;
class ItemSlotUI;
class Player;

// Shows the equipment that the hero wears, a picture of the hero, and the gear score.
class EquipmentUI : public engine::Component {
 public:
  // A range of gear scores that is shown in the colour of a rarity. minValue and maxValue belong to
  // the range. If one of them is missing, the range has no limit on that side.
  struct RarityGearGroup {
    Rarity rarity = Rarity::Common;
    std::optional<int> minValue;
    std::optional<int> maxValue;

    bool ValueIsInside(int value) const {
      return value >= minValue.value_or(value) && value <= maxValue.value_or(value);
    }
    float GetFill(int value) const;
    static void Describe(engine::Description<RarityGearGroup>& d);
  };
  struct GearScoreRarityData {
    engine::Color Color{0, 0, 0, 0};
    float Fill = 0;
  };

  void Initialize(Equipment& worn, Player& player);
  GearScoreRarityData GetEquipmentScoreGroup(int gearScore) const;

  static void Describe(engine::Description<EquipmentUI>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void UpdateName();
  void UpdateGearScoreText(int gearScore);
  void OnItemChanged(Item* item);
  void HighlightSlot(bool on, Item& item);

  engine::Ref<engine::Label> charNameText;
  engine::Ref<engine::Label> charClassText;
  engine::Ref<engine::Label> GearScoreNameText;
  engine::Ref<engine::Label> GearScoreText;
  engine::Ref<engine::Image> GearScoreFill;
  engine::Ref<engine::AudioClip> equipSound;
  // Sounds of certain types of equipment. All other types use equipSound.
  SerializablePairs<EquipmentTypeEnum, engine::Ref<engine::AudioClip>> equipSounds;
  engine::Ref<engine::AudioClip> unequipSound;
  // One entry for each class. `picture` shows the entry of the hero's class.
  std::vector<engine::Ref<CharacterConfig>> classPictures;
  engine::Ref<HeroPicture> picture;
  // The views of the equipment's slots, in the same order as the slots.
  std::vector<engine::Ref<ItemSlotUI>> slotUIs;
  std::vector<RarityGearGroup> rarityGearGroups{{Rarity::Common, 0, 299},
                                                {Rarity::Uncommon, 300, 1499},
                                                {Rarity::Rare, 1500, 7499},
                                                {Rarity::Epic, 7500, 14'999},
                                                {Rarity::Legendary, 15'000, 29'999},
                                                {Rarity::Mythical, 30'000, {}}};
  engine::Ref<Equipment> equipment;
  engine::Ref<Player> owner;
};

}  // namespace game
