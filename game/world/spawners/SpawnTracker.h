// Helpers for fights in which monsters keep coming: how fast they come, and how many are left.
#pragma once

#include <functional>
#include <span>
#include <vector>

#include "engine/content/Template.h"

namespace game {

class Character;
class MobCharacter;
class SpawnerPortal;

// An entry of a table that says how fast monsters come. While at most maxAlive monsters are alive,
// the next one comes after "seconds" seconds. The first entry that fits the number of living
// monsters counts.
struct PaceStep {
  int maxAlive;
  float seconds;
};
inline constexpr PaceStep usualPace[] = {{0, 0}, {5, 0.5f}, {10, 3}, {15, 5}};

// Returns the seconds from one monster to the next. Infinity if more monsters are alive than the
// last PaceStep allows.
float WaitFor(std::span<const PaceStep> pace, int alive);

// Lets monsters come through portals, and counts how many are alive. A monster is counted from the
// moment its portal opens until it dies, and again if it is resurrected.
class SpawnTracker : public engine::Tracked {
 public:
  int Alive() const { return alive; }
  // The living monsters that have already come out of their portals.
  std::vector<MobCharacter*> Living() const;

  // Opens a portal. When the monster comes out, calls "make" to create it at the given position.
  // This is the position of the portal, which may have moved. "make" may use the owner of this
  // tracker, because it isn't called after the tracker was destroyed.
  void Send(const engine::TemplateOf<SpawnerPortal>& portalTemplate, engine::Vector2 position,
            engine::SceneObject& parent, std::function<MobCharacter*(engine::Vector2)> make);

  // Adds a monster that didn't come through a portal.
  void Add(MobCharacter& enemy);

 private:
  void Follow(MobCharacter& enemy);
  void OnResurrected() { ++alive; }
  void OnDied(Character&) { --alive; }

  int alive = 0;
  std::vector<engine::Ref<MobCharacter>> arrived;
};

}  // namespace game
