#pragma once

#include "engine/object/Component.h"

namespace game {

// Makes a trigger deadly: characters that fall into it die, no matter what protects them. Loot that
// falls into it is lost.
class KillZone : public engine::Component {
 public:
  static void Describe(engine::Description<KillZone>&) {}

 protected:
  void OnTriggerEnter(engine::Collider& other) override;
};

}  // namespace game
