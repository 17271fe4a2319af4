#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class CanvasGroup;
}

namespace game {

class HierarchyManagerUI;

// A panel of which only the one that was enabled last is seen.
class HierarchyElementUI : public engine::Component {
 public:
  void Hide();
  void Reveal();

  static void Describe(engine::Description<HierarchyElementUI>& d);

 protected:
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  engine::Ref<HierarchyManagerUI> hierarchyManager;
  engine::Ref<engine::CanvasGroup> canvasGroup;
};

// The panels that are enabled, the one that is seen at the end. The others stay enabled, but
// neither show nor take fingers.
class HierarchyManagerUI : public engine::Component {
 public:
  void Add(HierarchyElementUI& element);
  void Remove(HierarchyElementUI& element);

  static void Describe(engine::Description<HierarchyManagerUI>&) {}

 private:
  void UpdateElements();

  std::vector<engine::Ref<HierarchyElementUI>> elements;
};

}  // namespace game
