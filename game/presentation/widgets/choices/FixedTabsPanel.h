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

// The look of a FixedTab while it is selected, and while it isn't. All tabs can share these
// settings.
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

// A tab that is defined in the JSON, unlike the tabs of a TabsPanel, which code creates. The JSON
// also sets what happens when the tab is selected. Icon and text are optional.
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

// A row of tabs that are defined in the JSON. Exactly one of them is selected, at the beginning the
// first.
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
