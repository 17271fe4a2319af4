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

// A copy of a sprite that stays where it is and fades. Comes from the pool and goes back there.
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

// Leaves fading copies of a sprite behind while its object moves: for a lunge, a roll, a rage. On
// while it is enabled.
class SpriteAfterImage : public engine::Component {
 public:
  engine::SpriteRenderer* SpriteRenderer() const { return mainSpriteRenderer.Get(); }
  void SetSpriteRenderer(engine::Ref<engine::SpriteRenderer> renderer) {
    mainSpriteRenderer = renderer;
  }

  bool InFront = false;  // of the sprite, or behind it
  engine::Color finalColor{0, 0, 0, 0};
  float trailLifetime = 0.25f;
  float distancePerSpawn = 0.1f;

  static void Describe(engine::Description<SpriteAfterImage>& d);

 protected:
  void Update() override;
  // One that isn't in use.
  virtual Trail& GetTrail();
  // What a copy fades from.
  virtual engine::Color FirstColor() const;

 private:
  engine::Ref<engine::SpriteRenderer> mainSpriteRenderer;
  engine::Vector2 lastSpawnPosition;
};

// The same with copies of its own, for effects that a rage brings and takes with it.
class BerserkerEffect : public SpriteAfterImage {
 public:
  int spawnOnStart = 0;  // made in advance; no more than these are kept while it is off

  static void Describe(engine::Description<BerserkerEffect>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  Trail& GetTrail() override;
  engine::Color FirstColor() const override { return initialColor; }

 private:
  engine::Color initialColor;  // of the sprite when the rage began: a hit's flash doesn't count
  std::vector<engine::Ref<Trail>> trails;
};

}  // namespace game
