#pragma once

#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Color.h"
#include "game/characters/actors/EffectsPoints.h"
#include "game/foundation/Pools.h"

namespace engine {
class Renderer;
class SpriteRenderer;
}  // namespace engine

namespace game {

class Character;

// Shows a status effect on its character, for example as flames, stars or ice. The visual moves
// with one of the character's effect points, and is hidden while the character is dead. When the
// status effect ends, disableEvent is raised. The JSON has to connect that event to ReleaseIn or
// DestroyIn. Otherwise the object never returns to its pool.
class WorldEffect : public PoolableV3 {
 public:
  void SetTarget(Character& character);
  // Called when the status effect is over.
  void Disable();

  // These functions wait for the given seconds of game time. With 0 or less, they act at once.
  void DisableIn(float seconds);
  void DestroyIn(float seconds) { ReleaseIn(seconds); }
  void ReleaseIn(float seconds);

  engine::AuthoredEvent<Character&> enableEvent;
  engine::AuthoredEvent<Character&> disableEvent;
  engine::AuthoredEvent<Character&> deathEvent;
  engine::AuthoredEvent<Character&> resurrectEvent;

  static void Describe(engine::Description<WorldEffect>& d);

 protected:
  void OnInitialize() override;
  void OnPoolEnd() override;
  void Update() override;
  void LateUpdate() override;

 private:
  void Hide();
  void Show();
  void SortAbove(const Character& character);

  engine::Ref<engine::SpriteRenderer> spriteRenderer;
  std::vector<engine::Ref<engine::Renderer>> particleSystemRenderers;
  EffectPointType effectPointType = EffectPointType::Center;

  engine::Color baseColor;
  engine::Ref<Character> target;
  bool releasing = false;
  float secondsLeft = 0;  // until the object returns to its pool
};

}  // namespace game
