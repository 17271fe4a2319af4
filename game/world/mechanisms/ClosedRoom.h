#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace game {

class Character;
class PhysicalTriggerPlayer;
class Player;

// Keeps the player in while a fight lasts. When he falls, its ways open. They close again once he
// has got up inside, or comes back, unless a foe has followed him out.
class ClosedRoom : public engine::Component {
 public:
  // When the fight begins, and when it is won.
  void Shut();
  void Open();
  // For as long as the player is kept in.
  bool IsShut() const { return isShut; }

  static void Describe(engine::Description<ClosedRoom>& d);

 protected:
  void Awake() override;
  void Update() override;

 private:
  void OnPlayerDied(Character&);
  void OnPlayerInside(Player& player);
  void SetShut(bool nowShut);
  bool IsAnyoneBefore(const Player& player) const;
  engine::Rect Bounds() const;

  // Smaller than the room, so that nobody is caught in a door.
  engine::Ref<PhysicalTriggerPlayer> inside;
  // Units from "inside" to the doors on both sides. Foes who stand there are in the room, too.
  float toDoors = 0;
  // What bars its ways, and what frees them.
  engine::AuthoredEvent<> ShutEvent;
  engine::AuthoredEvent<> OpenEvent;

  bool isFight = false;
  bool isShut = false;
  float insideFor = 0;  // seconds for which the player has stood in the open room
};

}  // namespace game
