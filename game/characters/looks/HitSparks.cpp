/*
 * Spawns coloured particles when a character is hit directly. Awake subscribes to the damage event
 * of the Character on or above this object, and OnDamageTaken derives side, size and colours from
 * the hit alone, so nothing is remembered between hits.
 */
#include "game/characters/looks/HitSparks.h"

#include <array>

#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/presentation/visuals/HitParticles.h"

namespace game {

ENGINE_CLASS(HitSparks);

namespace {

struct Colors {
  engine::Color first;
  engine::Color second;
};

// One entry for each DamageType, beginning with None, which is -1.
constexpr std::array<Colors, 9> colors{{
    {{1, 1, 1}, {1, 0.9f, 0.7f}},            // None
    {{1, 0.95f, 0.75f}, {1, 0.7f, 0.3f}},    // Physic
    {{0.85f, 0.95f, 1}, {0.5f, 0.75f, 1}},   // Magic
    {{1, 0.75f, 0.2f}, {1, 0.3f, 0.05f}},    // Fire
    {{0.9f, 1, 1}, {0.45f, 0.8f, 1}},        // Cold
    {{0.9f, 1, 0.9f}, {0.7f, 0.95f, 0.8f}},  // Air
    {{1, 1, 0.7f}, {0.6f, 0.6f, 1}},         // Lightning
    {{0.7f, 1, 0.3f}, {0.3f, 0.75f, 0.1f}},  // Poison
    {{0.9f, 0.6f, 1}, {0.6f, 0.25f, 0.9f}},  // Psychic
}};

}  // namespace

void HitSparks::Awake() {
  RequireInParents<Character>(*this).Stats().health.DamageTakenEvent.Add(this,
                                                                         &HitSparks::OnDamageTaken);
}

void HitSparks::OnDamageTaken(const HitResult& hit) {
  if (hit.isIndirect || !hit.target) return;
  constexpr float towardsAttacker = 5;  // world units
  const engine::Vector2 here = hit.target->Object().Position();
  // Without an attacker, the hit counts as coming from the left.
  const bool fromRight = hit.attacker && hit.attacker->Object().Position().x > here.x;
  const float away = fromRight ? -1.0f : 1.0f;
  // For None, the cast turns -1 into the largest size_t, and adding 1 wraps it around to index 0.
  // A type beyond the end of the table makes `at` throw.
  const auto& [first, second] = colors.at(static_cast<std::size_t>(hit.damageType) + 1);
  // With the target at x = 80 and the attacker at 100, `away` is -1: the particles start at 85, on
  // the attacker's side, and are given the direction to the left. A weight of exactly 0.5 still
  // counts as light.
  SpawnParticles(hit.Weight() > 0.5f ? heavy : light,
                 here - engine::Vector2{away * towardsAttacker, 0}, first, second, away);
}

void HitSparks::Describe(engine::Description<HitSparks>& d) {
  d.Field("light", &HitSparks::light).Field("heavy", &HitSparks::heavy);
}

}  // namespace game
