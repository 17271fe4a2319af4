#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <vector>

#include "engine/device/Input.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Physics;
class Scene;
}  // namespace engine

namespace game {
class ItemDropHolder;
class MobCharacter;
class Player;
class Projectile;
class Skill;
class Spikes;
class ZoneMarker;
}  // namespace game

namespace drive {

// What somebody at the keys sees around the player's character at this moment.
struct View {
  const engine::Scene& scene;
  const engine::Physics& physics;

  bool IsPit(engine::Vector2 feet) const;
  // Within so many units.
  bool IsWall(engine::Vector2 feet, float side, float far) const;
  struct Things {
    std::vector<const game::MobCharacter*> foes;  // that live, the nearest first
    std::vector<const game::ZoneMarker*> marks;
    std::vector<const game::Projectile*> flying;
    std::vector<const game::Spikes*> spikes;
    std::vector<const game::ItemDropHolder*> drops;
  };
  // Found at the first look, in one walk through the whole scene.
  const Things& There() const;

  mutable std::optional<Things> things = {};
};

// How somebody fights who finds his way: a beginner steps aside from every third blow, the hasty
// neither dodge nor drink, and a brute only strikes.
enum class Care { Full, Beginner, Hasty, Brute };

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

// Whether a skill still threatens, or its blow has fallen and its caster only recovers.
class Threat : public engine::Tracked {
 public:
  explicit Threat(game::Skill& watched);
  bool IsOf(const game::Skill& other) const { return skill == &other; }
  bool Lasts() const;

 private:
  void OnCast(bool begins);
  void OnAction(bool begins);

  engine::Ref<game::Skill> skill;
  bool hasFallen = false;
};

// Somebody who looks at what the monsters do: leaves red marks, steps back from a raised weapon,
// jumps over arrows and spikes, uses all skills, and drinks in time. What it can't reach it leaves
// alone.
class CarefulFighter : public Fighter {
 public:
  explicit CarefulFighter(Care ownCare = Care::Full) : care(ownCare) {}

  // Where it goes when there is nobody to fight: to the far right, unless told otherwise.
  float goal = 1e6f;

  std::set<engine::Key> Keys(const View& view) override;

 private:
  const game::MobCharacter* ChoosePrey(const View& view);
  bool Notices(bool isThreatened);
  bool Dodge(const View& view, std::set<engine::Key>& keys);
  bool IsInDanger(const View& view, float& awayFrom);
  bool Threatens(game::Skill& skill);
  void LookForMarks(const View& view);
  void Strike(const game::Player& player, bool maySlide, std::set<engine::Key>& keys) const;

  Care care;
  // How often it has looked at a monster without hurting it.
  struct Patience {
    float health = 0;
    int looks = 0;
  };
  std::map<const game::MobCharacter*, Patience> tried;
  std::map<const game::Skill*, std::unique_ptr<Threat>> threats;
  std::set<const game::ZoneMarker*> foesMarks;
  std::vector<engine::Rect> marks;  // where something will strike the hero
  bool watchesOut = true;           // for what comes next
  int calmLooks = 0;                // since the last threat
  float leap = 0;                   // the side to which it jumps over a pit
  float ground = 1e6f;              // how high that lies which it left last
  float flight = 0;                 // to which it steps back
  int looksToStick = 0;             // to that
};

}  // namespace drive
