#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Template.h"
#include "engine/object/Color.h"
#include "game/foundation/collections/AutoIncreasedList.h"

namespace engine {
class Image;
class Label;
class RectTransform;
class Sprite;
}  // namespace engine

namespace game {

struct TabData {
  std::string name;
  std::function<void()> action;
};

// The sprites and colors of tabs.
class TabSettings : public engine::Asset {
 public:
  engine::Ref<engine::Sprite> selectedSprite;
  engine::Ref<engine::Sprite> unselectedSprite;
  engine::Color selectedColor;
  engine::Color unselectedColor;

  static void Describe(engine::Description<TabSettings>& d);
};

// A tab of a TabsPanel. It is selected when the player presses it.
class Tab : public engine::Component {
 public:
  void SetText(const std::string& caption);
  void SetOnSelectAction(std::function<void()> action) { onSelectAction = std::move(action); }
  void Select();
  void Unselect();

  static void Describe(engine::Description<Tab>& d);

 private:
  engine::Ref<engine::Image> image;
  engine::Ref<engine::Label> text;
  engine::Ref<TabSettings> settings;
  std::function<void()> onSelectAction;
};

// A row of tabs that code fills. Tabs are reused when the row is filled again. No tab is selected
// after that, so the caller has to select one.
class TabsPanel : public engine::Component {
 public:
  void SetTranslation(const std::vector<TabData>& tabsData);
  // Does nothing if there is no such tab.
  void TrySelectFirstTab() { TrySelectTabOfIndex(0); }
  void TrySelectTabOfIndex(int index);
  // The tab must exist. Does nothing if it is hidden.
  void SelectTabOfIndex(int index);
  void UnselectAllTabsExcept(const Tab& selectedTab);

  static void Describe(engine::Description<TabsPanel>& d);

 private:
  Tab* CreateTab();

  engine::Ref<engine::RectTransform> content;
  engine::TemplateOf<Tab> tabTemplate;
  AutoIncreasedList<Tab*> tabs{[this] { return CreateTab(); }};
};

}  // namespace game
