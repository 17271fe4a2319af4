/*
 * Lets objects with the same place string take turns on the screen. Enabled objects are listed in
 * the order of their opening, and only the last one for each place is visible and takes input.
 */
#include "game/presentation/widgets/windows/SharedPlace.h"

#include <ranges>

#include "engine/canvas/CanvasGroup.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(SharedPlace);

void SharedPlace::Describe(engine::Description<SharedPlace>& d) {
  d.Needed("place", &SharedPlace::place);
}

SharedPlace* SharedPlace::Newest() const {
  // New entries are added at the back, so the first match in reverse order is the newest.
  for (SharedPlace* each : std::views::reverse(open)) {
    if (each->place == place) return each;
  }
  return nullptr;
}

void SharedPlace::OnEnable() {
  if (SharedPlace* covered = Newest()) covered->SetShown(false);
  open.push_back(this);
  SetShown(true);
}

void SharedPlace::OnDisable() {
  // Removes this object first, so that Newest can't return it. If an older, covered object closes,
  // Newest returns the one that is already shown, and nothing changes on the screen.
  std::erase(open, this);
  if (SharedPlace* uncovered = Newest()) uncovered->SetShown(true);
}

void SharedPlace::SetShown(bool shown) {
  auto& group = Object().GetOrAdd<engine::CanvasGroup>();
  group.SetAlpha(shown ? 1 : 0);
  group.SetTakesInput(shown);
}

}  // namespace game
