#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class Character;

// A web that its owner has spun while it waits for enemies. The web lies on the ground, stays there
// when the owner moves on, and disappears when the owner dies. The other components of the object
// decide what it does to enemies.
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
