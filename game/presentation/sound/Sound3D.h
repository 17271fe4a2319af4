#pragma once

#include "engine/object/Geometry.h"
#include "game/foundation/Pools.h"

namespace engine {
class AudioClip;
class AudioSource;
}  // namespace engine

namespace game {

// Plays one sound somewhere in the world, then goes back to the pool.
class Sound3D : public PoolableV3 {
 public:
  void Play(engine::Ref<engine::AudioClip> clip, float volume, float pitch,
            engine::Vector2 position);
  void Play(engine::Ref<engine::AudioClip> clip, engine::Vector2 position);
  // As loud as the source plays it.
  void Play(const engine::AudioSource& source, engine::Vector2 position);

  static void Describe(engine::Description<Sound3D>& d);

 protected:
  void OnPoolEnd() override;
  void Update() override;

 private:
  engine::Ref<engine::AudioSource> audioSource;
};

}  // namespace game
