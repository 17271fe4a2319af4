/*
 * Turns the numbers and traits of an item into the texts, colours and blocks that a tooltip
 * displays. Setters overwrite single fields, while the level, durability and gear score methods
 * append a block through AddBlock, so the blocks are stored in the order of the calls. Description
 * elements are instead collected first, then sorted and joined each time the text is asked for.
 */
#include "game/items/tooltip/ItemInspectionData.h"

#include <algorithm>

#include "game/characters/actors/Player.h"
#include "game/core/CommonFiles.h"
#include "game/core/Localization.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemTraits.h"

namespace game {
namespace {

constexpr engine::Color white{1, 1, 1};
constexpr engine::Color refusedColor{0.94f, 0.25f, 0.29f};
constexpr engine::Color orange{1, 0.5f, 0};

}  // namespace

std::string DescriptionBlock::GetDescription() const {
  // Sorting a copy lets this const method leave the stored elements in the order of their
  // addition.
  auto sorted = elements;
  std::ranges::stable_sort(sorted, {}, &DescriptionElement::Order);
  std::string text;
  for (const DescriptionElement& element : sorted) {
    // Comparing addresses finds the first element even if two hold equal texts. It works because
    // the loop variable refers into the sorted list.
    if (&element != &sorted.front()) text += "<line-height=50%>\n<line-height=100%>\n";
    if (!element.Title.empty()) {
      text += "<size=75%><color=#626778>" + Localize(element.Title) +
              "\n</color><line-height=50%><size=100%><line-height=100%>";
    }
    text += element.Text;
  }
  return text;
}

void ItemInspectionData::SetRarity(const FixedRarity& rarity, const FixedSubrarity& subrarity) {
  RarityText = CommonFiles::GetRarityString(rarity, subrarity);
  RaritySprite = rarity.Frame();
  SubraritySprite = subrarity.Frame();
  RarityColor = rarity.Color();
}

void ItemInspectionData::SetAmountText(int amount) {
  AmountText = amount < 2 ? "" : std::to_string(amount);
}

void ItemInspectionData::SetEnchantmentText(int enchantment) {
  EnchantmentText = enchantment <= 0 ? "" : "+" + std::to_string(enchantment);
}

void ItemInspectionData::AddLevelData(int lvl) {
  // Without a viewer, the level stays white. A viewer of level 10 sees level 12 in red but level
  // 10 in white.
  bool tooHigh = viewer && viewer->Lvl() < lvl;
  AddBlock({Localize("Level"), std::to_string(lvl), tooHigh ? refusedColor : white});
}

void ItemInspectionData::AddDurabilityData(const IHasDurability& item) {
  AddDurabilityData(item.CurrentDurability(), item.MaxDurability(), item.GetState());
}

void ItemInspectionData::AddDurabilityData(int current, int max, DurableState state) {
  engine::Color color = white;
  if (state == DurableState::AlmostBroken) color = orange;
  if (state == DurableState::Broken) color = refusedColor;
  AddBlock({Localize("Durability"), std::to_string(current) + " / " + std::to_string(max), color});
}

void ItemInspectionData::AddEquipmentData(float itemGearScore, float totalGearScore) {
  // The scores are compared as whole numbers, so a difference that ToInt removes isn't shown.
  // Scores of 100 and 120 give 120, followed by 100 in brackets.
  int item = ToInt(itemGearScore);
  int total = ToInt(totalGearScore);
  AddEquipmentData(item == total
                       ? std::to_string(total)
                       : Format("<style=IncreasedValue>{0}</style> <style=BaseValue>({1})</style>",
                                total, item));
}

void ItemInspectionData::AddEquipmentData(const std::string& gearScore) {
  AddBlock({Localize("GearScore(Single)"), gearScore, white});
}

}  // namespace game
