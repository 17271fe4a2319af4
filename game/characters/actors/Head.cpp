#include "game/characters/actors/Head.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/stats/StatName.h"

namespace game {

ENGINE_CLASS(Head);

namespace {

// Air that the character uses under water, in units per second.
constexpr float airUsed = 10;
// Fraction of the maximum air that refills per second outside the water.
constexpr float shareRefilled = 0.35f;
// Damage for each second without air, as a fraction of the maximum health.
constexpr float choking = 0.1f;

}  // namespace

void Head::Describe(engine::Description<Head>& d) { d.Field("owner", &Head::owner); }

game::Health& Head::Health() const { return owner->Stats().health; }

void Head::Start() {
  Stat* oxygen = owner->Stats().GetStat(StatName::Oxygen);
  if (!oxygen) {
    engine::LogWarning("Character " + owner->Object().name +
                       " doesn't have Oxygen stat. Head component was disabled");
    return SetEnabled(false);
  }
  maxAir = currentAir = oxygen->Value();
  oxygen->ValueChanged.Add(this, &Head::FollowOxygen);
  Health().RessurectEvent.Add(this, &Head::TakeBreath);
}

void Head::TakeBreath() {
  chokingTimer = 0;
  ChangeAir(maxAir);
}

void Head::FollowOxygen(float oxygen) {
  float share = maxAir > 0 ? currentAir / maxAir : 0;
  maxAir = std::max(oxygen, 0.0f);
  currentAir = maxAir * share;
}

void Head::Update() {
  float delta = Time().Delta();
  if (!InWater()) {
    if (currentAir < maxAir) ChangeAir(maxAir * shareRefilled * delta);
    return;
  }
  ChangeAir(-airUsed * delta);
  if (currentAir > 0) return;
  chokingTimer += delta;
  if (chokingTimer <= 1) return;
  chokingTimer = 0;
  Choke();
}

void Head::ChangeAir(float change) {
  currentAir = std::clamp(currentAir + change, 0.0f, maxAir);
  AirChangedEvent(currentAir, maxAir);
}

void Head::Choke() {
  if (!owner->Dead()) Health().DealAbsoluteDamage(Health().MaxValue() * choking);
}

}  // namespace game
