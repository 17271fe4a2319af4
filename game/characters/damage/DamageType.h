#pragma once

#include "engine/content/Enum.h"

namespace game {

ENGINE_ENUM(DamageType, int, None = -1, Physic, Magic, Fire, Cold, Air, Lightning, Poison, Psychic);
// Skills and content files (JSON) set a type for each attack, but it has no effect.
ENGINE_ENUM(AttackType, int, Melee, Range, Spell);

}  // namespace game
