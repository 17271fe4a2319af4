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

// An area around a character that acts on whoever stands in it, again and again. It stops when its
// owner dies, and begins anew when that gets up. Who wants one takes the passive skill AuraPassive,
// which puts it on a character and takes it away.
class Aura : public engine::Component {
 public:
  // Right after its creation.
  void Initialize(Character& auraOwner);

  static void Describe(engine::Description<Aura>& d);

 protected:
  // Whenever its object is activated.
  void OnEnable() override;

  Character& Owner() const { return *owner; }
  // All that it does. Has to begin with a wait, since it doesn't know its owner yet.
  virtual engine::Routine Run() = 0;

  // Whom the owner may attack, among those who stand in it.
  std::vector<engine::Ref<engine::Collider>> Enemies() const;
  // Hits one of them. False when it wasn't hurt.
  bool Hurt(engine::Collider& enemy, HitData hit) const;
  // Of the owner's side; the owner too, if its body is within reach.
  std::vector<engine::Ref<Character>> Friends() const;

  // Just before it strikes or helps, so that content can show and sound it.
  engine::AuthoredEvent<> triggerEvent;

 private:
  void Hide() { Object().SetActive(false); }
  void Show() { Object().SetActive(true); }

  engine::Ref<OverlapTriggerBase> overlapTrigger;
  engine::Ref<Character> owner;
};

using AuraReference = ComponentReference<Aura>;

}  // namespace game
