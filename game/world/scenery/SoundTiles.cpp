#include "game/world/scenery/SoundTiles.h"

#include "engine/content/Describe.h"
#include "engine/sound/AudioClip.h"
#include "game/foundation/collections/Lists.h"

namespace game {

ENGINE_CLASS(SoundTile);
ENGINE_CLASS(SoundPlatformTile);

template <class Kind>
engine::Ref<engine::AudioClip> Sounding<Kind>::TryGetAudioClip() const {
  if (walkSounds.empty()) return nullptr;
  return GetRandomElement(walkSounds);
}

template <class Kind>
void Sounding<Kind>::Describe(engine::Description<Sounding>& d) {
  d.template Base<Kind>().Field("walkSounds", &Sounding::walkSounds);
}

template class Sounding<engine::Tile>;
template class Sounding<engine::PlatformTile>;

}  // namespace game
