#pragma once

#include <vector>

#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

// A copy of a sprite that stays where it is and fades out. It deactivates its object at the end, so
// that Pooler can reuse it.
class Trail : public engine::Component {
 public:
  void Enable(const engine::SpriteRenderer& other, bool inFront, float lifetime,
              const engine::Color& firstColor, const engine::Color& lastColor);

  static void Describe(engine::Description<Trail>& d);

 protected:
  void Update() override;

 private:
  engine::Ref<engine::SpriteRenderer> spriteRenderer;
  engine::Color startColor;
  engine::Color finalColor;
  float trailLifetime = 0;
  float timer = 0;
};

// While its object moves, leaves fading copies of a sprite behind, for example during a roll or a
// lunge. Enable this component only for as long as the copies should appear.
class SpriteAfterImage : public engine::Component {
 public:
  engine::SpriteRenderer* SpriteRenderer() const { return mainSpriteRenderer.Get(); }
  void SetSpriteRenderer(engine::Ref<engine::SpriteRenderer> renderer) {
    mainSpriteRenderer = renderer;
  }

  bool InFront = false;  // whether the copies are drawn in front of the sprite or behind it
  engine::Color finalColor{0, 0, 0, 0};
  float trailLifetime = 0.25f;
  float distancePerSpawn = 0.1f;

  static void Describe(engine::Description<SpriteAfterImage>& d);

 protected:
  void Update() override;
  // Returns a copy that isn't visible now, so that it can be reused.
  virtual Trail& GetTrail();
  // The color of a copy before it begins to fade.
  virtual engine::Color FirstColor() const;

 private:
  engine::Ref<engine::SpriteRenderer> mainSpriteRenderer;
  engine::Vector2 lastSpawnPosition;
};

// A SpriteAfterImage that creates its own copies of the sprite instead of taking them from Pooler.
// The copies are destroyed together with this component.
class BerserkerEffect : public SpriteAfterImage {
 public:
  // How many copies are created as soon as the effect is enabled. If the effect needs more, it
  // creates them later. When the effect is disabled and more copies than this number are unused,
  // all unused copies are destroyed.
  int spawnOnStart = 0;

  static void Describe(engine::Description<BerserkerEffect>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  Trail& GetTrail() override;
  engine::Color FirstColor() const override { return initialColor; }

 private:
  // The sprite's color when the effect began. New copies begin with this color instead of the
  // current one, so that they don't show the flash of a hit.
  engine::Color initialColor;
  std::vector<engine::Ref<Trail>> trails;
};

}  // namespace game
