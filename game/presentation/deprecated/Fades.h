#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/presentation/widgets/fades/CanvasFades.h"
#include "game/presentation/widgets/fades/SpriteFades.h"

namespace game {

// Fades an element of the user interface in real time, so also while the game is paused.
class FadeUIUnscaled : public FadeUI {
 public:
  static void Describe(engine::Description<FadeUIUnscaled>& d);

 protected:
  float Delta() const override;
};

// Fades its sprite out when an event in the JSON calls StartFade.
class FadeOutMannual : public FadeOut {
 public:
  engine::AuthoredEvent<> onFadeEnd;

  void StartFade();

  static void Describe(engine::Description<FadeOutMannual>& d);

 private:
  engine::Ref<engine::SpriteRenderer> spriteRenderer;
  float speed = 1;
};

// Changes the opacity of a sprite to `maximum` or `minimum`, depending on `faded`, and keeps it
// there.
class FadeIn : public engine::Component {
 public:
  float minimum = 0;
  float maximum = 1;
  float speed = 5;
  bool faded = false;  // despite its name, true fades to maximum, and false to minimum
  engine::Ref<engine::SpriteRenderer> sprite;

  static void Describe(engine::Description<FadeIn>& d);

 protected:
  void Update() override;

  engine::Color color;
};

// Despite its name, a FadeIn, but with a color that is set in the JSON. FadeIn itself always makes
// the sprite white.
class FadeOut1 : public FadeIn {
 public:
  static void Describe(engine::Description<FadeOut1>& d);
};

// Despite its name, spawns nothing: stops the FadeIn of a layer while the hero is in the trigger on
// this object, so that the layer keeps its opacity.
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

}  // namespace game
