/*
 * Copies the trouble that GameServices currently reports into a label, localized, at Awake and
 * again on every Update, so the text follows a new or solved problem without listening to events.
 */
#include "game/ui/saves/CloudSaveWarning.h"

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "game/core/Localization.h"
#include "game/core/Settings.h"
#include "game/ui/saves/GameServices.h"

namespace game {

ENGINE_CLASS(CloudSaveWarning);

void CloudSaveWarning::Describe(engine::Description<CloudSaveWarning>& d) {
  d.Needed("label", &CloudSaveWarning::label);
}

void CloudSaveWarning::Show() {
  const GameServices* services = GameServices::Instance();
  const std::string trouble = services && Services::CloudAutoSave ? services->Trouble() : "";
  label->SetText(trouble.empty() ? "" : Localize(trouble));
}

}  // namespace game
