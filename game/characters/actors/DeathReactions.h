// What content hangs on characters to make something happen around their death.
#pragma once

#include <functional>
#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Body;
class Sprite;
class SpriteRenderer;
}  // namespace engine

namespace game {

class Character;
class FadeOut;
class MobCharacter;

// A part of a body that is thrown away and lies about for a while. Taken from a pool; goes back by
// itself.
class FleshPart : public engine::Component {
 public:
  void Initialize(engine::Vector2 position, engine::Vector2 velocity, engine::Vector2 scale,
                  float despawnIn);

  static void Describe(engine::Description<FleshPart>& d);

 private:
  void Resset();

  engine::Ref<engine::SpriteRenderer> spriteRenderer;
  engine::Ref<engine::Sprite> airSprite;
  engine::Ref<engine::Body> body;
  engine::Ref<FadeOut> fadeOut;
};

// Throws one when its character dies, away from where it looks for a negative velocity.
class SpawnFleshOnDeath : public engine::Component {
 public:
  static void Describe(engine::Description<SpawnFleshOnDeath>& d);

 protected:
  void Awake() override;

 private:
  void OnDeath();
  void Spawn();

  engine::Ref<Character> character;
  engine::TemplateOf<FleshPart> fleshTemplate;
  engine::Vector2 velocity;
  float delay = 0;
  float despawnIn = 5;
};

// Lets out other monsters when its character dies: of its side, its level and its place, and after
// whoever killed it. They don't live long.
class SpawnMobsOnDeath : public engine::Component {
 public:
  static void Describe(engine::Description<SpawnMobsOnDeath>& d);

 protected:
  void Awake() override;

 private:
  struct MobAndPoint {
    engine::TemplateOf<MobCharacter> Template;
    engine::Ref<engine::SceneObject> Point;

    static void Describe(engine::Description<MobAndPoint>& d);
  };

  void OnDeath(Character* killer);
  void Spawn(const MobAndPoint& spawned, Character* killer);

  engine::Ref<Character> owner;
  float delay = 0;
  std::vector<MobAndPoint> mobAndPoints;
};

// Does something whenever its object's picture has been off the screen for so long.
class DestroyInvisible : public engine::Component {
 public:
  void Initialize(float seconds, std::function<void()> whenUnseen);

  static void Describe(engine::Description<DestroyInvisible>&) {}

 protected:
  void OnVisible() override { isVisible = true; }
  void OnInvisible() override { isVisible = false; }
  void Update() override;

 private:
  std::function<void()> action;
  float waitTime = 0;
  float timer = 0;
  bool isVisible = false;
};

}  // namespace game
