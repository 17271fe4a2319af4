#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class Character;

// Weakens its owner's enemies while they are inside its trigger. The effects end when the enemy
// leaves the zone, or when the zone disappears.
class ZoneEffector : public engine::Component {
 public:
  static void Describe(engine::Description<ZoneEffector>& d);

 protected:
  void Awake() override;
  void Update() override;
  void OnDisable() override;
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

 private:
  void Apply(Character& target);
  void End(Character& target) const;

  engine::Ref<Character> owner;
  float applyEvery = 1;

  std::vector<engine::Ref<Character>> targets;
  int effectIndentifier = 0;
  float counter = 0;
};

}  // namespace game
