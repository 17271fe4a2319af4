// Small things that places are dressed with.
#pragma once

#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace engine {
class Collider;
class Sprite;
class SpriteRenderer;
class Template;
}  // namespace engine

namespace game {

// Takes so many cells of the ground when a place is put together.
class Decoration : public engine::Component {
 public:
  int Width() const { return width; }

  static void Describe(engine::Description<Decoration>& d);

 private:
  int width = 1;
};

// A decoration that is to be placed, and how many cells it takes.
struct DecorationKind {
  engine::TemplateOf<Decoration> decoration;
  int width;
};
// Only an object tells how wide it is, so one of each is made and dropped.
std::vector<DecorationKind> KindsOf(const std::vector<engine::TemplateOf<Decoration>>& decorations);

// Looks different each time.
class DecorationRandom : public Decoration {
 public:
  static void Describe(engine::Description<DecorationRandom>& d);

 protected:
  void Awake() override;

 private:
  engine::Ref<engine::SpriteRenderer> spriteRenderer;
  std::vector<engine::Ref<engine::Sprite>> possibleVariants;
};

// Tells from which side somebody walks into it, and to which he leaves: grass that bends.
class DecorationTrigger : public engine::Component {
 public:
  static void Describe(engine::Description<DecorationTrigger>& d);

 protected:
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

 private:
  bool IsRight(const engine::Collider& other) const;

  engine::AuthoredEvent<> EnterFromLeft;
  engine::AuthoredEvent<> EnterFromRight;
  engine::AuthoredEvent<> ExitFromLeft;
  engine::AuthoredEvent<> ExitFromRight;
};

// A note for those who build places; nobody else sees it. The editor turns it off.
class InfoTrigger : public engine::Component {
 public:
  static void Describe(engine::Description<InfoTrigger>& d);

 protected:
  void OnVisible() override;

 private:
  engine::Ref<engine::SpriteRenderer> SpriteRenderer;
};

// Makes one more of a thing where it stands, whenever it is told to.
class GenericSpawner : public engine::Component {
 public:
  void Spawn();
  void SpawnDelayed(float delay);

  static void Describe(engine::Description<GenericSpawner>& d);

 private:
  engine::Ref<engine::Template> obj;
  engine::Ref<engine::SceneObject> parent;  // of the copies; may be none
};

}  // namespace game
