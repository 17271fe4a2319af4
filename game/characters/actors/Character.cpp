#include "game/characters/actors/Character.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/device/Log.h"
#include "engine/time/Clock.h"
#include "game/core/GlobalEvents.h"
#include "game/effects/status/Effectable.h"

namespace game {

ENGINE_CLASS(Character);

Character::Character() = default;
Character::~Character() = default;

void Character::Describe(engine::Description<Character>& description) {
  description.Field("side", &Character::side).Field("startingLvl", &Character::startingLvl);
}

void Character::Wake() {
  stats = std::make_shared<game::Stats>(this, Class());
  stats->levels.SetLvl(startingLvl);
  effectable = std::make_unique<game::Effectable>(*this);
}

void Character::Update() {
  stats->Update(Time().Delta());
  effectable->Update(Time().Delta());
}

void Character::OnDestroy() { DestroyedEvent(*this); }

bool Character::CanAttack() const { return !effectable->Unarmed() && !Dead(); }

void Character::SetReachability(bool canBeReached) {
  reachable = canBeReached;
  ReachabilityChanged(*this, reachable);
}

void Character::RemoveKillHandler(const KillHandler& handler) {
  auto found = std::ranges::find(killedSomeone, handler);
  if (found != killedSomeone.end()) killedSomeone.erase(found);
}

void Character::KilledSomeone(Character& prey) {
  // Handlers may add and remove others, which counts at once.
  for (std::size_t i = 0; i < killedSomeone.size(); ++i) {
    KillHandler handler = killedSomeone[i];
    try {
      handler(prey);
    } catch (const std::exception& error) {
      engine::LogError(error.what());
      GlobalEvents::CallLog(error.what());
    }
  }
}

}  // namespace game
