#pragma once

#include "game/skills/SkillCaster.h"
#include "tests/game/ArenaTest.h"

namespace game {

// A character that can cast the skills on its child objects, as players and monsters do.
class Caster : public Character {
 public:
  std::vector<Skill*> Skills() const override;
  static void Describe(engine::Description<Caster>& d);
};

class CasterTest : public ArenaTest {
 protected:
  // Creates a character on the ground that faces right.
  Character& MakeCaster(const std::string& skills) {
    MakeGround({0, -50}, {2000, 100});
    auto& character = MakeFighter({0, 20}, Side::Ruvira, skills, "Caster");
    for (Skill* each : character.Skills()) each->Initialize(character);
    return character;
  }
};

}  // namespace game
