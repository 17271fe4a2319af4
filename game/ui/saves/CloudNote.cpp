/*
 * Puts the current trouble of the cloud saves into a label, in the player's language, and empties
 * the label when there is none, automatic saves are off or GameServices doesn't exist.
 */
#include "game/ui/saves/CloudNote.h"

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "game/core/Localization.h"
#include "game/core/Settings.h"
#include "game/ui/saves/GameServices.h"

namespace game {

ENGINE_CLASS(CloudNote);

void CloudNote::Describe(engine::Description<CloudNote>& d) {
  d.Needed("label", &CloudNote::label);
}

void CloudNote::Show() {
  const GameServices* services = GameServices::Instance();
  const std::string trouble = services && Services::CloudAutoSave ? services->Trouble() : "";
  label->SetText(trouble.empty() ? "" : Localize(trouble));
}

}  // namespace game
