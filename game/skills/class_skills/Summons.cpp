// Skills that summon creatures to fight for their caster.
#include <cmath>
#include <numbers>

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/ILocation.h"
#include "game/characters/LineOfSight.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/PetCharacter.h"
#include "game/characters/actors/SpawnerPortal.h"
#include "game/characters/damage/HitEffect.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/characters/movement/Walk.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/collections/LoopedList.h"
#include "game/skills/SkillTexts.h"
#include "game/skills/bases/ExtendedSkill.h"

namespace game {

// Whether summoned creatures drop loot when they die: if their summoner would, never, or always.
ENGINE_ENUM(DropBlock, int, UseOwner, Block, DontBlock);

namespace {

// Returns positions for creatures that are summoned at the same time. They lie on a half circle
// above the point "middle", from left to right.
std::vector<engine::Vector2> PlacesAround(engine::Vector2 middle, int amount) {
  constexpr float radius = 50;
  std::vector<engine::Vector2> places;
  for (int i = 1; i <= amount; ++i) {
    const float angle =
        std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(amount + 1);
    places.push_back(middle + engine::Vector2{-std::cos(angle), std::sin(angle)} * radius);
  }
  return places;
}

class SummonSkill : public ExtendedSkill {
 public:
  static void Describe(engine::Description<SummonSkill>& d) {
    d.Base<ExtendedSkill>()
        .Field("lifeTime", &SummonSkill::lifeTime)
        .Field("spawnPoint", &SummonSkill::spawnPoint)
        .Field("despawnEffect", &SummonSkill::despawnEffect)
        .Field("dropBlock", &SummonSkill::dropBlock);
  }

 protected:
  engine::Vector2 SpawnPosition() const {
    return spawnPoint ? spawnPoint->Position() : Object().Position();
  }
  // Returns the wished position if a creature can stand there. If that position is inside the
  // ground, or behind a wall or a gate, returns the spawn point.
  engine::Vector2 FreePlace(engine::Vector2 wished) const {
    const bool isFree = !GamePhysics::IsInsideDefault(wished) && CanGo(SpawnPosition(), wished);
    return isFree ? wished : SpawnPosition();
  }
  // Opens a portal. A moment later the portal calls the function Call, which summons a creature. It
  // doesn't do so if the caster is dead or gone by then. The portal is removed with the current
  // location.
  void OpenPortal(engine::TemplateOf<SpawnerPortal> portal, engine::Vector2 position) {
    SpawnerPortal& opened = portal.CreateAt(position);
    ILocation::TryParent(opened.Object());
    opened.Initialize([caller = engine::Ref(this), position] {
      if (caller && !caller->Owner().Dead()) caller->Call(position);
    });
  }
  virtual void Call(engine::Vector2 position) = 0;

  Character& Make(const engine::TemplateOf<Character>& creature, engine::Vector2 position) {
    Character& called = creature.CreateAt(position);
    ILocation::TryParent(called.Object());
    called.Effectable().TryApplyEffect(MakeEffect(EffectKind::KillSummoned, lifeTime));
    return called;
  }
  // Creates a creature that fights on its own. It gets the side and the level of its summoner. If
  // the summoner is a monster, the location's features, such as more health for all monsters, also
  // apply to the creature.
  Character& Enlist(const engine::TemplateOf<Character>& creature, engine::Vector2 position) {
    Character& called = Make(creature, position);
    called.SetSide(Owner().Side());
    if (auto* mob = dynamic_cast<MobCharacter*>(&called)) {
      mob->SetLvl(Owner().Lvl());
      auto* caller = dynamic_cast<MobCharacter*>(&Owner());
      if (caller) mob->SetFeatures(caller->Features());
      mob->SetDropBlocked(dropBlock == DropBlock::Block ||
                          (dropBlock == DropBlock::UseOwner && caller && caller->DropBlocked()));
    }
    return called;
  }
  void VanishWhenDead(Character& called) {
    called.Stats().health.SelfDeathEvent.Add(this, &SummonSkill::Vanish);
  }

  CachedFloat lifeTime = 60;
  DropBlock dropBlock = DropBlock::UseOwner;

 private:
  void Vanish(Character& dead) {
    constexpr float moment = 0.1f;
    ShowHit(despawnEffect, dead.Object().Position());
    dead.Object().DestroyIn(moment);
  }

  engine::Ref<engine::SceneObject> spawnPoint;
  engine::Ref<engine::Template> despawnEffect;
};
ENGINE_CLASS(SummonSkill);

// Keeps track of the living creatures that one skill has summoned, so that the skill can limit
// their number.
class Band {
 public:
  void Join(Character& called) { members.push_back(&called); }
  // Returns the creatures that are still alive. The dead, and those that were removed with their
  // location, leave the band.
  const std::vector<engine::Ref<Character>>& Members() {
    std::erase_if(members, [](const auto& each) { return !each || each->Dead(); });
    return members;
  }
  int RoomFor(int amount, int most) {
    return amount < 1 ? 1 : std::min(amount, most - static_cast<int>(Members().size()));
  }
  bool IsFull(int most) { return static_cast<int>(Members().size()) >= most; }

 private:
  std::vector<engine::Ref<Character>> members;
};

// Opens portals near the spawnPoints that are set in the JSON, and uses these points in turn. The
// summoned creatures die with their summoner.
class SpawnCreatureV2 : public SummonSkill {
 public:
  static void Describe(engine::Description<SpawnCreatureV2>& d) {
    d.Base<SummonSkill>()
        .Needed("portalTemplate", &SpawnCreatureV2::portalTemplate)
        .Needed("creatureTemplate", &SpawnCreatureV2::creatureTemplate)
        .Field("spawnCreaturesAmount", &SpawnCreatureV2::spawnCreaturesAmount)
        .Field("maxCreaturesAmount", &SpawnCreatureV2::maxCreaturesAmount)
        .Field("minSpawnOffset", &SpawnCreatureV2::minSpawnOffset)
        .Field("maxSpawnOffset", &SpawnCreatureV2::maxSpawnOffset)
        .Needed("spawnPoints", &SpawnCreatureV2::spawnPoints);
  }

 protected:
  void OnInitialized() override {
    loopedSpawnPoints = LoopedList(spawnPoints);
    Owner().Stats().health.DeathEvent.Add(this, &SpawnCreatureV2::OnOwnerDeath);
  }
  void OnUpdate() override { Blocked = band.IsFull(maxCreaturesAmount); }
  void OnAction() override {
    auto& random = engine::SharedRandom();
    for (int i = band.RoomFor(spawnCreaturesAmount, maxCreaturesAmount); i > 0; --i) {
      const float aside = random.Range(minSpawnOffset.x, maxSpawnOffset.x);
      const float up = random.Range(minSpawnOffset.y, maxSpawnOffset.y);
      OpenPortal(portalTemplate,
                 FreePlace(loopedSpawnPoints.GetNext()->Position() + engine::Vector2{aside, up}));
    }
  }
  void Call(engine::Vector2 position) override {
    Character& called = Enlist(creatureTemplate, position);
    VanishWhenDead(called);
    band.Join(called);
  }

 private:
  void OnOwnerDeath() {
    for (const auto& each : std::vector(band.Members())) {
      if (each) each->Stats().health.AbsoluteKill();
    }
  }

  engine::TemplateOf<SpawnerPortal> portalTemplate;
  engine::TemplateOf<Character> creatureTemplate;
  int spawnCreaturesAmount = 1;
  int maxCreaturesAmount = 10;
  engine::Vector2 minSpawnOffset;
  engine::Vector2 maxSpawnOffset;
  std::vector<engine::Ref<engine::SceneObject>> spawnPoints;
  LoopedList<engine::Ref<engine::SceneObject>> loopedSpawnPoints;
  Band band;
};
ENGINE_CLASS(SpawnCreatureV2);

// The simplest way to summon: opens portals on an arc. The number of living creatures isn't
// limited.
class SpawnCreature : public SummonSkill {
 public:
  static void Describe(engine::Description<SpawnCreature>& d) {
    d.Base<SummonSkill>()
        .Needed("portalTemplate", &SpawnCreature::portalTemplate)
        .Needed("creatureTemplate", &SpawnCreature::creatureTemplate)
        .Field("amountOfCreatures", &SpawnCreature::amountOfCreatures);
  }

 protected:
  void OnAction() override {
    for (engine::Vector2 place : PlacesAround(SpawnPosition(), amountOfCreatures)) {
      OpenPortal(portalTemplate, FreePlace(place));
    }
  }
  void Call(engine::Vector2 position) override { Enlist(creatureTemplate, position); }

 private:
  engine::TemplateOf<SpawnerPortal> portalTemplate;
  engine::TemplateOf<Character> creatureTemplate;
  int amountOfCreatures = 1;
};
ENGINE_CLASS(SpawnCreature);

// Throws eggs. The creatures that hatch are stunned for a moment.
class WardensSpawnCreature : public SummonSkill {
 public:
  WardensSpawnCreature() {
    animatorTriggerName = "MeleeAttack";
    dropBlock = DropBlock::DontBlock;
  }

  static void Describe(engine::Description<WardensSpawnCreature>& d) {
    d.Base<SummonSkill>()
        .Needed("eggTemplate", &WardensSpawnCreature::eggTemplate)
        .Needed("creatureTemplate", &WardensSpawnCreature::creatureTemplate)
        .Field("spawnCreaturesAmount", &WardensSpawnCreature::spawnCreaturesAmount)
        .Field("maxCreaturesAmount", &WardensSpawnCreature::maxCreaturesAmount);
  }

 protected:
  void OnUpdate() override { Blocked = band.IsFull(maxCreaturesAmount); }
  void OnAction() override {
    const int room = band.RoomFor(spawnCreaturesAmount, maxCreaturesAmount);
    std::vector<engine::Vector2> places = PlacesAround(SpawnPosition(), spawnCreaturesAmount);
    for (int i = 0; i < std::min(room, spawnCreaturesAmount); ++i) {
      StartRoutine(Throw(SpawnPosition(), FreePlace(places[static_cast<std::size_t>(i)])));
    }
  }
  void Call(engine::Vector2 position) override {
    Character& hatched = Enlist(creatureTemplate, position);
    if (hatched.Walk()) hatched.Walk()->TryFlip(Dir());
    hatched.Effectable().TryApplyEffect(MakeEffect(EffectKind::Stun, 0.5f));
    band.Join(hatched);
  }

 private:
  engine::Routine Throw(engine::Vector2 start, engine::Vector2 end) {
    constexpr float flightTime = 0.5f;
    engine::Ref egg = &Pooler::Instance()->GetObject(eggTemplate);
    egg->SetLocalScale(Dir());
    for (float elapsed = 0; egg && elapsed < flightTime; elapsed += Time().Delta()) {
      egg->SetPosition(Lerp(start, end, elapsed / flightTime));
      co_yield engine::NextFrame{};
    }
    if (egg) egg->SetActive(false);
    if (!Owner().Dead()) Call(end);
  }

  engine::Ref<engine::Template> eggTemplate;
  engine::TemplateOf<Character> creatureTemplate;
  int spawnCreaturesAmount = 5;
  int maxCreaturesAmount = 10;
  Band band;
};
ENGINE_CLASS(WardensSpawnCreature);

// Summons wolves. The stronger the caster, the stronger the wolves.
class WolvesCall : public SummonSkill {
 public:
  WolvesCall() { lifeTime = 15; }
  std::string GetDescription() const override {
    const float share =
        damageMultip * CharacterStats().GetStatValue(StatName::MinionDamageMultiplier);
    return GetValueString("Damage", GetDamageString(share, DamageType::Physic)) + "\n" +
           GetDamageTypeString(DamageType::Physic) + "\n" +
           GetDurationString("Duration", lifeTime) + "\n" + GetDefaultDescription();
  }

  static void Describe(engine::Description<WolvesCall>& d) {
    d.Base<SummonSkill>()
        .Field("baseHealthMultip", &WolvesCall::healthMultip)
        .Field("baseDamageMultip", &WolvesCall::damageMultip)
        .Needed("portalTemplate", &WolvesCall::portalTemplate)
        .Needed("petCharacterTemplate", &WolvesCall::petCharacterTemplate);
  }

 protected:
  RankProgression Ranks() override {
    return {
        {2, "Damage", damageMultip, Share(15)},       {2, "MinionHealth", healthMultip, Share(15)},
        {3, "Duration", lifeTime, Share(33)},         {4, "Damage", damageMultip, Share(20)},
        {4, "MinionHealth", healthMultip, Share(20)}, {6, "Minions", amountOfCreatures, Plus(1)}};
  }
  void OnAction() override {
    constexpr float distance = 50;
    for (int i = 1; i <= amountOfCreatures; ++i) {
      const float share = static_cast<float>(2 * i) / static_cast<float>(amountOfCreatures + 1) - 1;
      OpenPortal(portalTemplate, FreePlace(SpawnPosition() + engine::Vector2{share * distance, 0}));
    }
  }
  void Call(engine::Vector2 position) override {
    auto& wolf = dynamic_cast<PetCharacter&>(
        Make(engine::TemplateOf<Character>(petCharacterTemplate.Get()), position));
    wolf.Initialize(Owner(), {});
    wolf.Stats().AddModifiers(Inheritance());
    VanishWhenDead(wolf);
  }

 private:
  std::vector<StatModifier> Inheritance() const {
    const game::Stats& master = CharacterStats();
    auto own = [&master](StatName name) { return master.GetStatValue(name); };
    std::vector<StatModifier> given{
        {StatName::ThreatMultiplier, 7, ModifierType::Flat},
        {StatName::Health,
         own(StatName::Health) * own(StatName::MinionHealthMultiplier) * healthMultip,
         ModifierType::Flat},
        {StatName::Damage,
         master.DamageValue() * own(StatName::MinionDamageMultiplier) * damageMultip,
         ModifierType::Flat},
        {StatName::MovementSpeed,
         own(StatName::MovementSpeed) * 0.75f * engine::SharedRandom().Range(0.8f, 1.2f),
         ModifierType::Flat},
        {StatName::EnemyControlDuration, -50, ModifierType::Multiplier}};
    for (StatName same :
         {StatName::HealthRegen, StatName::EnergyShield, StatName::Mana, StatName::ManaRegen,
          StatName::SkillRecovery, StatName::Defense, StatName::ArmorPenetration,
          StatName::CriticalRate, StatName::CriticalSeverity, StatName::BlockRate,
          StatName::BlockSeverity, StatName::AttackSpeed}) {
      given.emplace_back(same, own(same), ModifierType::Flat);
    }
    if (Rank() >= 5) {
      given.emplace_back(StatName::HealOwnerOnHit, own(StatName::HealthRegen), ModifierType::Flat);
    }
    return given;
  }

  CachedFloat healthMultip = 0.75f;
  CachedFloat damageMultip = 1.5f;
  CachedInt amountOfCreatures = 2;
  engine::TemplateOf<SpawnerPortal> portalTemplate;
  engine::TemplateOf<PetCharacter> petCharacterTemplate;
};
ENGINE_CLASS(WolvesCall);

}  // namespace
}  // namespace game
