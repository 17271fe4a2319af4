#include "game/world/mechanisms/ClosedRoom.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/Scene.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/characters/movement/PhysicalTriggers.h"

namespace game {

ENGINE_CLASS(ClosedRoom);

void ClosedRoom::Describe(engine::Description<ClosedRoom>& d) {
  d.Needed("inside", &ClosedRoom::inside)
      .Field("toDoors", &ClosedRoom::toDoors)
      .Field("ShutEvent", &ClosedRoom::ShutEvent)
      .Field("OpenEvent", &ClosedRoom::OpenEvent)
      .Method("Shut", &ClosedRoom::Shut)
      .Method("Open", &ClosedRoom::Open);
}

void ClosedRoom::Awake() { inside->TriggerEnterEvent.Add(this, &ClosedRoom::OnPlayerInside); }

void ClosedRoom::Shut() {
  if (std::exchange(isFight, true)) return;
  if (Player::Current()) {
    Player::Current()->Stats().health.SelfDeathEvent.Add(this, &ClosedRoom::OnPlayerDied);
  }
  SetShut(true);
}

void ClosedRoom::Open() {
  if (std::exchange(isFight, false) && Player::Current()) {
    Player::Current()->Stats().health.SelfDeathEvent.Remove(this, &ClosedRoom::OnPlayerDied);
  }
  SetShut(false);
}

void ClosedRoom::OnPlayerDied(Character&) { SetShut(false); }

engine::Rect ClosedRoom::Bounds() const {
  return inside->Object().GetRequired<engine::Collider>().Bounds();
}

// Whether an enemy stands close to the room, but outside its doors. If the doors shut now, that
// enemy would be locked out, and the fight could never be won.
bool ClosedRoom::IsEnemyOutside(const Player& player) const {
  constexpr float near = 300;
  const engine::Rect room = Bounds();
  return std::ranges::any_of(Object().Scene().FindAll<MobCharacter>(), [&](const auto* mob) {
    const float x = mob->Object().Position().x;
    const float outside = std::max(room.min.x - x, x - room.max.x) - toDoors;
    return !mob->Dead() && mob->Side() != player.Side() && outside > 0 && outside < near;
  });
}

void ClosedRoom::OnPlayerInside(Player& player) {
  if (isFight && !player.Dead() && !IsEnemyOutside(player)) SetShut(true);
}

// Shuts the room when the hero has stood in it for a moment. OnPlayerInside alone isn't enough,
// because it is called only when the hero enters. If an enemy is outside then, the doors stay open,
// but that enemy may die while the hero is still inside. The hero may also be revived inside the
// room, without entering it.
void ClosedRoom::Update() {
  constexpr float shutDelay = 1;
  if (!isFight || isShut) return;
  Player* player = Player::Current();
  const bool stands = player && !player->Dead() && Bounds().Contains(player->Object().Position());
  insideFor = stands ? insideFor + Time().Delta() : 0;
  if (insideFor < shutDelay) return;
  insideFor = 0;
  OnPlayerInside(*player);
}

void ClosedRoom::SetShut(bool nowShut) {
  if (std::exchange(isShut, nowShut) == nowShut) return;
  (nowShut ? ShutEvent : OpenEvent)();
}

}  // namespace game
