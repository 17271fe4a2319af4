// For fights whose monsters keep coming: how fast they do, and how many there are.
#pragma once

#include <functional>
#include <span>
#include <vector>

#include "engine/content/Template.h"

namespace game {

class Character;
class MobCharacter;
class SpawnerPortal;

// While at most so many are alive, the next one comes so many seconds after the last.
struct PaceStep {
  int maxAlive;
  float seconds;
};
inline constexpr PaceStep usualPace[] = {{0, 0}, {5, 0.5f}, {10, 3}, {15, 5}};

// Endless when more are alive than the last step allows.
float WaitFor(std::span<const PaceStep> pace, int alive);

// Lets monsters in through portals, and knows how many of them live. Who is still on the way counts
// as well, and who gets up again counts anew.
class SpawnTracker : public engine::Tracked {
 public:
  int Alive() const { return alive; }
  // Those who are there.
  std::vector<MobCharacter*> Living() const;

  // "make" gets the portal's place once it is open, which may have moved by then. It is called only
  // while this lives, so it may know the owner.
  void Send(const engine::TemplateOf<SpawnerPortal>& portalTemplate, engine::Vector2 position,
            engine::SceneObject& parent, std::function<MobCharacter*(engine::Vector2)> make);

  // Somebody who has come another way.
  void Add(MobCharacter& enemy);

 private:
  void Follow(MobCharacter& enemy);
  void OnResurrected() { ++alive; }
  void OnDied(Character&) { --alive; }

  int alive = 0;
  std::vector<engine::Ref<MobCharacter>> arrived;
};

}  // namespace game
