// What screens show of an item, whatever kind it is.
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

// For a cell.
struct ItemTranslationData {
  engine::Ref<engine::Sprite> IconSprite;
  engine::Ref<engine::Sprite> RaritySprite;
  engine::Ref<engine::Sprite> SubraritySprite;
  engine::Color RarityColor;
  // Shown from 2 on.
  int Amount = 1;
  bool Limited = false;
};

struct DescriptionElement {
  std::string Text;
  // The lowest stand first, equal ones as they were added.
  int Order = 0;
  // The key of a small heading above the text; none when empty.
  std::string Title;
};

// The text of a tooltip, put together from what all parts of an item have to say.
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

// For a tooltip, as one player sees it.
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
  // Empty for one that isn't enchanted, else "+3".
  std::string EnchantmentText;

  // Its name and its frames.
  void SetRarity(const FixedRarity& rarity, const FixedSubrarity& subrarity);
  void SetAmountText(int amount);
  void SetEnchantmentText(int enchantment);

  void AddDescription(DescriptionElement element) { descriptionBlock.Add(std::move(element)); }
  std::string DescriptionText() const { return descriptionBlock.GetDescription(); }

  const std::vector<ItemInfoBlockData>& BlocksData() const { return blocksData; }
  void AddBlock(ItemInfoBlockData block) { blocksData.push_back(std::move(block)); }
  // Red when it is above the viewer's.
  void AddLevelData(int lvl);
  void AddDurabilityData(const IHasDurability& item);
  void AddDurabilityData(int current, int max, DurableState state);
  // Of the item alone, and with all that was put into it.
  void AddEquipmentData(float itemGearScore, float totalGearScore);
  void AddEquipmentData(const std::string& gearScore);

 private:
  const Player* viewer;
  DescriptionBlock descriptionBlock;
  std::vector<ItemInfoBlockData> blocksData;
};

class IItemTranslatable {
 public:
  virtual ~IItemTranslatable() = default;
  virtual ItemTranslationData GetTranslationData() const = 0;
};

class IItemInspectable {
 public:
  virtual ~IItemInspectable() = default;
  virtual ItemInspectionData GetInspectableData(const Player* viewer) const = 0;
};

}  // namespace game
