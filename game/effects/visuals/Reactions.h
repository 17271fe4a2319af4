// What visuals do to their character's looks; content wires these to their events.
#pragma once

#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Material;
class SpriteRenderer;
}  // namespace engine

namespace game {

class Character;
class SpriteAfterImage;

// Holds the character in its present pose. The character moves again when the last of its effects
// has let it go: two kinds of ice can hold it at a time.
class AnimatorFreezer : public engine::Component {
 public:
  void Freeze(Character& character);
  void Unfreeze(Character& character);

  static void Describe(engine::Description<AnimatorFreezer>& d);

 private:
  bool isHolding = false;
};

class CharacterColorChanger : public engine::Component {
 public:
  void Add(Character& character);
  void Remove(Character& character);

  static void Describe(engine::Description<CharacterColorChanger>& d);

 private:
  engine::Color color;
  int order = 0;
};

class MaterialChanger : public engine::Component {
 public:
  void Add(Character& character);
  void Remove(Character& character);

  static void Describe(engine::Description<MaterialChanger>& d);

 private:
  engine::Ref<engine::Material> material;
  int order = 0;
};

// Lets the character leave fading images behind.
class AfterImageCaller : public engine::Component {
 public:
  void Add(Character& character);
  void Remove(Character& character);

  static void Describe(engine::Description<AfterImageCaller>& d);

 private:
  engine::Ref<SpriteAfterImage> images;  // on an object that is off meanwhile
};

// Darkness over the whole view, for a character that the player sees with: others don't matter.
class Blindfold : public engine::Component {
 public:
  void Cover(Character& character);
  void Lift() { covers = false; }

  static void Describe(engine::Description<Blindfold>& d);

 protected:
  void Update() override;

 private:
  float duration = 0.35f;  // to become dark, and light again
  engine::Ref<engine::SpriteRenderer> darkness;
  bool covers = false;
};

}  // namespace game
