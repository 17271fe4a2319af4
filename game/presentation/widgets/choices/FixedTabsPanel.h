#pragma once

#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace game {

// The sprites and colors of fixed tabs.
class FixedTabSettings : public engine::Asset {
 public:
  engine::Ref<engine::Sprite> frameSelectedSprite;
  engine::Ref<engine::Sprite> frameUnselectedSprite;
  engine::Color iconSelectedColor;
  engine::Color iconUnselectedColor;
  engine::Color textSelectedColor;
  engine::Color textUnselectedColor;

  static void Describe(engine::Description<FixedTabSettings>& d);
};

// A tab that content creates, unlike those of TabsPanel. Content also connects what happens when
// the tab is selected. Icon and text are optional.
class FixedTab : public engine::Component {
 public:
  engine::AuthoredEvent<> SelectEvent;
  engine::AuthoredEvent<> UnselectEvent;
  // Raised after SelectEvent.
  engine::Event<FixedTab&> Selected;

  void Select();
  void Unselect();

  static void Describe(engine::Description<FixedTab>& d);

 private:
  void Show(const engine::Ref<engine::Sprite>& frameSprite, const engine::Color& iconColor,
            const engine::Color& textColor);

  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Image> frame;
  engine::Ref<engine::Label> text;
  engine::Ref<FixedTabSettings> settings;
};

// A row of fixed tabs, of which exactly one is selected. At the beginning that is the first.
class FixedTabsPanel : public engine::Component {
 public:
  const std::vector<engine::Ref<FixedTab>>& Tabs() const { return tabs; }
  void TrySelectFirstTab();
  void UnselectAllTabsExcept(FixedTab& selectedTab);

  static void Describe(engine::Description<FixedTabsPanel>& d);

 protected:
  void Awake() override;

 private:
  std::vector<engine::Ref<FixedTab>> tabs;
};

}  // namespace game
