#pragma once

#include "engine/content/Asset.h"
#include "engine/content/Template.h"
#include "game/foundation/Pools.h"

namespace engine {
class Body;
class ClipPlayer;
class Collider;
class SpriteClip;
}  // namespace engine

namespace game {

class Character;
class Magnetizable;
class Player;
class Touchable;

// A pickup that heals the hero a little. It falls to the ground, flies to the hero when the hero
// comes near, and disappears after a while.
class LifeSphere : public PoolableV3 {
 public:
  static void Describe(engine::Description<LifeSphere>& d);

 protected:
  void OnInitialize() override;
  void OnPoolStart() override;
  void OnPoolEnd() override;
  void Update() override;
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  void OnTouched(Player& player);
  void OnTaken();

  engine::Ref<engine::Collider> collider;
  engine::Ref<engine::Body> rigidbody;
  // Both components are on the same child object, which is active only while the sphere lies on the
  // ground.
  engine::Ref<Touchable> touchable;
  engine::Ref<Magnetizable> magnetizable;
  engine::Ref<engine::ClipPlayer> animator;
  engine::Ref<engine::SpriteClip> idleAnimation;
  engine::Ref<engine::SpriteClip> takeAnimation;
  float aliveCounter = 0;
  bool used = false;
};

// The chance in percent that a dying monster leaves a LifeSphere. All monsters use the same asset
// file.
class LifeSphereDropChance : public engine::Asset {
 public:
  float Value() const { return value; }
  operator float() const { return value; }

  static void Describe(engine::Description<LifeSphereDropChance>& d);

 private:
  float value = 0;
};

// Sometimes leaves a LifeSphere when its character dies.
class SpawnLifeSphereOnDeath : public engine::Component {
 public:
  static void Describe(engine::Description<SpawnLifeSphereOnDeath>& d);

 protected:
  void Awake() override;

 private:
  void OnDeath(Character& dead);

  engine::TemplateOf<LifeSphere> lifeSphere;
  engine::Ref<LifeSphereDropChance> dropChance;
};

}  // namespace game
