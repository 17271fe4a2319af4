#include "game/characters/looks/Recoil.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/picture/animation/Animator.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/foundation/Pools.h"

namespace game {

ENGINE_CLASS(Recoil);

namespace {

// Of the sparks, by the type of damage, from None on.
constexpr std::array<std::array<engine::Color, 2>, 9> sparkColors{{
    {{{1, 1, 1}, {1, 0.9f, 0.7f}}},           // None
    {{{1, 0.95f, 0.75f}, {1, 0.7f, 0.3f}}},   // Physic
    {{{0.85f, 0.95f, 1}, {0.5f, 0.75f, 1}}},  // Magic
    {{{1, 0.75f, 0.2f}, {1, 0.3f, 0.05f}}},   // Fire
    {{{0.9f, 1, 1}, {0.45f, 0.8f, 1}}},       // Cold
    {{{0.9f, 1, 0.9f}, {0.7f, 0.95f, 0.8f}}}, // Air
    {{{1, 1, 0.7f}, {0.6f, 0.6f, 1}}},        // Lightning
    {{{0.7f, 1, 0.3f}, {0.3f, 0.75f, 0.1f}}}, // Poison
    {{{0.9f, 0.6f, 1}, {0.6f, 0.25f, 0.9f}}}, // Psychic
}};

float Between(engine::Vector2 range, float share) { return range.x + (range.y - range.x) * share; }

}  // namespace

void Recoil::Wake() {
  animator = Object().Get<engine::Animator>();
  home = Object().LocalPosition();
  character = Object().GetInParents<Character>();
  character->Stats().health.DamageTakenEvent.Add(this, &Recoil::OnDamageTaken);
}

void Recoil::Halt(float seconds) {
  if (!animator) return;
  haltLeft = std::max(haltLeft, seconds);
  animator->speed = 0;
}

void Recoil::OnDamageTaken(const HitResult& hit) {
  constexpr float arm = 60;  // units
  const float share = hit.damage / character->Stats().health.MaxValue();
  const float weight = hit.blocked ? 0 : std::clamp(share / heavy + (hit.crited ? 0.3f : 0), 0.0f, 1.0f);
  const engine::Vector2 here = Object().Position();
  const float from = hit.attacker ? hit.attacker->Object().Position().x : here.x;
  const float away = from > here.x ? -1.0f : 1.0f;
  const float facing = Object().WorldPlacement().x.x < 0 ? -1.0f : 1.0f;
  side = away * facing;
  thrown = Between(distance, weight);
  secondsLeft = lasts = Between(duration, weight);
  ShowSparks(hit, weight, away);

  auto busyWith = [this](const std::string& state) { return animator->IsIn(state); };
  if (animator && std::ranges::any_of(interrupts, busyWith)) animator->Play(hurt);
  const float seconds = Between(halt, weight);
  Halt(seconds);
  if (!hit.attacker || std::abs(from - here.x) > arm) return;
  if (auto* other = hit.attacker->Object().GetInChildren<Recoil>()) other->Halt(seconds);
}

void Recoil::ShowSparks(const HitResult& hit, float weight, float away) const {
  const auto& sparks = weight > 0.5f ? heavySparks : lightSparks;
  if (!Pooler::Instance() || !sparks) return;
  constexpr float towards = 5;
  auto& particles = Pooler::GetObject(sparks);
  const auto& colors = sparkColors[static_cast<std::size_t>(static_cast<int>(hit.damageType) + 1)];
  particles.SetStartColors(colors[0], colors[1]);
  particles.Object().SetPosition(character->Object().Position() - engine::Vector2{away * towards, 0});
  particles.Object().SetLocalScale({away, 1});
  for (auto* each : particles.Object().GetAllInChildren<engine::ParticleSystem>()) each->Play();
}

void Recoil::LateUpdate() {
  const float delta = Time().Delta();
  if (haltLeft > 0) {
    haltLeft -= delta;
    if (haltLeft > 0) {
      if (secondsLeft > 0) Object().SetLocalPosition(home + engine::Vector2{side * thrown, 0});
      return;
    }
    animator->speed = 1;
  }
  if (secondsLeft <= 0) return;
  secondsLeft = std::max(secondsLeft - delta, 0.0f);
  const float share = secondsLeft / lasts;
  Object().SetLocalPosition(home + engine::Vector2{side * thrown * share * share, 0});
}

void Recoil::OnDisable() {
  secondsLeft = haltLeft = 0;
  if (animator) animator->speed = 1;
  Object().SetLocalPosition(home);
}

void Recoil::Describe(engine::Description<Recoil>& d) {
  d.Field("distance", &Recoil::distance)
      .Field("duration", &Recoil::duration)
      .Field("halt", &Recoil::halt)
      .Field("heavy", &Recoil::heavy)
      .Field("lightSparks", &Recoil::lightSparks)
      .Field("heavySparks", &Recoil::heavySparks)
      .Field("hurt", &Recoil::hurt)
      .Field("interrupts", &Recoil::interrupts);
}

}  // namespace game
