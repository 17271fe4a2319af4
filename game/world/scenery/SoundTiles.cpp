/*
 * Picks a random footstep sound from the group of a tile, or returns null if the tile has no
 * group.
 */
#include "game/world/scenery/SoundTiles.h"

#include "engine/content/Describe.h"
#include "engine/sound/AudioClip.h"

namespace game {

ENGINE_CLASS(GroundTile);
ENGINE_CLASS(PlankTile);

template <class Kind>
engine::Ref<engine::AudioClip> SoundTile<Kind>::TryGetAudioClip() const {
  return walkSounds ? walkSounds->GetRandom() : nullptr;
}

template <class Kind>
void SoundTile<Kind>::Describe(engine::Description<SoundTile>& d) {
  // The word template is needed because the type of d depends on Kind.
  d.template Base<Kind>().Field("walkSounds", &SoundTile::walkSounds);
}

}  // namespace game
