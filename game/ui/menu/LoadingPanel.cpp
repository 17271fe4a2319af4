/*
 * Runs the loading screen in three stages: Open resets and shows it, ShowProgress updates bar and
 * text, and Close hides it.
 */
#include "game/ui/menu/LoadingPanel.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "game/core/Localization.h"

namespace game {

ENGINE_CLASS(LoadingPanel);

void LoadingPanel::Describe(engine::Description<LoadingPanel>& d) {
  d.Needed("progressImage", &LoadingPanel::progressImage)
      .Needed("textPer", &LoadingPanel::textPer)
      .Needed("hintWord", &LoadingPanel::hintWord)
      .Needed("hintText", &LoadingPanel::hintText);
}

void LoadingPanel::Open() {
  // Some languages have no hints. The panel then doesn't show the word "Hint" either.
  std::string hint = Localization::GetRandomHint();
  hintWord->SetText(hint.empty() ? "" : Localize("Hint"));
  hintText->SetText(hint);
  // Clears what the previous loading left behind, before the panel becomes visible.
  progressImage->SetFillAmount(0);
  textPer->SetText("");
  Object().SetActive(true);
}

void LoadingPanel::ShowProgress(float share) {
  progressImage->SetFillAmount(share);
  // Expects a share from 0 to 1 and rounds to the nearest percent, so 0.456 gives "46%".
  textPer->SetText(std::to_string(std::lround(share * 100)) + "%");
}

void LoadingPanel::Close() { Object().SetActive(false); }

}  // namespace game
