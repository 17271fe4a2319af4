#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class Character;
class EfficiencyChecker;
class Skill;

// Casts for a monster or pet: ten times a second it asks the checkers of its skills, the last one
// first, and casts the first skill that makes sense and is ready. While one makes sense, the owner
// stands still.
class EnemyAttackManager : public engine::Component {
 public:
  // Makes the skills the owner's.
  void Initialize(Character& newOwner);
  std::vector<Skill*> Skills() const;

  static void Describe(engine::Description<EnemyAttackManager>& d);

 protected:
  void Update() override;

 private:
  void Check();

  static constexpr float checkEvery = 0.1f;

  std::vector<engine::Ref<EfficiencyChecker>> efficiencyCheckers;
  // Casts nothing on the way up: stopping there for a blow, it would fall back into its pit.
  bool finishesJumps = false;
  engine::Ref<Character> owner;
  float timer = 0;
};

}  // namespace game
