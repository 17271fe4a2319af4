#pragma once

#include <cstdint>
#include <vector>

#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/skills/Skill.h"

namespace game {

// Starts a character's skills: everybody who wants one cast, by a button or by thinking, asks here.
//
// A tap that comes too early waits in a line, the newest first, but blows, which are always ready,
// behind all others. Whoever can't come in time leaves it. The first in it is the next to be cast,
// before whatever is merely held, and answers all taps of its kind: of blows, or of what recharges.
class SkillCaster : public engine::Tracked {
 public:
  explicit SkillCaster(Character& castingOwner) : owner(castingOwner) {}

  // Starts the skill if it can be used now; its first step runs inside the call.
  bool TryCast(Skill& skill);
  // Whether a skill that blocks others is being cast.
  bool IsCasting() const;
  // A button was pressed for what can't be cast yet: in the middle of another cast, or a moment
  // before it is ready.
  void AskFor(Skill& skill);
  // The first in the line; null when nothing waits.
  Skill* AskedFor();
  // Who breaks off what he does has other plans.
  void ForgetTaps() { taps.clear(); }
  // All casts have stopped with the owner.
  void OnDisable();

  engine::Event<SkillUnavailabilityReason> SkillUnavailableEvent;
  engine::Event<Skill&> CastBeganEvent;

 private:
  engine::Routine ProcessSkill(engine::Ref<Skill> skill);

  struct Tap {
    engine::Ref<Skill> skill;
    bool isBlow;
    double since;  // real seconds
  };
  bool CanComeInTime(const Tap& tap) const;

  Character& owner;
  std::vector<engine::Ref<Skill>> skillsInUse;
  std::vector<Tap> taps;
  std::int64_t lastFrameOfCast = -1;
};

}  // namespace game
