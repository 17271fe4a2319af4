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
// revived hero may have to come back from outside. They shut again when the hero is back in the
// room. But they stay open while an enemy is outside: that enemy would be locked out.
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

  // The zone in which the hero has to be before the doors shut. It is smaller than the room, so
  // that no door closes on a character.
  engine::Ref<PhysicalTriggerPlayer> inside;
  // Distance in units from the left and right edges of "inside" to the doors. Enemies between these
  // edges and the doors are in the room, too.
  float toDoors = 0;
  // The content files (JSON) connect these events with the doors.
  engine::AuthoredEvent<> ShutEvent;
  engine::AuthoredEvent<> OpenEvent;

  bool isFight = false;
  bool isShut = false;
  float insideFor = 0;  // seconds for which the hero has stood in the open room
};

}  // namespace game
