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

// A group of check boxes with which the player filters the items that are picked up automatically,
// such as one check box for each rarity. Each kind of items has its own filters, and the panel
// shows a filter of the kind whose tab is open. The check boxes are greyed out while the player has
// switched off picking up this kind. They are hidden if this kind has no such filter.
class FilterPanel : public engine::Component {
 public:
  static void Describe(engine::Description<FilterPanel>& d);

  // Functions that read and change a filter. The int is the value of a check box, for example a
  // rarity. The functions are empty if the kind of items on the open tab has no such filter.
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
  // Warns the player that no check box is ticked, so that no items will be picked up.
  engine::Ref<engine::SceneObject> warningPanel;
  std::vector<ValueTick> ticks;
  Filter filter;
  bool listens = false;
};

// The player's settings for picking up items automatically. Each kind of items has a tab.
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
  AutoCollect::Block* block = nullptr;  // the settings on the open tab; belongs to autoCollect
};

}  // namespace game
