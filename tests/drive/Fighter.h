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

// What the simulated player sees at this moment.
struct View {
  const engine::Scene& scene;
  const engine::Physics& physics;

  bool IsPit(engine::Vector2 feet) const;
  // Whether there is a wall on this side of the hero, within the distance "far".
  bool IsWall(engine::Vector2 feet, float side, float far) const;
  struct Things {
    std::vector<const game::MobCharacter*> foes;  // living enemies, the nearest first
    std::vector<const game::ZoneMarker*> marks;
    std::vector<const game::Projectile*> flying;
    std::vector<const game::Spikes*> spikes;
    std::vector<const game::ItemDropHolder*> drops;
  };
  // Collected at the first call, in one pass through the whole scene. Later calls return the same
  // lists.
  const Things& There() const;

  mutable std::optional<Things> things = {};
};

// How well the simulated player fights:
// - Full: the hero dodges attacks, drinks potions and rests.
// - Beginner: the hero dodges only every third attack.
// - Hasty: the hero neither dodges attacks nor drinks potions.
// - Brute: like Hasty, and the hero uses only the basic attack.
enum class Care { Full, Beginner, Hasty, Brute };

// Chooses the keys for a player who fights without much thought: the hero runs to the nearest
// monster, jumps over pits and up steps, and strikes as soon as the monster is within reach.
class Fighter {
 public:
  virtual ~Fighter() = default;
  // The keys to hold at this moment. Empty while the hero is dead.
  virtual std::set<engine::Key> Keys(const View& view);

 protected:
  // Adds the keys to run to this side, and to jump if a pit or a wall is in the way.
  static void Go(const View& view, float side, std::set<engine::Key>& keys);
};

// Watches one skill of a monster, to know whether its attack can still hit. InUse alone doesn't
// tell that: the skill stays in use for a moment after the hit, while the monster recovers.
class Threat : public engine::Tracked {
 public:
  explicit Threat(game::Skill& watched);
  bool IsOf(const game::Skill& other) const { return skill == &other; }
  bool Lasts() const;

 private:
  void OnCast(bool begins);
  void OnAction(bool begins);

  engine::Ref<game::Skill> skill;
  bool hasHit = false;
};

// Chooses the keys for a player who watches the monsters. The hero leaves the areas that attacks
// are about to hit (markers), steps back when an attack begins, jumps over projectiles and spikes,
// uses all skills, and drinks potions in time. Monsters that are out of reach are ignored.
class CarefulFighter : public Fighter {
 public:
  explicit CarefulFighter(Care ownCare = Care::Full) : care(ownCare) {}

  // The x position to which the hero runs while no monster is near. By default, far to the right.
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
  // How often the fighter has chosen a monster as its target ("looks") since that monster last lost
  // health.
  struct Patience {
    float health = 0;
    int looks = 0;
  };
  std::map<const game::MobCharacter*, Patience> tried;
  std::map<const game::Skill*, std::unique_ptr<Threat>> threats;
  std::set<const game::ZoneMarker*> foesMarks;
  std::vector<engine::Rect> marks;  // areas that the enemies' attacks are about to hit
  bool watchesOut = true;           // whether the hero dodges the next attack
  int calmLooks = 0;                // number of calls of Keys since the last threat
  float leapSide = 0;         // direction of the present jump over a pit: 1, -1, or 0 for none
  float groundHeight = 1e6f;  // height of the ground from which the hero has jumped
  float evadeSide = 0;        // direction in which the hero evades: 1, -1, or 0 for none
  int looksToEvade = 0;       // number of further calls of Keys for which evadeSide is kept
};

}  // namespace drive
