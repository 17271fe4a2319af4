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
// stands still. A wind-up has to be seen, and where the blow will come: so whoever jumps or falls
// lands first, and whoever is beyond the picture comes closer.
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
  bool HangsOnEdge() const;

  static constexpr float checkEvery = 0.1f;

  std::vector<engine::Ref<EfficiencyChecker>> efficiencyCheckers;
  engine::Ref<Character> owner;
  float timer = 0;
  float height = 0;
  int checksAtHeight = 0;
};

}  // namespace game
