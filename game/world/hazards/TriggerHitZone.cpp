/*
 * Turns a touch, or a call of StartCast, into a delayed TriggerEvent followed by a cooldown. Both
 * phases are timers that Update lowers, and a phase lasts while its timer is above 0.
 */
#include "game/world/hazards/TriggerHitZone.h"

#include "engine/content/Describe.h"
#include "engine/time/Clock.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/characters/movement/PhysicalTriggers.h"

namespace game {

ENGINE_CLASS(TriggerHitZone);

void TriggerHitZone::Describe(engine::Description<TriggerHitZone>& d) {
  d.Needed("physicalTrigger", &TriggerHitZone::physicalTrigger)
      .Needed("overlapTrigger", &TriggerHitZone::overlapTrigger)
      .Field("castDuration", &TriggerHitZone::castDuration)
      .Field("cooldownDuration", &TriggerHitZone::cooldownDuration)
      .Field("WarnEvent", &TriggerHitZone::WarnEvent)
      .Field("TriggerEvent", &TriggerHitZone::TriggerEvent)
      .Method("StartCast", &TriggerHitZone::StartCast);
}

void TriggerHitZone::Awake() {
  physicalTrigger->TriggerEnterEvent.Add(this, &TriggerHitZone::OnEnter);
}

void TriggerHitZone::StartCast() {
  castTimer = castDuration;
  WarnEvent();
}

void TriggerHitZone::OnEnter(engine::Collider&) {
  if (!InAction() && !InCooldown()) StartCast();
}

void TriggerHitZone::Update() {
  if (InCooldown()) cooldownTimer -= Time().Delta();
  if (!InAction()) return;
  castTimer -= Time().Delta();
  // Only the frame in which castTimer runs out gets past this line, so each finished countdown
  // raises TriggerEvent once.
  if (InAction()) return;
  // Set before the event, so that its handlers already find the zone in its new cooldown.
  cooldownTimer = cooldownDuration;
  TriggerEvent(overlapTrigger->GetColliders());
}

}  // namespace game
