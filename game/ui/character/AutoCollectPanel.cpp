/*
 * Connects check boxes directly to the hero's AutoCollect settings. The first OnEnable that finds
 * a player creates one tab for each block of settings, and opening a tab hands that block to
 * Translate. Each FilterPanel then gets functions that read and write the block itself, so a click
 * changes the settings at once, and OnDisable saves them.
 */
#include "game/ui/character/AutoCollectPanel.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/presentation/widgets/choices/TabsPanel.h"
#include "game/presentation/widgets/choices/Tick.h"

namespace game {

ENGINE_CLASS(FilterPanel);
ENGINE_CLASS(AutoCollectPanel);

namespace {

// Hides the enum type T behind int, so that one FilterPanel class can serve all filters. The
// functions keep the pointer, so the group must outlive them. A null group gives empty functions,
// which hide the panel.
template <class T>
FilterPanel::Filter Of(FilterGroup<T>* group) {
  if (!group) return {};
  return {[group](int value) { return group->GetValue(static_cast<T>(value)); },
          [group](int value, bool on) { group->SetValue(static_cast<T>(value), on); },
          [group] { return group->NothingSelected(); }};
}

}  // namespace

void FilterPanel::ValueTick::Describe(engine::Description<ValueTick>& d) {
  d.Field("value", &ValueTick::value).Needed("tick", &ValueTick::tick);
}

void FilterPanel::Describe(engine::Description<FilterPanel>& d) {
  d.Needed("canvasGroup", &FilterPanel::canvasGroup)
      .Needed("warningPanel", &FilterPanel::warningPanel)
      .Needed("ticks", &FilterPanel::ticks);
}

void FilterPanel::Translate(const Filter& shown) {
  // Translate runs each time a tab is opened, but the check boxes must be subscribed to only once.
  if (!std::exchange(listens, true)) {
    for (const ValueTick& each : ticks) each.tick->Changed.Add(this, &FilterPanel::OnTicked);
  }
  filter = shown;
  Object().SetActive(bool(filter.getValue));
  // Calling an empty std::function throws an exception, so nothing below may run without a filter.
  if (!filter.getValue) return;
  for (const ValueTick& each : ticks) each.tick->SetValue(filter.getValue(each.value), false);
  CheckSelection();
}

void FilterPanel::OnTicked(bool) {
  // The handler isn't told which check box has changed, so it writes all of them.
  for (const ValueTick& each : ticks) filter.setValue(each.value, each.tick->Selected());
  CheckSelection();
}

void FilterPanel::CheckSelection() { warningPanel->SetActive(filter.nothingSelected()); }

void FilterPanel::SetOn(bool on) {
  constexpr float grey = 0.3f;
  canvasGroup->SetAlpha(on ? 1 : grey);
  canvasGroup->SetTakesInput(on);
}

void AutoCollectPanel::Describe(engine::Description<AutoCollectPanel>& d) {
  d.Needed("tabsPanel", &AutoCollectPanel::tabsPanel)
      .Needed("enabledTick", &AutoCollectPanel::enabledTick)
      .Needed("rarityFilterPanel", &AutoCollectPanel::rarityFilterPanel)
      .Needed("subrarityFilterPanel", &AutoCollectPanel::subrarityFilterPanel)
      .Needed("equipmentTypeFilterPanel", &AutoCollectPanel::equipmentTypeFilterPanel);
}

void AutoCollectPanel::OnEnable() {
  Player* player = Player::Current();
  // Once autoCollect is set, the tabs exist and are kept. Without a player, the next OnEnable
  // tries again.
  if (autoCollect || !player) return;
  autoCollect = player->Object().Get<AutoCollect>();
  enabledTick->Changed.Add(this, &AutoCollectPanel::OnEnabledTicked);
  std::vector<TabData> tabs;
  for (AutoCollect::Block& each : autoCollect->Blocks()) {
    // The tab keeps a pointer to the block, so the blocks must not move in memory while the tabs
    // are in use.
    tabs.push_back({Localize(each.Name), [this, shown = &each] { Translate(*shown); }});
  }
  tabsPanel->SetTranslation(tabs);
  tabsPanel->TrySelectFirstTab();
}

void AutoCollectPanel::OnDisable() {
  if (autoCollect) autoCollect->Save();
}

void AutoCollectPanel::Translate(AutoCollect::Block& shown) {
  // Must be set before OnEnabledTicked is called below, because that writes to the block.
  block = &shown;
  enabledTick->SetValue(block->Enabled, false);
  rarityFilterPanel->Translate(Of(&block->rarities));
  // Unlike the rarities, these two filters are held by pointers that can be null.
  subrarityFilterPanel->Translate(Of(block->subrarities.get()));
  equipmentTypeFilterPanel->Translate(Of(block->types.get()));
  // Writes the same value back to the block. The call is needed to grey out or enable the three
  // panels.
  OnEnabledTicked(block->Enabled);
}

void AutoCollectPanel::OnEnabledTicked(bool on) {
  block->Enabled = on;
  for (const auto& panel : {rarityFilterPanel, subrarityFilterPanel, equipmentTypeFilterPanel}) {
    panel->SetOn(on);
  }
}

}  // namespace game
