#include "engine/content/Describe.h"
#include "game/characters/stats/StatName.h"
#include "game/foundation/deprecated/EnumInspector.h"

namespace game {

// Marks an object with a stat that is set in the JSON. No content file uses this component at
// present.
using StatNameInspector = EnumInspector<StatName>;
ENGINE_CLASS(StatNameInspector);

}  // namespace game
