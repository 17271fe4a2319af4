#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class CanvasGroup;
}

namespace game {

class HierarchyManagerUI;

// A panel that belongs to a HierarchyManagerUI. Of all these panels, only the one that was enabled
// last is visible.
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

// Keeps a list of the enabled panels, and shows only the panel that was enabled last. The others
// stay enabled, but are invisible and take no input.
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
