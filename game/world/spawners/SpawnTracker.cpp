/*
 * Sets the pace at which monsters arrive and keeps the count of those alive. Send counts a monster
 * before it exists, Add counts one that is already there. Both lead to Follow, whose event
 * handlers then change the count at each death and resurrection.
 */
#include "game/world/spawners/SpawnTracker.h"

#include <limits>

#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/SpawnerPortal.h"

namespace game {

float WaitFor(std::span<const PaceStep> pace, int alive) {
  // The steps must be sorted by maxAlive, since the first fit wins: with usualPace, 3 alive gives
  // 0.5 seconds and 16 gives infinity.
  for (const PaceStep& step : pace) {
    if (alive <= step.maxAlive) return step.seconds;
  }
  return std::numeric_limits<float>::infinity();
}

void SpawnTracker::Send(const engine::TemplateOf<SpawnerPortal>& portalTemplate,
                        engine::Vector2 position, engine::SceneObject& parent,
                        std::function<MobCharacter*(engine::Vector2)> make) {
  SpawnerPortal& portal = portalTemplate.CreateAt(position, &parent);
  ++alive;
  portal.Initialize([self = engine::Ref(this), at = engine::Ref(&portal), make = std::move(make)] {
    if (!self) return;
    if (MobCharacter* enemy = make(at->Object().Position())) self->Follow(*enemy);
  });
}

void SpawnTracker::Add(MobCharacter& enemy) {
  ++alive;
  Follow(enemy);
}

std::vector<MobCharacter*> SpawnTracker::Living() const {
  std::vector<MobCharacter*> living;
  for (const auto& each : arrived) {
    if (each && !each->Dead()) living.push_back(each.Get());
  }
  return living;
}

void SpawnTracker::Follow(MobCharacter& enemy) {
  // Drops only monsters whose objects are gone. Dead ones stay, because they may be resurrected.
  std::erase_if(arrived, [](const auto& each) { return !each; });
  arrived.emplace_back(&enemy);
  enemy.Stats().health.RessurectEvent.Add(this, &SpawnTracker::OnResurrected);
  enemy.Stats().health.SelfDeathEvent.Add(this, &SpawnTracker::OnDied);
}

}  // namespace game
