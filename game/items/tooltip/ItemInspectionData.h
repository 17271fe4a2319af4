// What the user interface shows about an item of any kind.
#pragma once

#include <string>
#include <vector>

#include "engine/object/Color.h"
#include "engine/object/Ref.h"

namespace engine {
class Sprite;
}

namespace game {

class FixedRarity;
class FixedSubrarity;
class IHasDurability;
class Player;
enum class DurableState;

// What a slot shows: the icon, the frames and the amount.
struct ItemTranslationData {
  engine::Ref<engine::Sprite> IconSprite;
  engine::Ref<engine::Sprite> RaritySprite;
  engine::Ref<engine::Sprite> SubraritySprite;
  engine::Color RarityColor;
  // Only shown when it is 2 or more.
  int Amount = 1;
  // Whether the current hero can't use the item.
  bool Limited = false;
};

struct DescriptionElement {
  std::string Text;
  // Elements with lower numbers come first. Equal ones keep the order in which they were added.
  int Order = 0;
  // The localization key of a small heading above the text. Empty for no heading.
  std::string Title;
};

// Puts together the text of a tooltip. Each part of an item can add an element.
class DescriptionBlock {
 public:
  void Add(DescriptionElement element) { elements.push_back(std::move(element)); }
  std::string GetDescription() const;

 private:
  std::vector<DescriptionElement> elements;
};

// A line such as "Level 12".
struct ItemInfoBlockData {
  std::string HeaderString;
  std::string ValueString;
  engine::Color ValueColor;
};

// What a tooltip shows. Some of it depends on the player who looks at the item.
class ItemInspectionData {
 public:
  explicit ItemInspectionData(const Player* ownViewer) : viewer(ownViewer) {}

  std::string NameText;
  std::string TypeText;
  std::string RarityText;
  engine::Ref<engine::Sprite> IconSprite;
  engine::Ref<engine::Sprite> RaritySprite;
  engine::Ref<engine::Sprite> SubraritySprite;
  engine::Color RarityColor;
  // Empty for a single item.
  std::string AmountText;
  // Such as "+3". Empty for an item that isn't enchanted.
  std::string EnchantmentText;

  // Sets the name, the colour and the frames of the rarity.
  void SetRarity(const FixedRarity& rarity, const FixedSubrarity& subrarity);
  void SetAmountText(int amount);
  void SetEnchantmentText(int enchantment);

  void AddDescription(DescriptionElement element) { descriptionBlock.Add(std::move(element)); }
  std::string DescriptionText() const { return descriptionBlock.GetDescription(); }

  const std::vector<ItemInfoBlockData>& BlocksData() const { return blocksData; }
  void AddBlock(ItemInfoBlockData block) { blocksData.push_back(std::move(block)); }
  // Adds the item's level, in red when it is higher than the viewer's level.
  void AddLevelData(int lvl);
  void AddDurabilityData(const IHasDurability& item);
  void AddDurabilityData(int current, int max, DurableState state);
  // The gear score of the item alone, and with everything that was put into it.
  void AddEquipmentData(float itemGearScore, float totalGearScore);
  void AddEquipmentData(const std::string& gearScore);

 private:
  const Player* viewer;
  DescriptionBlock descriptionBlock;
  std::vector<ItemInfoBlockData> blocksData;
};

// Something that slots can show.
class IItemTranslatable {
 public:
  virtual ~IItemTranslatable() = default;
  virtual ItemTranslationData GetTranslationData() const = 0;
};

// Something that tooltips can describe.
class IItemInspectable {
 public:
  virtual ~IItemInspectable() = default;
  virtual ItemInspectionData GetInspectableData(const Player* viewer) const = 0;
};

}  // namespace game
