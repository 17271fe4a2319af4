// Small components for the scenery of locations, such as decorations and notes for level designers.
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

// An object on the ground of a location. Generators that place decorations ask for its width in
// cells.
class Decoration : public engine::Component {
 public:
  int Width() const { return width; }

  static void Describe(engine::Description<Decoration>& d);

 private:
  int width = 1;
};

// A decoration that a generator can place. The width is in cells.
struct DecorationKind {
  engine::TemplateOf<Decoration> decoration;
  int width;
};
// Returns these decorations with their widths. The width of a template can only be read from an
// object, so this function creates an object from each template and destroys it again.
std::vector<DecorationKind> KindsOf(const std::vector<engine::TemplateOf<Decoration>>& decorations);

// A decoration that shows one of several sprites, chosen at random when it is created.
class DecorationRandom : public Decoration {
 public:
  static void Describe(engine::Description<DecorationRandom>& d);

 protected:
  void Awake() override;

 private:
  engine::Ref<engine::SpriteRenderer> spriteRenderer;
  std::vector<engine::Ref<engine::Sprite>> possibleVariants;
};

// Raises an event when something enters or leaves its trigger. The left and the right side have
// different events. An ink puddle, for example, splashes to the side to which the hero steps.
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

// Hides a note for level designers while the game runs. The location editor disables this
// component, so the note stays visible there.
class InfoTrigger : public engine::Component {
 public:
  static void Describe(engine::Description<InfoTrigger>& d);

 protected:
  void OnVisible() override;

 private:
  engine::Ref<engine::SpriteRenderer> SpriteRenderer;
};

// Creates a copy of a template at its own position each time an event in the content files (JSON)
// calls Spawn.
class GenericSpawner : public engine::Component {
 public:
  void Spawn();
  void SpawnDelayed(float delay);

  static void Describe(engine::Description<GenericSpawner>& d);

 private:
  engine::Ref<engine::Template> obj;
  engine::Ref<engine::SceneObject> parent;  // parent of the copies; may be null
};

}  // namespace game
