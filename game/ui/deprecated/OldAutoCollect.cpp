/*
 * Holds the settings for automatic pickup together with the window that edits them. Opening the
 * window pairs settings blocks with widgets by index, and each widget loads its values and
 * subscribes to its controls. From then on, ticks and sliders write straight into the settings in
 * memory. Closing detaches the widgets and then saves.
 */
#include "game/ui/deprecated/OldAutoCollect.h"

#include <cmath>

#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/canvas/Slider.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/core/SavedRecords.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/collections/Lists.h"
#include "game/presentation/deprecated/Ticks.h"
#include "game/presentation/deprecated/UIAnimatorNew.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/ui/deprecated/OldRarities.h"

namespace game {

ENGINE_CLASS(ArmorTypeInspector);

namespace AutoCollection {

void Block::Describe(engine::Description<Block>& d) {
  d.Field("selected", &Block::selected).Field("rarities", &Block::rarities);
}

// Changed is raised even if the value is the same as before.
void Block::SetSelected(bool value) {
  selected = value;
  Changed();
}

// The number is stored as given, and Rarities() limits it on reading, so a stored 0 counts as 1.
// It is a count, not a rarity: a higher number collects more.
void Block::SetMinRarity(int minRarity) {
  rarities = minRarity;
  Changed();
}

void EquipmentBlock::Describe(engine::Description<EquipmentBlock>& d) {
  d.Base<Block>().Field("armorTypes", &EquipmentBlock::armorTypes);
}

bool EquipmentBlock::HasArmorType(EquipmentTypeEnum type) const {
  return Contains(armorTypes, type);
}

void EquipmentBlock::AddArmorType(EquipmentTypeEnum type) {
  // Keeps each type in the list at most once.
  if (!HasArmorType(type)) armorTypes.push_back(type);
}

void AutoCollect::Describe(engine::Description<AutoCollect>& d) {
  d.Field("equipmentBlock", &AutoCollect::equipmentBlock)
      .Field("gems", &AutoCollect::gems)
      .Field("resources", &AutoCollect::resources)
      .Field("potions", &AutoCollect::potions)
      .Field("books", &AutoCollect::books)
      .Field("questItems", &AutoCollect::questItems)
      .Field("runes", &AutoCollect::runes);
}

void AutoCollect::Save() const { SaveObjectPrefs(saveKey, *this); }

}  // namespace AutoCollection

namespace UI::AutoCollection {

ENGINE_CLASS(SettingsBlock);
ENGINE_CLASS(AutoCollectBlockUI);
ENGINE_CLASS(AutoCollectEquipmentBlockUI);
ENGINE_CLASS(AutoCollectUI);

void SettingsBlock::Describe(engine::Description<SettingsBlock>& d) {
  d.Needed("layoutElement", &SettingsBlock::layoutElement)
      .Field("maxHeight", &SettingsBlock::maxHeight)
      .Needed("slider", &SettingsBlock::slider)
      .Needed("raritiesText", &SettingsBlock::raritiesText)
      .Field("selectedOverlays", &SettingsBlock::selectedOverlays)
      .Field("desiredHeight", &SettingsBlock::desiredHeight)
      .Method("OnValueChanged", &SettingsBlock::OnValueChanged);
}

void SettingsBlock::SetValue(int value) {
  // The silent setter is used because OnValueChanged calls this method while it handles the
  // slider's own event.
  slider->SetValueSilently(value);
  UpdateUI(value);
}

void SettingsBlock::UpdateUI(int value) {
  for (std::size_t i = 0; i < selectedOverlays.size(); ++i) {
    selectedOverlays[i]->SetActive(static_cast<int>(i) < value);
  }
  constexpr int highest = 6;
  // Converts the count into the lowest rarity collected: a value of 2 gives the range 5 to 6, and
  // a value of 6 gives 1 to 6.
  raritiesText->SetText(DescribeOldRarities(highest + 1 - value, highest));
}

// Puts the whole number back on the slider before passing it on, so that the slider, the text and
// the subscribers agree.
void SettingsBlock::OnValueChanged(double value) {
  SetValue(ToInt(value));
  Changed(ToInt(value));
}

void SettingsBlock::SetHeight(float height) { layoutElement->SetPreferredHeight(height); }

// Sets the target and the present height together, so that Update finds nothing to animate.
void SettingsBlock::SetMinHeightImmediately() {
  SetMinDesiredHeight();
  SetHeight(desiredHeight);
}

void SettingsBlock::SetMaxHeightImmediately() {
  SetMaxDesiredHeight();
  SetHeight(desiredHeight);
}

void SettingsBlock::Update() {
  const float height = layoutElement->PreferredHeight().value_or(0);
  if (height == desiredHeight) return;
  // Covers a share of the remaining distance that grows with the frame time. At 0.02 seconds the
  // share is 0.2, so unfolding from 0 to 134 begins with a step to 26.8. The limit of 1 prevents
  // overshooting in frames longer than 0.1 seconds.
  const float share = std::clamp(World().clock.RealDelta() * 10, 0.0f, 1.0f);
  SetHeight(std::lerp(height, desiredHeight, share));
}

void AutoCollectBlockUI::Describe(engine::Description<AutoCollectBlockUI>& d) {
  d.Field("itemTypeText", &AutoCollectBlockUI::itemTypeText)
      .Needed("selectTick", &AutoCollectBlockUI::selectTick)
      .Needed("rarityBlock", &AutoCollectBlockUI::rarityBlock);
}

// Each value is loaded before its subscription is made, so loading can't write back into the
// block. The height is set without animation, so that the window opens with its blocks already
// folded or unfolded.
void AutoCollectBlockUI::Initialize(game::AutoCollection::Block& newBlock) {
  block = &newBlock;
  selectTick->SetValue(block->Selected());
  selectTick->Changed.Add(this, &AutoCollectBlockUI::SetSelected);
  if (block->Selected()) {
    rarityBlock->SetMaxHeightImmediately();
  } else {
    rarityBlock->SetMinHeightImmediately();
  }
  rarityBlock->SetValue(block->Rarities());
  // The settings block itself is the subscriber, so slider changes bypass this widget. Terminate
  // has to name the same block to undo this.
  rarityBlock->Changed.Add(block.Get(), &game::AutoCollection::Block::SetMinRarity);
}

void AutoCollectBlockUI::SetSelected(bool value) {
  block->SetSelected(value);
  if (value) {
    rarityBlock->SetMaxDesiredHeight();
  } else {
    rarityBlock->SetMinDesiredHeight();
  }
}

// The block is cleared last, since it is needed to remove its subscription. If the subscriptions
// stayed, the slider would go on changing the old block after another one is shown.
void AutoCollectBlockUI::Terminate() {
  selectTick->Changed.Remove(this, &AutoCollectBlockUI::SetSelected);
  rarityBlock->Changed.Remove(block.Get(), &game::AutoCollection::Block::SetMinRarity);
  block = nullptr;
}

void AutoCollectEquipmentBlockUI::Describe(engine::Description<AutoCollectEquipmentBlockUI>& d) {
  d.Base<AutoCollectBlockUI>()
      .Needed("typeTicks", &AutoCollectEquipmentBlockUI::typeTicks)
      .Method("AddArmorType", &AutoCollectEquipmentBlockUI::AddArmorType)
      .Method("RemoveArmorType", &AutoCollectEquipmentBlockUI::RemoveArmorType);
}

// Null if there is no block or if it is of another kind.
game::AutoCollection::EquipmentBlock* AutoCollectEquipmentBlockUI::EquipmentBlock() const {
  return dynamic_cast<game::AutoCollection::EquipmentBlock*>(block.Get());
}

void AutoCollectEquipmentBlockUI::Initialize(game::AutoCollection::Block& newBlock) {
  AutoCollectBlockUI::Initialize(newBlock);
  for (const auto& tick : typeTicks) {
    // The result of EquipmentBlock() is used unchecked, so this widget must be paired with the
    // equipment block, which comes first in Blocks(). A tick that reports its new value here does
    // no harm: adding a listed type or removing an absent one changes nothing.
    tick->SetValue(
        EquipmentBlock()->HasArmorType(tick->Object().GetRequired<ArmorTypeInspector>().Value()));
  }
}

void AutoCollectEquipmentBlockUI::AddArmorType(engine::Ref<ArmorTypeInspector> inspector) {
  // The block is null after Terminate, so a late call from a check box is ignored.
  if (auto* equipment = EquipmentBlock()) equipment->AddArmorType(inspector->Value());
}

void AutoCollectEquipmentBlockUI::RemoveArmorType(engine::Ref<ArmorTypeInspector> inspector) {
  if (auto* equipment = EquipmentBlock()) equipment->RemoveArmorType(inspector->Value());
}

void AutoCollectUI::Describe(engine::Description<AutoCollectUI>& d) {
  d.Needed("animator", &AutoCollectUI::animator)
      .Needed("autoCollectBlocksUI", &AutoCollectUI::autoCollectBlocksUI)
      .Method("Close", &AutoCollectUI::Close);
}

void AutoCollectUI::Open(game::AutoCollection::AutoCollect& newAutoCollect) {
  autoCollect = &newAutoCollect;
  const auto blocks = autoCollect->Blocks();
  // Stops at the shorter list: with 7 blocks and 5 widgets, the last two blocks can't be edited.
  for (std::size_t i = 0; i < std::min(blocks.size(), autoCollectBlocksUI.size()); ++i) {
    autoCollectBlocksUI[i]->Initialize(*blocks[i]);
  }
  animator->OpenWindow();
  AudioManager::PlayButtonSound();
}

void AutoCollectUI::Close() {
  // A second press while the window is closing must not detach the widgets or save again.
  if (!autoCollect || animator->GetState() == UIAnimatorNew::State::Closing) return;
  for (const auto& each : autoCollectBlocksUI) each->Terminate();
  autoCollect->Save();
  autoCollect = nullptr;
  animator->CloseWindow();
  AudioManager::PlayButtonSound();
}

}  // namespace UI::AutoCollection
}  // namespace game
