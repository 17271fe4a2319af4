#pragma once

#include "engine/content/Enum.h"

namespace game {

// What kind of equipment an item is. Saved items hold the numbers.
ENGINE_ENUM(EquipmentTypeEnum, int, Undefined = -1, Helmet, Torso, Pants, Gauntlets, Pauldrons,
            Boots, Staff, Orb, Sword, Shield, Bow, Quiver, Artifact, Dagger, MainDagger,
            OffHandDagger, ArtifactSkill);

}  // namespace game
