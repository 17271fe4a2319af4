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

// The look of a Tab while it is selected, and while it isn't. All tabs can share these settings.
class TabSettings : public engine::Asset {
 public:
  engine::Ref<engine::Sprite> selectedSprite;
  engine::Ref<engine::Sprite> unselectedSprite;
  engine::Color selectedColor;
  engine::Color unselectedColor;

  static void Describe(engine::Description<TabSettings>& d);
};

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

// A row of tabs that code fills by calling SetTranslation. After that, no tab is selected, so the
// caller has to select one. When the row is filled again, its tab objects are reused.
class TabsPanel : public engine::Component {
 public:
  void SetTranslation(const std::vector<TabData>& tabsData);
  // These two functions do nothing if the tab doesn't exist.
  void TrySelectFirstTab() { TrySelectTabOfIndex(0); }
  void TrySelectTabOfIndex(int index);
  // The tab must exist. If the tab is hidden, nothing happens.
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
