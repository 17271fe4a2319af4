/*
 * Panels add themselves to their manager in OnEnable and remove themselves in OnDisable. The
 * manager keeps them in the order in which they were enabled, with the visible one at the back, so
 * removing that one reveals the panel enabled before it.
 */
#include "game/presentation/deprecated/HierarchyManagerUI.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(HierarchyElementUI);
ENGINE_CLASS(HierarchyManagerUI);

void HierarchyElementUI::Describe(engine::Description<HierarchyElementUI>& d) {
  d.Field("hierarchyManager", &HierarchyElementUI::hierarchyManager);
}

void HierarchyElementUI::Awake() { canvasGroup = &Object().GetOrAdd<engine::CanvasGroup>(); }
void HierarchyElementUI::OnEnable() { hierarchyManager->Add(*this); }
void HierarchyElementUI::OnDisable() {
  if (hierarchyManager) hierarchyManager->Remove(*this);
}

void HierarchyElementUI::Hide() {
  // Deactivating the object instead would run OnDisable, which takes the panel out of the list, so
  // it could not be revealed again later.
  canvasGroup->SetAlpha(0);
  canvasGroup->SetTakesInput(false);
}

void HierarchyElementUI::Reveal() {
  canvasGroup->SetAlpha(1);
  canvasGroup->SetTakesInput(true);
}

void HierarchyManagerUI::Add(HierarchyElementUI& element) {
  // Erasing first keeps a panel from being listed twice, and moves one that is added again to the
  // back.
  std::erase(elements, engine::Ref(&element));
  elements.push_back(&element);
  UpdateElements();
}

void HierarchyManagerUI::Remove(HierarchyElementUI& element) {
  if (std::erase(elements, engine::Ref(&element)) > 0) UpdateElements();
}

void HierarchyManagerUI::UpdateElements() {
  for (const auto& element : elements) {
    if (element == elements.back()) {
      element->Reveal();
    } else {
      element->Hide();
    }
  }
}

}  // namespace game
