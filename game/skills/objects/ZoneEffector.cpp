/*
 * Puts three weakening effects on enemies in a trigger and takes them off again. Entering applies
 * them at once, Update applies them anew at intervals, and leaving or disabling the zone ends
 * them. The list of targets ties these steps together, and the identifier tells this zone's
 * effects from others.
 */
#include "game/skills/objects/ZoneEffector.h"

#include <climits>

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/effects/kinds/EffectSpec.h"
#include "game/effects/status/Effectable.h"

namespace game {

ENGINE_CLASS(ZoneEffector);

void ZoneEffector::Describe(engine::Description<ZoneEffector>& d) {
  d.Needed("owner", &ZoneEffector::owner).Field("applyEvery", &ZoneEffector::applyEvery);
}

// Drawn at random for each zone, so that End leaves effects with other identifiers on the target.
void ZoneEffector::Awake() { effectIndentifier = engine::SharedRandom().Range(INT_MIN, INT_MAX); }

// Checks the side again, because a target may have changed sides since it entered the zone.
void ZoneEffector::Apply(Character& target) {
  if (!owner || target.Side() == owner->Side()) return;
  for (const EffectSpec& row :
       {EffectSpec{EffectKind::Slowness, 2, 65, 1}, EffectSpec{EffectKind::Weakness, 2, 35, 1},
        EffectSpec{EffectKind::Deceleration, 2, 50, 1}}) {
    auto effect = row.Make();
    // Manual duration goes with End, which removes the effects by this identifier.
    effect->SetDurationType(DurationType::Manual).SetIdentifier(effectIndentifier);
    target.Effectable().TryApplyEffect(effect, owner.Get());
  }
}

void ZoneEffector::End(Character& target) const {
  target.Effectable().RemoveEffects(
      [id = effectIndentifier](const Effect& effect) { return effect.Identifier() == id; });
}

void ZoneEffector::OnTriggerEnter(engine::Collider& other) {
  auto* character = other.Object().Get<Character>();
  if (!character || !owner || character->Side() == owner->Side()) return;
  targets.push_back(character);
  Apply(*character);
}

void ZoneEffector::OnTriggerExit(engine::Collider& other) {
  auto* character = other.Object().Get<Character>();
  auto left = std::ranges::find(targets, engine::Ref<Character>(character));
  if (!character || left == targets.end()) return;
  targets.erase(left);
  End(*character);
}

void ZoneEffector::Update() {
  counter += Time().Delta();
  if (counter <= applyEvery) return;
  // Starts from 0 and drops the surplus. With applyEvery 1 and frames of 0.4 seconds, the effects
  // are renewed every 1.2 seconds.
  counter = 0;
  for (const auto& target : targets) {
    if (target) Apply(*target);
  }
}

void ZoneEffector::OnDisable() {
  for (const auto& target : std::exchange(targets, {})) {
    if (target) End(*target);
  }
}

}  // namespace game
