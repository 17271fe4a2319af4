/*
 * Reacts to an event by playing a random clip at the object's position, unless the throttle
 * refuses. The clip settings come from content, and so does the delay, which is stored in the
 * throttle itself.
 */
#include <vector>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/sound/AudioClip.h"
#include "game/characters/looks/CharacterSounds.h"
#include "game/foundation/EventReference.h"
#include "game/foundation/collections/Lists.h"
#include "game/presentation/sound/SoundPlayers.h"

namespace game {
namespace {

// Plays one of its clips, chosen at random, each time a certain event is raised. The JSON names the
// event.
class SoundPlayerClips : public EventSubscriber {
 public:
  // Adds no data to ClipSettings. It only describes the inherited fields, so that content can list
  // clips.
  struct ExtendedSoundClip : ClipSettings {
    static void Describe(engine::Description<ExtendedSoundClip>& d) {
      d.Needed("sound", &ExtendedSoundClip::sound)
          .Field("volume", &ExtendedSoundClip::volume)
          .Field("pitchRange", &ExtendedSoundClip::pitchRange);
    }
  };

  static void Describe(engine::Description<SoundPlayerClips>& d) {
    d.Base<EventSubscriber>()
        .Field("sounds", &SoundPlayerClips::sounds)
        .Property("delay", &SoundPlayerClips::Delay, &SoundPlayerClips::SetDelay);
  }

 protected:
  void OnInvoke() override {
    // The throttle is asked first, so a refused event picks no clip. It is dropped, not played
    // later.
    if (throttle.TryPass(Time())) GetRandomElement(sounds).PlayClip(Object().Position());
  }

 private:
  float Delay() const { return throttle.delay; }
  void SetDelay(float delay) { throttle.delay = delay; }

  std::vector<ExtendedSoundClip> sounds;
  SoundThrottle throttle;
};
ENGINE_CLASS(SoundPlayerClips);

}  // namespace
}  // namespace game
