#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class Character;

// The web of a monster that waits for enemies. It lies on the ground, stays there when the monster
// moves on, and disappears when the monster dies. The other components of the web's object decide
// what it does to enemies.
class SpunWeb : public engine::Component {
 public:
  static void Describe(engine::Description<SpunWeb>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  engine::Ref<Character> owner;
};

}  // namespace game
