/*
 * Makes the header's three component classes known to the engine.
 */
#include "game/foundation/deprecated/LaunchMarks.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(GuiPassCaller);
ENGINE_CLASS(TimeScaleSetter);
ENGINE_CLASS(ApplicationLaunchSettings);

}  // namespace game
