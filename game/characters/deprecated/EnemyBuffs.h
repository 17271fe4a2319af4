// Buffs that monsters give. Each lives on an object of its own, which ends with it.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace game {

class Character;

class EnemyDefBuff : public engine::Component {
 public:
  void StartBuff(float seconds);

  static void Describe(engine::Description<EnemyDefBuff>&) {}
};

// Attacks and moves faster, by so many per cent.
class EnemySpeedBuff : public engine::Component {
 public:
  void StartBuff(Character& character, float percent, float seconds);

  static void Describe(engine::Description<EnemySpeedBuff>&) {}

 private:
  engine::Routine Run(engine::Ref<Character> character, float percent, float seconds);
};

}  // namespace game
