// Fades of what stands in the world, in game time.
#pragma once

#include <functional>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Color.h"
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

// The same, called by content.
class FadeOutMannual : public engine::Component {
 public:
  engine::AuthoredEvent<> onFadeEnd;

  void StartFade();

  static void Describe(engine::Description<FadeOutMannual>& d);

 private:
  engine::Ref<engine::SpriteRenderer> spriteRenderer;
  float speed = 1;
};

// Leads a sprite's opacity to one of two levels, and keeps it there.
class FadeIn : public engine::Component {
 public:
  float minimum = 0;
  float maximum = 1;
  float speed = 5;
  bool faded = false;  // true: to the maximum
  engine::Ref<engine::SpriteRenderer> sprite;

  static void Describe(engine::Description<FadeIn>& d);

 protected:
  void Update() override;

  engine::Color color;
};

// With a colour of its own instead of white.
class FadeOut1 : public FadeIn {
 public:
  static void Describe(engine::Description<FadeOut1>& d);
};

// Holds a layer's opacity as it is while the player stands in the trigger on its object.
class LayerSpawner : public engine::Component {
 public:
  static void Describe(engine::Description<LayerSpawner>& d);

 protected:
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

 private:
  void Hold(bool held);

  engine::Ref<engine::SceneObject> layerToSpawn;
};

// Uncovers a hidden place: its tiles fade, within a second, while the player is in the trigger on
// its object.
class HiddenFade : public engine::Component {
 public:
  static void Describe(engine::Description<HiddenFade>& d);

 protected:
  void Wake() override;
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

 private:
  engine::Routine FadeTo(float alpha);

  engine::Ref<engine::Tilemap> tilemap;
};

}  // namespace game
