#include <algorithm>
#include <cmath>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Player.h"
#include "game/characters/damage/ZoneMarker.h"
#include "game/characters/looks/CharacterSounds.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/effects/kinds/EffectSpec.h"
#include "game/effects/status/Effectable.h"

namespace game {
namespace {

// Keeps a fighting hero on the move: after some seconds of attacks at close range from the same
// spot, something falls on the hero. A marker shows where and when. Armor and shields don't help,
// so that the hazard is equally dangerous to every hero.
class AntiCampingHazard : public engine::Component {
 public:
  static void Describe(engine::Description<AntiCampingHazard>& d) {
    d.Needed("overlapTrigger", &AntiCampingHazard::overlapTrigger)
        .Needed("markerTemplate", &AntiCampingHazard::markerTemplate)
        .Field("patience", &AntiCampingHazard::patience)
        .Field("warning", &AntiCampingHazard::warning)
        .Field("pause", &AntiCampingHazard::pause)
        .Field("healthPer", &AntiCampingHazard::healthPer)
        .Field("beginnersHealthPer", &AntiCampingHazard::beginnersHealthPer)
        .Field("effects", &AntiCampingHazard::effects)
        .Field("warnEvent", &AntiCampingHazard::warnEvent)
        .Field("strikeEvent", &AntiCampingHazard::strikeEvent);
  }

 protected:
  void Update() override {
    Player* current = Player::Current();
    if (!current || current->Dead() || isStriking) return;
    if (hero != current) {
      hero = current;
      hero->AttackedSomeoneEvent.Add(this, &AntiCampingHazard::OnHeroHit);
    }
    // When the hero moves further than this, in world units, standingTime starts again at 0.
    constexpr float standingRange = 36;
    constexpr float fightTimeout = 1.2f;  // seconds without a hit that end a fight
    // A single attack can hit several times within this many seconds. Only a later hit shows that
    // the hero keeps attacking.
    constexpr float multiHitTime = 0.3f;
    const float x = hero->Object().Position().x;
    sinceLastHit += Time().Delta();
    if (std::abs(x - standingX) > standingRange || sinceLastHit > fightTimeout) {
      standingX = x;
      standingTime = 0;
    }
    standingTime += Time().Delta();
    const bool keepsAttacking = standingTime - sinceLastHit > multiHitTime;
    const bool isTargetDead = lastTarget && lastTarget->Dead();
    if (standingTime > patience && keepsAttacking && !isTargetDead) StartRoutine(Strike());
  }
  void OnDisable() override {
    isStriking = false;
    standingTime = 0;
  }

 private:
  void OnHeroHit(const HitResult& hit) {
    if (hit.isIndirect || hit.reflected || !hit.FromCloseBy()) return;
    sinceLastHit = 0;
    lastTarget = hit.target;
  }

  engine::Routine Strike() {
    constexpr float farthestFall = 120;
    standingTime = 0;
    const auto ground = GamePhysics::GroundBelow(hero->Object().Position(), farthestFall);
    if (!ground) co_return;
    isStriking = true;
    Object().SetPosition(*ground);
    // The hero is hit if any part of the body is inside the zone. Make the marker wider than the
    // zone by half a body on each side. Then a hero whose center is outside the marker isn't hit.
    constexpr engine::Vector2 halfBody{7, 0};
    const engine::Rect zone = overlapTrigger->Bounds();
    engine::Ref<ZoneMarker> marker = &PoolerV3::GetObject(markerTemplate);
    marker->Initialize(zone.Size() + halfBody * 2, zone.Center(), &Object());
    warnEvent();
    co_yield engine::Seconds{warning};
    strikeEvent();
    if (marker) marker->Despawn();
    for (engine::Collider* each : overlapTrigger->GetColliders()) {
      if (hero && each->Object().Get<Character>() == hero.Get()) Hurt(*hero);
    }
    co_yield engine::Seconds{pause};
    isStriking = false;
  }

  void Hurt(Player& player) const {
    Health& health = player.Stats().health;
    // Spare a hero whom no attack could hurt at present, for example because the hero has just got
    // up, is dodging, or is frozen in a protecting block of ice.
    const float taken = player.Stats().GetDamageTakenMultiplier(DamageType::Physic);
    const bool isSafe = player.Effectable().HasEffect(OfKind(EffectKind::DamageImmunity)) ||
                        player.Effectable().HasEffect(OfKind(EffectKind::EthernalFreezing));
    if (player.Dead() || isSafe || taken <= 0) return;
    health.DealAbsoluteDamage(health.GetHealthPer(HealthPer(player.Lvl())) * taken);
    if (auto* sounds = player.Object().GetInChildren<BlowSounds>()) sounds->PlayBody();
    const EffectFactory sequence = MakeEffectFactory(effects);
    if (sequence && !player.Dead()) player.Effectable().ApplyEffects(nullptr, sequence());
  }

  // Heroes of low levels lose less health, so that beginners can learn from the hazard without
  // dying of it.
  float HealthPer(int lvl) const {
    constexpr float beginner = 10, grown = 30;  // levels between which the loss of health grows
    if (beginnersHealthPer <= 0) return healthPer;
    const float share = (static_cast<float>(lvl) - beginner) / (grown - beginner);
    return std::lerp(beginnersHealthPer, healthPer, std::clamp(share, 0.0f, 1.0f));
  }

  engine::Ref<OverlapTrigger> overlapTrigger;
  engine::TemplateOf<ZoneMarker> markerTemplate;
  float patience = 1.2f;  // seconds that the hero may fight from the same spot
  float warning = 1.1f;
  float pause = 0.5f;
  float healthPer = 30;
  // The percentage of health that a hero of a low level loses. At higher levels the loss grows up
  // to healthPer; see HealthPer(). If this is 0, heroes of all levels lose healthPer.
  float beginnersHealthPer = 0;
  EffectSpecs effects;
  engine::AuthoredEvent<> warnEvent;
  engine::AuthoredEvent<> strikeEvent;

  engine::Ref<Player> hero;
  engine::Ref<Character> lastTarget;  // the last enemy that the hero has hit
  float standingX = 0;                // x position where the hero stands
  // Seconds since the hero has come to standingX or begun to fight, whichever was later.
  float standingTime = 0;
  // Seconds since the hero's last hit at close range.
  float sinceLastHit = 100;
  bool isStriking = false;
};
ENGINE_CLASS(AntiCampingHazard);

}  // namespace
}  // namespace game
