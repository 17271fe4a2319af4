/*
 * Tracks what overlaps the hero's trigger and keeps a sorted list of what can be used. Ordinary
 * interactables are listed at once, while pickups wait in a second list until UpdateReach finds a
 * free way to them, on entry or in a later FixedStep. Add and Remove alone change the sorted list,
 * and raise their events after the change. Two small components at the end let content events stop
 * the hero from walking or give the hero an effect.
 */
#include "game/world/interaction/Toucher.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/LineOfSight.h"
#include "game/characters/actors/Player.h"
#include "game/characters/movement/Walk.h"
#include "game/effects/status/EffectAsset.h"
#include "game/effects/status/Effectable.h"

namespace game {

ENGINE_CLASS(Toucher);
ENGINE_CLASS(PlayerMovementBlocker);

void Toucher::OnTriggerEnter(engine::Collider& other) {
  for (ITouchable* touchable : other.Object().GetAll<ITouchable>()) {
    touchable->Touch(*owner);
    Touched(*touchable);
  }
  for (IInteractable* each : other.Object().GetAll<IInteractable>()) {
    if (!each->IsPickup()) {
      Add(*each);
    } else {
      // Starts as out of reach, so that UpdateReach sees a change and lists the pickup if the way
      // is free.
      pickups.push_back({each, &other, false});
      UpdateReach(pickups.back());
    }
  }
}

void Toucher::OnTriggerExit(engine::Collider& other) {
  for (ITouchable* touchable : other.Object().GetAll<ITouchable>()) touchable->Untouch(*owner);
  // Forgotten before Remove raises its events. For a pickup that never came into reach, Remove
  // finds nothing and stays silent.
  std::erase_if(pickups, [&other](const Pickup& pickup) { return pickup.collider == &other; });
  for (IInteractable* each : other.Object().GetAll<IInteractable>()) Remove(*each);
}

void Toucher::FixedStep() {
  // Iterate over a copy: listeners may take a pickup at once, which changes the list.
  for (const Pickup& each : std::vector(pickups)) UpdateReach(each);
}

void Toucher::UpdateReach(const Pickup& pickup) {
  // Both pointers are compared, since one interactable can have an entry for each of its
  // colliders. If the entry is missing, a listener has removed it during this step.
  auto found = std::ranges::find_if(pickups, [&pickup](const Pickup& each) {
    return each.interactable == pickup.interactable && each.collider == pickup.collider;
  });
  if (found == pickups.end()) return;
  const bool isInReach = CanGo(Object().Position(), found->collider->Bounds().Center());
  // Stores the new state and compares it with the old one, so that events come only on a change:
  // false to true adds, true to true does nothing.
  if (isInReach == std::exchange(found->isInReach, isInReach)) return;
  isInReach ? Add(*pickup.interactable) : Remove(*pickup.interactable);
}

void Toucher::Add(IInteractable& interactable) {
  // Finds the first entry whose order is not higher. With orders 100, 10 and 9 in the list, a new
  // 10 goes to index 1, before the old 10.
  auto place = std::ranges::lower_bound(interactables, interactable.Order(), std::greater{},
                                        [](const auto* each) { return each->Order(); });
  interactables.insert(place, &interactable);
  InteractanbleEntered(interactable);
  InteractablesChanged(interactables);
}

void Toucher::Remove(IInteractable& interactable) {
  auto found = std::ranges::find(interactables, &interactable);
  if (found == interactables.end()) return;
  // Takes out a single entry. An interactable listed twice stays listed through its other
  // collider.
  interactables.erase(found);
  InteractanbleExited(interactable);
  InteractablesChanged(interactables);
}

void Toucher::Describe(engine::Description<Toucher>& d) { d.Needed("owner", &Toucher::owner); }

void PlayerMovementBlocker::Block() {
  // The hero is remembered, so that Unblock releases the same one that was blocked, even if the
  // current hero has changed.
  player = Player::Current();
  if (player) player->Walk()->BlockMovement(*this);
}

void PlayerMovementBlocker::Unblock() {
  // Also called from OnDestroy, so a blocker that disappears doesn't leave the hero stuck. Without
  // an earlier Block there is no hero here, and nothing happens.
  if (player) player->Walk()->UnblockMovement(*this);
}

void PlayerMovementBlocker::Describe(engine::Description<PlayerMovementBlocker>& d) {
  d.Method("Block", &PlayerMovementBlocker::Block)
      .Method("Unblock", &PlayerMovementBlocker::Unblock);
}

namespace {

// Applies an effect to the hero when an event in the content files (JSON) calls Give. Example:
// protection while the hero can't act during a cutscene.
class PlayerEffectGiver : public engine::Component {
 public:
  void Give() {
    if (Player* player = Player::Current())
      player->Effectable().TryApplyEffect(effect->GetEffect());
  }

  static void Describe(engine::Description<PlayerEffectGiver>& d) {
    d.Needed("effect", &PlayerEffectGiver::effect).Method("Give", &PlayerEffectGiver::Give);
  }

 private:
  engine::Ref<EffectAsset> effect;
};
ENGINE_CLASS(PlayerEffectGiver);

}  // namespace

}  // namespace game
