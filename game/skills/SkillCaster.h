#pragma once

#include <cstdint>
#include <vector>

#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/skills/Skill.h"

namespace game {

// Starts a character's skills. The player's buttons and the monsters' decisions both go through it.
//
// A tap on a skill's button that comes too early waits in a queue:
//   - The newest tap comes first. But taps on basic attacks, which are always ready, stand behind
//     taps on other skills.
//   - A tap is dropped when its skill can't be cast soon enough.
//   - The first skill in the queue is cast before any skill whose button is only held down.
//   - Casting a basic attack drops all taps on basic attacks. Casting another skill drops all taps
//     on skills that aren't basic attacks.
class SkillCaster : public engine::Tracked {
 public:
  explicit SkillCaster(Character& castingOwner) : owner(castingOwner) {}

  // Starts the skill if it can be used now. The first step of the cast runs before this function
  // returns.
  bool TryCast(Skill& skill);
  // Whether a skill that blocks other skills is being cast.
  bool IsCasting() const;
  // Queues a tap on a skill that can't be cast yet, because another cast is going on or the
  // cooldown is almost over.
  void AskFor(Skill& skill);
  // The first skill in the queue; null when it is empty.
  Skill* AskedFor();
  // Drops all taps in the queue. A dodge calls this: it interrupts all other skills, and the player
  // no longer wants them.
  void ForgetTaps() { taps.clear(); }
  // Called when the owner is deactivated, which ends all its casts.
  void OnDisable();

  engine::Event<SkillUnavailabilityReason> SkillUnavailableEvent;
  engine::Event<Skill&> CastBeganEvent;

 private:
  engine::Routine ProcessSkill(engine::Ref<Skill> skill);

  struct Tap {
    engine::Ref<Skill> skill;
    bool isBasicAttack;
    double since;  // when the player tapped, in seconds of real time
  };
  bool CanComeInTime(const Tap& tap) const;

  Character& owner;
  std::vector<engine::Ref<Skill>> skillsInUse;
  std::vector<Tap> taps;
  std::int64_t lastFrameOfCast = -1;
};

}  // namespace game
