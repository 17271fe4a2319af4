// Components that change a character's look while a status effect lasts. Content files (JSON)
// connect their methods to the events of a WorldEffect.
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

// Freezes the character in its current pose. Several effects can do so at the same time, for
// example two kinds of ice. The character moves again when the last of them has ended.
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

// Makes the character leave fading copies of itself behind.
class AfterImageCaller : public engine::Component {
 public:
  void Add(Character& character);
  void Remove(Character& character);

  static void Describe(engine::Description<AfterImageCaller>& d);

 private:
  engine::Ref<SpriteAfterImage> images;  // its object is active only while the copies are wanted
};

// Darkens the whole screen while the player's hero is blinded. Does nothing for other characters.
class Blindfold : public engine::Component {
 public:
  void Cover(Character& character);
  void Lift() { covers = false; }

  static void Describe(engine::Description<Blindfold>& d);

 protected:
  void Update() override;

 private:
  float duration = 0.35f;  // seconds for darkening, and for becoming light again
  engine::Ref<engine::SpriteRenderer> darkness;
  bool covers = false;
};

}  // namespace game
