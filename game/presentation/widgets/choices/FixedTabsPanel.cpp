/*
 * Runs a row of tabs in which selecting one unselects the others. Select changes the tab's look,
 * raises its authored event and then Selected. Through Selected the panel learns of the choice and
 * calls Unselect on the rest, which works only after Awake has connected the panel to its tabs.
 */
#include "game/presentation/widgets/choices/FixedTabsPanel.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(FixedTabSettings);
ENGINE_CLASS(FixedTab);
ENGINE_CLASS(FixedTabsPanel);

void FixedTabSettings::Describe(engine::Description<FixedTabSettings>& d) {
  d.Field("frameSelectedSprite", &FixedTabSettings::frameSelectedSprite)
      .Field("frameUnselectedSprite", &FixedTabSettings::frameUnselectedSprite)
      .Field("iconSelectedColor", &FixedTabSettings::iconSelectedColor)
      .Field("iconUnselectedColor", &FixedTabSettings::iconUnselectedColor)
      .Field("textSelectedColor", &FixedTabSettings::textSelectedColor)
      .Field("textUnselectedColor", &FixedTabSettings::textUnselectedColor);
}

void FixedTab::Describe(engine::Description<FixedTab>& d) {
  d.Field("icon", &FixedTab::icon)
      .Needed("frame", &FixedTab::frame)
      .Field("text", &FixedTab::text)
      .Needed("settings", &FixedTab::settings)
      .Field("selectEvent", &FixedTab::SelectEvent)
      .Field("unselectEvent", &FixedTab::UnselectEvent)
      .Method("Select", &FixedTab::Select)
      .Method("Unselect", &FixedTab::Unselect);
}

void FixedTab::Select() {
  Show(settings->frameSelectedSprite, settings->iconSelectedColor, settings->textSelectedColor);
  SelectEvent();
  Selected(*this);
}

void FixedTab::Unselect() {
  Show(settings->frameUnselectedSprite, settings->iconUnselectedColor,
       settings->textUnselectedColor);
  UnselectEvent();
}

void FixedTab::Show(const engine::Ref<engine::Sprite>& frameSprite, const engine::Color& iconColor,
                    const engine::Color& textColor) {
  frame->SetSprite(frameSprite);
  // Unlike the frame, which is needed, these two may be unset and are then skipped.
  if (icon) icon->SetColor(iconColor);
  if (text) text->SetColor(textColor);
}

void FixedTabsPanel::Describe(engine::Description<FixedTabsPanel>& d) {
  d.Field("tabs", &FixedTabsPanel::tabs)
      .Method("TrySelectFirstTab", &FixedTabsPanel::TrySelectFirstTab);
}

void FixedTabsPanel::Awake() {
  // Connecting comes first, so that the panel already hears the selection made in the next step.
  for (const auto& tab : tabs) tab->Selected.Add(this, &FixedTabsPanel::UnselectAllTabsExcept);
  TrySelectFirstTab();
}

void FixedTabsPanel::TrySelectFirstTab() {
  if (tabs.empty()) return;
  tabs[0]->Select();
  // Before Awake has connected the tabs, Select alone wouldn't reach the other tabs. This direct
  // call unselects them in that case too. Once connected, they get Unselect twice here.
  UnselectAllTabsExcept(*tabs[0]);
}

void FixedTabsPanel::UnselectAllTabsExcept(FixedTab& selectedTab) {
  for (const auto& tab : tabs) {
    // Tabs that are already unselected get Unselect as well, so their UnselectEvent is raised
    // again with each selection.
    if (!(tab == &selectedTab)) tab->Unselect();
  }
}

}  // namespace game
