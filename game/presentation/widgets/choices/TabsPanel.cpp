/*
 * Fills a row of tabs from a list of names and actions, and keeps one of them looking selected.
 * SetTranslation wraps each action in a function that runs it and then unselects the other tabs,
 * and Tab::Select calls that function after changing its own look. Tabs come from a list that
 * calls CreateTab when it needs another one.
 */
#include "game/presentation/widgets/choices/TabsPanel.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/ScrollView.h"
#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(TabSettings);
ENGINE_CLASS(Tab);
ENGINE_CLASS(TabsPanel);

void TabSettings::Describe(engine::Description<TabSettings>& d) {
  d.Field("selectedSprite", &TabSettings::selectedSprite)
      .Field("unselectedSprite", &TabSettings::unselectedSprite)
      .Field("selectedColor", &TabSettings::selectedColor)
      .Field("unselectedColor", &TabSettings::unselectedColor);
}

void Tab::Describe(engine::Description<Tab>& d) {
  d.Needed("image", &Tab::image)
      .Needed("text", &Tab::text)
      .Needed("settings", &Tab::settings)
      .Method("Select", &Tab::Select);
}

void Tab::SetText(const std::string& caption) { text->SetText(caption); }

void Tab::Select() {
  image->SetSprite(settings->selectedSprite);
  text->SetColor(settings->selectedColor);
  // Call a copy: the action may fill the panel again and so replace onSelectAction.
  if (auto action = onSelectAction) action();
}

void Tab::Unselect() {
  image->SetSprite(settings->unselectedSprite);
  text->SetColor(settings->unselectedColor);
}

void TabsPanel::Describe(engine::Description<TabsPanel>& d) {
  d.Needed("content", &TabsPanel::content).Needed("tabTemplate", &TabsPanel::tabTemplate);
}

Tab* TabsPanel::CreateTab() {
  Tab& tab = tabTemplate.Create(&content->Object());
  tab.Object().name = "Tab" + std::to_string(tabs.Count() + 1);
  return &tab;
}

void TabsPanel::SetTranslation(const std::vector<TabData>& tabsData) {
  tabs.Show(tabsData, [this](Tab& tab, const TabData& data) {
    tab.SetText(data.name);
    // The action is copied into the function because tabsData belongs to the caller and may be
    // gone when the tab is selected. It must not be empty, since it is called without a check.
    tab.SetOnSelectAction([this, &tab, action = data.action] {
      action();
      // Runs after the action, so the other tabs keep their old look while the action is running.
      UnselectAllTabsExcept(tab);
    });
  });
}

void TabsPanel::TrySelectTabOfIndex(int index) {
  if (index >= 0 && index < tabs.Count()) SelectTabOfIndex(index);
}

void TabsPanel::SelectTabOfIndex(int index) {
  Tab& tab = *tabs[index];
  // A hidden tab is left alone, so neither its action runs nor does the current selection change.
  if (!tab.Object().ActiveSelf()) return;
  tab.Select();
  // The scroll view is optional. If the row is inside one, it is told to show the tab, which may
  // have been selected by code while out of view.
  if (auto* scroll = Object().GetInParents<engine::ScrollView>()) {
    scroll->Show(tab.Object().GetRequired<engine::RectTransform>());
  }
}

void TabsPanel::UnselectAllTabsExcept(const Tab& selectedTab) {
  for (Tab* tab : tabs) {
    // Changes only the look of the other tabs and runs no action.
    if (tab != &selectedTab) tab->Unselect();
  }
}

}  // namespace game
