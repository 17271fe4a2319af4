#include "engine/content/Describe.h"
#include "game/characters/stats/StatName.h"
#include "game/foundation/EnumInspector.h"

namespace game {

// Marks an object with a stat that content chooses. No content uses it at present.
using StatNameInspector = EnumInspector<StatName>;
ENGINE_CLASS(StatNameInspector);

}  // namespace game
