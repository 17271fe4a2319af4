// Fades sprites and tiles in the world, in game time.
#pragma once

#include <functional>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace engine {
class SpriteRenderer;
class Tilemap;
}  // namespace engine

namespace game {

// Fades out a sprite, fast at first and then slower. Calls onFadeEnd when the sprite is almost
// invisible, after about 3 / speed seconds.
class FadeOut : public engine::Component {
 public:
  void StartFade(engine::Ref<engine::SpriteRenderer> renderer, float speed,
                 std::function<void()> onFadeEnd);

  static void Describe(engine::Description<FadeOut>&) {}
};

// Reveals a hidden area: the tiles that cover it fade out while the hero is in the trigger on this
// object.
class HiddenFade : public engine::Component {
 public:
  static void Describe(engine::Description<HiddenFade>& d);

 protected:
  void Awake() override;
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

 private:
  engine::Routine FadeTo(float alpha);

  engine::Ref<engine::Tilemap> tilemap;
};

}  // namespace game
