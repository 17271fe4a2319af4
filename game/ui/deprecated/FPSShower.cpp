/*
 * Decides each time it is enabled whether to hide the canvas or to start the Record routine; a
 * ShowFPS value of 0 means hidden.
 */
#include "game/ui/deprecated/FPSShower.h"

#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Routines.h"
#include "game/core/SaveSystem.h"

namespace game {

ENGINE_CLASS(FPSShower);

void FPSShower::Describe(engine::Description<FPSShower>& d) { d.Base<FrameCounter>(); }

void FPSShower::OnEnable() {
  if (SaveSystem::Settings().GetInt("ShowFPS") == 0) {
    canvas->SetActive(false);
  } else {
    StartRoutine(Record());
  }
}

}  // namespace game
