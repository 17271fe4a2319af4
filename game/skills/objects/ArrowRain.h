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

// A rain of arrows on one place. Ends early if the attacker dies. Deactivates itself at the end,
// which returns it to its pool.
class RainOfArrows : public engine::Component {
 public:
  void Spawn(engine::Vector2 position, Character& attacker, float damageMultip, float seconds,
             float hitEvery, EffectFactory effects);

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
  // The time between two sounds in seconds, chosen at random from this range.
  engine::Vector2 range{0.1f, 0.5f};
  float duration = 0;  // seconds left
  HitData hit;
};

}  // namespace game
