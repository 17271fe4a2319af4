/*
 * Implements Caster, a test character whose skills are looked up afresh among its child objects.
 */
#include "tests/game/skills/CasterTest.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(Caster);

std::vector<Skill*> Caster::Skills() const { return Object().GetAllInChildren<Skill>(true); }

void Caster::Describe(engine::Description<Caster>& d) { d.Base<Character>(); }

}  // namespace game
