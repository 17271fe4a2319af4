// Components for the death of a character: pieces of flesh fly off, or other monsters appear.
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

// A piece of flesh that flies off a dying character and lies on the ground for a while. It comes
// from the Pooler, and returns there by itself.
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

// Throws off a FleshPart when its character dies. If the x of the velocity is positive, the piece
// flies in the direction in which the character looks.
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

// Creates other monsters when its character dies. They have the dead character's side, level and
// location features. They attack its killer, and die by themselves after some time.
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

// Calls a function when its object has been off the screen for the given number of seconds, and
// again each time that many more seconds have passed. Despite its name, it destroys nothing itself:
// the function can do that.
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
