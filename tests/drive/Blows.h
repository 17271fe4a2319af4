#pragma once

#include <map>
#include <string>

#include "engine/object/Ref.h"
#include "engine/object/Tracked.h"

namespace engine {
class App;
}

namespace game {
class Character;
class MobCharacter;
class Player;
struct HitResult;
}  // namespace game

namespace drive {

// Prints each hit that the hero takes: the damage, the attacker and its position, the skill, and
// how long before the hit the attacker began to use this skill. If a monster has survived for long
// after it was first hurt, also prints for how long.
class Blows : public engine::Tracked {
 public:
  // Call this once per frame.
  void Look(engine::App& app);

 private:
  struct Cast {
    std::string skill;
    double begin = 0;
    bool goesOn = false;
  };

  void LookAtHealth(const game::MobCharacter& foe);
  void OnDamageTaken(const game::HitResult& hit);

  engine::Ref<game::Player> watched;
  std::map<const game::Character*, Cast> casts;     // the latest skill that each monster has used
  std::map<const game::Character*, double> fights;  // when each monster first lost health
  double now = 0;
};

}  // namespace drive
