/*
 * Tracks the enabled panels in one shared list. Enabling a panel hides the newest one with the
 * same place, and disabling it shows the newest one that remains.
 */
#include "game/presentation/widgets/windows/ExclusivePanel.h"

#include <ranges>

#include "engine/canvas/CanvasGroup.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(ExclusivePanel);

void ExclusivePanel::Describe(engine::Description<ExclusivePanel>& d) {
  d.Needed("place", &ExclusivePanel::place);
}

ExclusivePanel* ExclusivePanel::Newest() const {
  for (ExclusivePanel* each : std::views::reverse(open)) {
    if (each->place == place) return each;
  }
  return nullptr;
}

void ExclusivePanel::OnEnable() {
  // Newest must be called before push_back, or it would find this panel instead of the covered
  // one.
  if (ExclusivePanel* covered = Newest()) covered->SetShown(false);
  open.push_back(this);
  SetShown(true);
}

void ExclusivePanel::OnDisable() {
  std::erase(open, this);
  if (ExclusivePanel* uncovered = Newest()) uncovered->SetShown(true);
}

void ExclusivePanel::SetShown(bool shown) {
  auto& group = Object().GetOrAdd<engine::CanvasGroup>();
  // A covered panel is made invisible but not deactivated, so it keeps its position in the list.
  group.SetAlpha(shown ? 1 : 0);
  group.SetTakesInput(shown);
}

}  // namespace game
