// Fades of what stands in the world, in game time.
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

// Lets a sprite grow ever fainter, and tells when it is all but gone: after some 3 / speed seconds.
class FadeOut : public engine::Component {
 public:
  void StartFade(engine::Ref<engine::SpriteRenderer> renderer, float speed,
                 std::function<void()> onFadeEnd);

  static void Describe(engine::Description<FadeOut>&) {}
};

// Uncovers a hidden place: its tiles fade, within a second, while the player is in the trigger on
// its object.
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
