#include "game/characters/actors/Creature.h"

#include "engine/content/Describe.h"
#include "game/characters/ai/EnemyAttackManager.h"
#include "game/characters/ai/TargetSeeker.h"
#include "game/characters/movement/Gravitable.h"
#include "game/characters/movement/Walk.h"
#include "game/foundation/Delays.h"

namespace game {

ENGINE_CLASS(Creature);

void Creature::Describe(engine::Description<Creature>& d) {
  d.Base<Character>()
      .Needed("attackManager", &Creature::attackManager)
      .Needed("targetSeeker", &Creature::targetSeeker)
      .Field("despawnTime", &Creature::despawnTime);
}

std::vector<Skill*> Creature::Skills() const {
  return attackManager ? attackManager->Skills() : std::vector<Skill*>{};
}

void Creature::OnEnable() {
  Character::OnEnable();
  // Disabling the object has cancelled the delayed fade, or the delayed resurrection. Start the
  // fade in both cases, or the body would stay forever.
  if (Dead()) FadeLater();
}

void Creature::Drop() {
  constexpr float gravityOfTheDead = 50;
  if (Walk()) Walk()->Gravitable().SetGravity(gravityOfTheDead, *this);
}

void Creature::FadeLater() {
  WaitFor(*this, despawnTime, [this] { Fade(); });
}

}  // namespace game
