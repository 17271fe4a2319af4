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

// How a status effect shows on its character: flames, stars, ice. It moves with one of the
// character's points and is hidden while the character is dead. What happens when the effect ends
// is wired by content, which has to release it in the end.
class WorldEffect : public PoolableV3 {
 public:
  void SetTarget(Character& character);
  // The effect is over.
  void Disable();

  // In seconds of game time; at once for 0 and less.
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
  float secondsLeft = 0;  // until the release
};

}  // namespace game
