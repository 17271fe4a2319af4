#pragma once

#include "engine/object/Component.h"

namespace game {

// Makes a trigger deadly: whoever falls in dies, and nothing saves from that. Loot is gone.
class KillZone : public engine::Component {
 public:
  static void Describe(engine::Description<KillZone>&) {}

 protected:
  void OnTriggerEnter(engine::Collider& other) override;
};

}  // namespace game
