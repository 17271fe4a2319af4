/*
 * Adds up the damage of one side and divides it by the length of the fight, in game time. The
 * first damage starts the fight, and further damage puts off its end. It listens for damage only
 * while enabled, and starts from zero each time it is enabled.
 */
#include "game/ui/meters/DPSMeter.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/characters/actors/Character.h"
#include "game/core/GameSettings.h"
#include "game/core/GlobalEvents.h"
#include "game/foundation/Numbers.h"

namespace game {

ENGINE_CLASS(DPSMeter);

void DPSMeter::Describe(engine::Description<DPSMeter>& d) { d.Needed("text", &DPSMeter::text); }

void DPSMeter::Awake() {
  GameSettings::Other().ShowDps.Changed.Add(this, &DPSMeter::OnShowDpsChanged);
  OnShowDpsChanged(GameSettings::Other().ShowDps);
}

void DPSMeter::OnShowDpsChanged(bool isShown) { Object().SetActive(isShown); }

void DPSMeter::OnEnable() {
  Reset();
  GlobalEvents::DamageDealtEvent.Add(this, &DPSMeter::OnDamageDealt);
}

void DPSMeter::OnDisable() {
  GlobalEvents::DamageDealtEvent.Remove(this, &DPSMeter::OnDamageDealt);
}

void DPSMeter::Reset() {
  resetTimer = updateTextTimer = damageDealt = fightTime = 0;
  text->SetText("");
}

void DPSMeter::OnDamageDealt(float damage, Character* attacker) {
  if (!attacker || attacker->Side() != Side::Ruvira) return;
  damageDealt += std::abs(damage);
  resetTimer = static_cast<float>(GameSettings::Other().ResetIdleDps);
}

void DPSMeter::Update() {
  // Before the first damage the timers stand still, so waiting doesn't count as fight time.
  if (damageDealt == 0) return;
  const float passed = World().clock.Delta();
  fightTime += passed;
  updateTextTimer -= passed;
  // Zero after a reset, so the first update of a fight shows a number at once, and later ones
  // follow about once a second.
  if (updateTextTimer <= 0) {
    // Counts at least one second: 500 damage after 0.2 s shows 500, not 2500.
    text->SetText("DPS: " + NumberToStringK(std::trunc(damageDealt / std::max(fightTime, 1.0f))));
    updateTextTimer = 1;
  }
  resetTimer -= passed;
  if (resetTimer <= 0) Reset();
}

}  // namespace game
