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

// How the tabs of a row look.
class TabSettings : public engine::Asset {
 public:
  engine::Ref<engine::Sprite> selectedSprite;
  engine::Ref<engine::Sprite> unselectedSprite;
  engine::Color selectedColor;
  engine::Color unselectedColor;

  static void Describe(engine::Description<TabSettings>& d);
};

// One tab of a TabsPanel. A press selects it.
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

// A row of tabs made from what a screen has to show. The tabs are reused. Filling the row selects
// none: do that afterwards.
class TabsPanel : public engine::Component {
 public:
  void SetTranslation(const std::vector<TabData>& tabsData);
  // Nothing happens when there is no such tab.
  void TrySelectFirstTab() { TrySelectTabOfIndex(0); }
  void TrySelectTabOfIndex(int index);
  // There has to be one, if only a hidden one.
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
