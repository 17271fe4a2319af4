#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/canvas/CanvasGroup.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/world/interaction/AutoCollect.h"

namespace game {

class TabsPanel;
class Tick;

// The ticks of one filter, by the value that each stands for. Greyed out while its kind of items is
// off; gone for kinds without such a filter.
class FilterPanel : public engine::Component {
 public:
  static void Describe(engine::Description<FilterPanel>& d);

  // The values as numbers; null for none.
  struct Filter {
    std::function<bool(int)> getValue;
    std::function<void(int, bool)> setValue;
    std::function<bool()> nothingSelected;
  };
  void Translate(const Filter& shown);
  void SetOn(bool on);

 private:
  struct ValueTick {
    int value = 0;
    engine::Ref<Tick> tick;

    static void Describe(engine::Description<ValueTick>& d);
  };
  void OnTicked(bool);
  void CheckSelection();

  engine::Ref<engine::CanvasGroup> canvasGroup;
  // Nothing will be taken like this.
  engine::Ref<engine::SceneObject> warningPanel;
  std::vector<ValueTick> ticks;
  Filter filter;
  bool listens = false;
};

// Says what the player wants to pick up by itself: a tab for each kind of items.
class AutoCollectPanel : public engine::Component {
 public:
  static void Describe(engine::Description<AutoCollectPanel>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Translate(AutoCollect::Block& shown);
  void OnEnabledTicked(bool on);

  engine::Ref<TabsPanel> tabsPanel;
  engine::Ref<Tick> enabledTick;
  engine::Ref<FilterPanel> rarityFilterPanel;
  engine::Ref<FilterPanel> subrarityFilterPanel;
  engine::Ref<FilterPanel> equipmentTypeFilterPanel;
  engine::Ref<AutoCollect> autoCollect;
  AutoCollect::Block* block = nullptr;  // of that
};

}  // namespace game
