#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class Character;
class EfficiencyChecker;
class Skill;

// Casts the skills of a monster or companion. Several times a second, goes through
// efficiencyCheckers from the last to the first, and casts the first skill that makes sense and is
// ready.
//
// If no skill can be cast, the skill of efficiencyCheckers[0] decides what the owner does. While
// that skill makes sense, the owner stands still and waits until the skill is ready. Otherwise the
// owner moves on.
class EnemyAttackManager : public engine::Component {
 public:
  // Sets the owner, and initializes all skills for it.
  void Initialize(Character& newOwner);
  std::vector<Skill*> Skills() const;

  static void Describe(engine::Description<EnemyAttackManager>& d);

 protected:
  void Update() override;

 private:
  void Check();

  static constexpr float checkEvery = 0.1f;

  std::vector<engine::Ref<EfficiencyChecker>> efficiencyCheckers;
  // If true, the owner casts nothing on the way up in a jump. An attack would stop the jump, and a
  // monster that jumps out of a pit would fall back into it.
  bool finishesJumps = false;
  engine::Ref<Character> owner;
  float timer = 0;
};

}  // namespace game
