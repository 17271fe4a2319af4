#pragma once

#include "engine/object/Component.h"
#include "game/characters/damage/HitData.h"

namespace engine {
template <class T>
class Description;
class AudioSource;
class ParticleSystem;
}  // namespace engine

namespace game {

class OverlapTrigger;

// Arrows that fall on one place for a while, heard one by one, unless who sends them dies. Hides
// itself at the end, which gives it back to its pool.
class RainOfArrows : public engine::Component {
 public:
  void Spawn(engine::Vector2 position, Character& attacker, float damageMultip, float seconds,
             float hitEvery, EffectSequence effects);

  static void Describe(engine::Description<RainOfArrows>& d);

 protected:
  void Update() override;

 private:
  engine::Routine Show();
  engine::Routine Hit(float hitEvery);
  engine::Routine Sound();

  engine::Ref<engine::ParticleSystem> particleSystem;
  engine::Ref<OverlapTrigger> overlapTrigger;
  engine::Ref<engine::AudioSource> audioSource;
  engine::Vector2 range{0.1f, 0.5f};  // of the seconds between two sounds
  float duration = 0;                 // that is left
  HitData hit;
};

}  // namespace game
