#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class Character;

// What its owner has spun where it waits. It lies on the ground there when the owner has gone on,
// and is torn when the owner dies. What it does to who walks in is up to the components beside it.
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
