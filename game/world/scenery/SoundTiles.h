// Ground that sounds under the feet.
#pragma once

#include <vector>

#include "engine/picture/tiles/GroundRenderer.h"
#include "engine/picture/tiles/Tile.h"
#include "game/presentation/sound/CharacterSounds.h"

namespace game {

// Any kind of tile, with the sounds of steps on it.
template <class Kind>
class Sounding : public Kind, public ISoundTile {
 public:
  engine::Ref<engine::AudioClip> TryGetAudioClip() const override;

  static void Describe(engine::Description<Sounding>& d);

 private:
  std::vector<engine::Ref<engine::AudioClip>> walkSounds;
};

using SoundTile = Sounding<engine::Tile>;
using SoundPlatformTile = Sounding<engine::PlatformTile>;

}  // namespace game
