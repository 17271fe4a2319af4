#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace game {

class Character;
class PhysicalTriggerPlayer;
class Player;

// Locks the hero into a room until a fight is won. When the hero dies, the doors open, because a
// revived hero may have to come back from outside. They shut again when the hero is revived in the
// room or returns to it, unless an enemy has followed it out.
class ClosedRoom : public engine::Component {
 public:
  // Call Shut when the fight begins, and Open when it is won.
  void Shut();
  void Open();
  // Whether the doors are shut now. False while the hero is dead, even though the fight isn't over.
  bool IsShut() const { return isShut; }

  static void Describe(engine::Description<ClosedRoom>& d);

 protected:
  void Awake() override;
  void Update() override;

 private:
  void OnPlayerDied(Character&);
  void OnPlayerInside(Player& player);
  void SetShut(bool nowShut);
  bool IsEnemyOutside(const Player& player) const;
  engine::Rect Bounds() const;

  // The zone in which the hero has to be before the doors shut. Smaller than the room, so that
  // nobody is caught in a door.
  engine::Ref<PhysicalTriggerPlayer> inside;
  // Distance in units from "inside" to the doors on both sides. Enemies between them are in the
  // room, too.
  float toDoors = 0;
  // Content shuts and opens the doors in these events.
  engine::AuthoredEvent<> ShutEvent;
  engine::AuthoredEvent<> OpenEvent;

  bool isFight = false;
  bool isShut = false;
  float insideFor = 0;  // seconds for which the player has stood in the open room
};

}  // namespace game
