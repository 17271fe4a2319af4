#pragma once

#include <map>
#include <set>
#include <vector>

#include "engine/device/Input.h"
#include "engine/object/Geometry.h"

namespace engine {
class Physics;
class Scene;
}  // namespace engine

namespace game {
class MobCharacter;
class Player;
}  // namespace game

namespace drive {

// What somebody at the keys sees around the player's character.
struct View {
  const engine::Scene& scene;
  const engine::Physics& physics;

  bool IsPit(engine::Vector2 feet) const;
  // Within so many units.
  bool IsWall(engine::Vector2 feet, float side, float far) const;
  // Those that live, the nearest first.
  std::vector<const game::MobCharacter*> Foes() const;
};

// Somebody who fights without much thought: goes for the nearest monster, jumps over pits and up
// steps, and strikes as soon as it is within reach.
class Fighter {
 public:
  virtual ~Fighter() = default;
  // The keys that it holds at this moment; none when there is nobody left to fight.
  virtual std::set<engine::Key> Keys(const View& view);

 protected:
  // Forwards, over whatever is in the way.
  static void Go(const View& view, float side, std::set<engine::Key>& keys);
};

// Somebody who looks at what the monsters do: steps back from a raised weapon, jumps over arrows
// and spikes, uses all skills, and drinks in time. What it can't reach it leaves alone.
class CarefulFighter : public Fighter {
 public:
  // Where it goes when there is nobody to fight: to the far right, unless told otherwise.
  float goal = 1e6f;

  std::set<engine::Key> Keys(const View& view) override;

 private:
  const game::MobCharacter* ChoosePrey(const View& view);
  bool IsInDanger(const View& view, float& awayFrom) const;
  void Strike(const game::Player& player, bool maySlide, std::set<engine::Key>& keys) const;

  // How often it has looked at a monster without hurting it.
  struct Patience {
    float health = 0;
    int looks = 0;
  };
  std::map<const game::MobCharacter*, Patience> tried;
  float leap = 0;        // the side to which it jumps over a pit
  float flight = 0;      // to which it steps back
  int looksToStick = 0;  // to that
};

}  // namespace drive
