#pragma once

#include "engine/object/Geometry.h"
#include "game/foundation/Pools.h"

namespace engine {
class AudioClip;
class AudioSource;
}  // namespace engine

namespace game {

// Plays one sound at a position in the world, then returns to its pool.
class Sound3D : public PoolableV3 {
 public:
  void Play(engine::Ref<engine::AudioClip> clip, float volume, float pitch,
            engine::Vector2 position);
  void Play(engine::Ref<engine::AudioClip> clip, engine::Vector2 position);
  // Plays the clip of the source at the volume of the source.
  void Play(const engine::AudioSource& source, engine::Vector2 position);

  static void Describe(engine::Description<Sound3D>& d);

 protected:
  void OnPoolEnd() override;
  void Update() override;

 private:
  engine::Ref<engine::AudioSource> audioSource;
};

}  // namespace game
