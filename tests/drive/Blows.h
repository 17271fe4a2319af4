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

// Prints each blow that the player takes: who struck from where, with which skill, and how long
// before he began to wind up. And each foe that has held out for long, and for how long.
class Blows : public engine::Tracked {
 public:
  // Once a frame.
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
  std::map<const game::Character*, Cast> casts;     // the latest of each
  std::map<const game::Character*, double> fights;  // since when each has been hurt
  double now = 0;
};

}  // namespace drive
