#pragma once

#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/core/Instances.h"

namespace game {

class Character;
class OverlapTriggerBase;
struct HitData;

// An area around a character that acts at intervals on everybody who stands in it, for example by
// burning enemies. An aura stops when its owner dies, and starts again when its owner is
// resurrected. The passive skill AuraPassive gives an aura to a character and takes it away again.
class Aura : public engine::Component {
 public:
  // Call this right after the aura has been made.
  void Initialize(Character& auraOwner);

  static void Describe(engine::Description<Aura>& d);

 protected:
  // Called whenever the aura's object is activated. Starts Run.
  void OnEnable() override;

  Character& Owner() const { return *owner; }
  // The routine that does the aura's work at intervals, until the aura stops. It has to begin with
  // a wait, because it starts before Initialize has set the owner.
  virtual engine::Routine Run() = 0;

  // The enemies that stand in the aura. Objects without a side, such as barrels, aren't among them.
  std::vector<engine::Ref<engine::Collider>> Enemies() const;
  // Hits an enemy that stands in the aura. Returns false if the enemy took no damage.
  bool Hurt(engine::Collider& enemy, HitData hit) const;
  // The characters on the owner's side that stand in the aura. The owner is among them if the area
  // covers its own collider.
  std::vector<engine::Ref<Character>> Friends() const;

  // Raised just before the aura hits or helps somebody. Content files (JSON) can connect a visual
  // and a sound to this event.
  engine::AuthoredEvent<> triggerEvent;

 private:
  void Hide() { Object().SetActive(false); }
  void Show() { Object().SetActive(true); }

  engine::Ref<OverlapTriggerBase> overlapTrigger;
  engine::Ref<Character> owner;
};

using AuraReference = ComponentReference<Aura>;

}  // namespace game
