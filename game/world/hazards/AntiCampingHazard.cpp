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
#include "game/characters/movement/OverlapTrigger.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/effects/kinds/EffectSpec.h"
#include "game/effects/status/Effectable.h"

namespace game {
namespace {

// Keeps whoever fights in a place on the move: where the hero strikes on and on, toe to toe with
// his foes and without taking a step, something comes down on him. A mark says where and when. No
// armour and no shield keeps it off, so that it asks the same of every hero.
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
    if (!current || current->Dead() || isAtWork) return;
    if (hero != current) {
      hero = current;
      hero->AttackedSomeoneEvent.Add(this, &AntiCampingHazard::OnStroke);
    }
    constexpr float aStep = 36;     // units
    constexpr float aFight = 1.2f;  // seconds without a stroke end it
    constexpr float aBlow = 0.3f;   // seconds in which a single one may hit several times
    const float x = hero->Object().Position().x;
    sinceStroke += Time().Delta();
    if (std::abs(x - place) > aStep || sinceStroke > aFight) {
      place = x;
      stood = 0;
    }
    stood += Time().Delta();
    const bool strikesOn = stood - sinceStroke > aBlow;
    const bool isOver = struck && struck->Dead();  // until he strikes the next one
    if (stood > patience && strikesOn && !isOver) StartRoutine(Strike());
  }
  void OnDisable() override {
    isAtWork = false;
    stood = 0;
  }

 private:
  void OnStroke(const HitResult& hit) {
    if (hit.isIndirect || hit.reflected || !hit.FromCloseBy()) return;
    sinceStroke = 0;
    struck = hit.target;
  }

  engine::Routine Strike() {
    constexpr float farthestFall = 120;
    stood = 0;
    const auto ground = GamePhysics::GroundBelow(hero->Object().Position(), farthestFall);
    if (!ground) co_return;
    isAtWork = true;
    Object().SetPosition(*ground);
    constexpr engine::Vector2 halfABody{7, 0};  // who stands beside the mark isn't hit
    const engine::Rect zone = overlapTrigger->Bounds();
    engine::Ref<ZoneMarker> marker = &PoolerV3::GetObject(markerTemplate);
    marker->Initialize(zone.Size() + halfABody * 2, zone.Center(), &Object());
    warnEvent();
    co_yield engine::Seconds{warning};
    strikeEvent();
    if (marker) marker->Despawn();
    for (engine::Collider* each : overlapTrigger->GetColliders()) {
      if (hero && each->Object().Get<Character>() == hero.Get()) Hurt(*hero);
    }
    co_yield engine::Seconds{pause};
    isAtWork = false;
  }

  void Hurt(Player& player) const {
    Health& health = player.Stats().health;
    // Whom no blow can hurt is spared here, too: a hero who has just got up, dodges, or is saved by
    // a block of ice.
    const float taken = player.Stats().GetDamageTakenMultiplier(DamageType::Physic);
    const bool isSafe = player.Effectable().HasEffect(OfKind(EffectKind::DamageImmunity)) ||
                        player.Effectable().HasEffect(OfKind(EffectKind::EthernalFreezing));
    if (player.Dead() || isSafe || taken <= 0) return;
    health.DealAbsoluteDamage(health.GetHealthPer(HealthPer(player.Lvl())) * taken);
    const EffectFactory sequence = MakeEffectFactory(effects);
    if (sequence && !player.Dead()) player.Effectable().ApplyEffects(nullptr, sequence());
  }

  // Who comes here for the first time may learn from it more than once.
  float HealthPer(int lvl) const {
    constexpr float beginner = 10, grown = 30;  // levels
    if (beginnersHealthPer <= 0) return healthPer;
    const float share = (static_cast<float>(lvl) - beginner) / (grown - beginner);
    return std::lerp(beginnersHealthPer, healthPer, std::clamp(share, 0.0f, 1.0f));
  }

  engine::Ref<OverlapTrigger> overlapTrigger;
  engine::TemplateOf<ZoneMarker> markerTemplate;
  float patience = 1.2f;  // seconds
  float warning = 1.1f;
  float pause = 0.5f;
  float healthPer = 30;
  float beginnersHealthPer = 0;  // up to level 10, and more from there to 30; 0 is the same for all
  EffectSpecs effects;
  engine::AuthoredEvent<> warnEvent;
  engine::AuthoredEvent<> strikeEvent;

  engine::Ref<Player> hero;
  engine::Ref<Character> struck;  // last
  float place = 0;                // where he stands, to the side
  float stood = 0;                // seconds
  float sinceStroke = 100;
  bool isAtWork = false;
};
ENGINE_CLASS(AntiCampingHazard);

}  // namespace
}  // namespace game
