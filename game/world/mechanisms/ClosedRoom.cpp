#include "game/world/mechanisms/ClosedRoom.h"

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/characters/movement/PhysicalTriggers.h"

namespace game {

ENGINE_CLASS(ClosedRoom);

void ClosedRoom::Describe(engine::Description<ClosedRoom>& d) {
  d.Needed("inside", &ClosedRoom::inside)
      .Field("ShutEvent", &ClosedRoom::ShutEvent)
      .Field("OpenEvent", &ClosedRoom::OpenEvent)
      .Method("Shut", &ClosedRoom::Shut)
      .Method("Open", &ClosedRoom::Open);
}

void ClosedRoom::Wake() { inside->TriggerEnterEvent.Add(this, &ClosedRoom::OnPlayerInside); }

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

void ClosedRoom::OnPlayerInside(Player& player) {
  if (isFight && !player.Dead()) SetShut(true);
}

void ClosedRoom::SetShut(bool nowShut) {
  if (std::exchange(isShut, nowShut) == nowShut) return;
  (nowShut ? ShutEvent : OpenEvent)();
}

}  // namespace game
