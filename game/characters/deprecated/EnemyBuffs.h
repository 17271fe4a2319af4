// Buffs that monsters can give to characters. Each buff is a component on an object of its own,
// which is destroyed when the buff ends. Only tests use them at present.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace game {

class Character;

// A buff without any effect. StartBuff only destroys the object after the given time.
class EnemyDefBuff : public engine::Component {
 public:
  void StartBuff(float seconds);

  static void Describe(engine::Description<EnemyDefBuff>&) {}
};

// Makes a character attack and move faster, by a percentage, for a limited time.
class EnemySpeedBuff : public engine::Component {
 public:
  void StartBuff(Character& character, float percent, float seconds);

  static void Describe(engine::Description<EnemySpeedBuff>&) {}

 private:
  engine::Routine Run(engine::Ref<Character> character, float percent, float seconds);
};

}  // namespace game
