#pragma once

#include <cstdint>
#include <vector>

#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/skills/Skill.h"

namespace game {

// Starts a character's skills: everybody who wants one cast, by a button or by thinking, asks here.
class SkillCaster : public engine::Tracked {
 public:
  explicit SkillCaster(Character& castingOwner) : owner(castingOwner) {}

  // Starts the skill if it can be used now; its first step runs inside the call.
  bool TryCast(Skill& skill);
  // Whether a skill that blocks others is being cast.
  bool IsCasting() const;
  // A button was pressed for it in the middle of another cast, or a moment before it is ready. It
  // is the next, before those whose buttons are merely held: as soon as that cast is over, if that
  // doesn't take too long. Only the last one asked for waits, and beside it a blow that is
  // always ready: that comes after it.
  void AskFor(Skill& skill);
  Skill* AskedFor();
  // All casts have stopped with the owner.
  void OnDisable();

  engine::Event<SkillUnavailabilityReason> SkillUnavailableEvent;
  engine::Event<Skill&> CastBeganEvent;

 private:
  engine::Routine ProcessSkill(engine::Ref<Skill> skill);

  Character& owner;
  std::vector<engine::Ref<Skill>> skillsInUse;
  struct Wish {
    engine::Ref<Skill> skill;
    double since = 0;
  };
  bool StillWaits(const Wish& wish) const;

  Wish askedFor;
  Wish askedBefore;  // comes only if the last one isn't ready in time
  Wish blowAskedFor;
  std::int64_t lastFrameOfCast = -1;
};

}  // namespace game
