#pragma once

#include "engine/graphics/tiles/GroundRenderer.h"
#include "engine/graphics/tiles/Tile.h"
#include "game/characters/looks/CharacterSounds.h"

namespace game {

class SoundGroup;

// Adds the sound of footsteps to a class of tiles.
template <class Kind>
class SoundTile : public Kind, public ISoundTile {
 public:
  engine::Ref<SoundGroup> walkSounds;

  engine::Ref<engine::AudioClip> TryGetAudioClip() const override;

  static void Describe(engine::Description<SoundTile>& d);
};

using GroundTile = SoundTile<engine::Tile>;
using PlankTile = SoundTile<engine::PlatformTile>;

}  // namespace game
