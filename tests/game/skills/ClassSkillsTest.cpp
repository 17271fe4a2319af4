/*
 * Casts skills in a simulated arena and checks what they do to health, position, energy, physics
 * layer and description text. A typical test builds a caster from JSON, places enemies around it,
 * casts the first skill and lets simulated time pass, because a cast needs time to take effect.
 * The expected damage follows from the multipliers: a multiplier of 1 costs an enemy 100 health,
 * so 1.5 costs 150. The waiting times are fitted to the durations of the casts, so whoever changes
 * a duration in the JSON must also check the waits.
 */
#include "game/characters/damage/ExplosionV2.h"
#include "game/characters/damage/Projectile.h"
#include "game/characters/stats/StatName.h"
#include "game/core/GlobalEvents.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/foundation/Pools.h"
#include "game/skills/bases/ExtendedSkill.h"
#include "tests/game/skills/CasterTest.h"

namespace game {
namespace {

// Counts camera shakes from the moment it is created. Count takes no arguments, since only the
// number of events matters here.
struct Shakes : engine::Tracked {
  Shakes() { GlobalEvents::ShakeDistanceEvent.Add(this, &Shakes::Count); }
  int count = 0;
  void Count() { ++count; }
};

}  // namespace

class ClassSkills : public CasterTest {
 protected:
  // Returns whether the cast began, not whether it finished. It casts the first skill, so the
  // skill under test must come first in the JSON.
  bool Cast(Character& caster) { return caster.SkillCaster().TryCast(*caster.Skills().front()); }
};

TEST_F(ClassSkills, AStrikeHitsAllEnemiesInFront) {
  auto& caster = MakeCaster(R"({'components': {
      'OverlapBoxTrigger': {'offset': [20, 0], 'size': [40, 40]},
      'MeleeStrike': {'overlapTrigger': '.', 'damageMultip': 1.5, 'baseCastDuration': 0.1}}})");
  // The box has its center at 20 and is 40 wide, so it reaches from 0 to 40 in front of the
  // caster. These two enemies stand in it, the second one at its edge.
  auto& near = MakeFighter({20, 20}, Side::Wild);
  auto& far = MakeFighter({40, 20}, Side::Wild);
  auto& friendly = MakeFighter({30, 20}, Side::Ruvira);
  auto& behind = MakeFighter({-20, 20}, Side::Wild);
  world.Frames(1);
  // Created just before the cast, so that it counts only the shakes of the strike. Two are
  // expected, one for each enemy that is hit.
  Shakes shakes;
  ASSERT_TRUE(Cast(caster));
  EXPECT_EQ(LostHealth(near), 0);
  world.Run(0.2);
  EXPECT_NEAR(LostHealth(near), 150, 0.1);
  EXPECT_NEAR(LostHealth(far), 150, 0.1);
  EXPECT_EQ(LostHealth(friendly), 0);
  EXPECT_EQ(LostHealth(behind), 0);
  EXPECT_EQ(shakes.count, 2);
  // The box turns with the caster, so the enemy at -20 is now the one in front.
  caster.Walk()->Flip();
  Cast(caster);
  world.Run(0.2);
  EXPECT_NEAR(LostHealth(behind), 150, 0.1);
}

TEST_F(ClassSkills, ASeriesDescribesItsNextAttack) {
  AddContent("arena/id", "{'$class': 'SkillBaseId', 'id': 'x', 'name': 'X'}");
  auto& caster = MakeCaster(R"({'components': {
      'OverlapBoxTrigger': {'offset': [20, 0], 'size': [40, 40]},
      'AttactSeriesSkill': {'skillBaseId': 'arena/id', 'series': [
          {'overlapTrigger': '.', 'damageMultip': 1},
          {'overlapTrigger': '.', 'damageMultip': 2, 'castEnd': 0.3}]}}})");
  auto& skill = *caster.Skills().front();
  world.Frames(1);
  const std::string first = skill.GetDescription();
  ASSERT_TRUE(Cast(caster));
  // No frame has run since the cast, so the series must move on as soon as the cast begins.
  EXPECT_NE(skill.GetDescription(), first);
  world.Run(1.1);
  EXPECT_EQ(skill.GetDescription(), first) << "after a pause the series begins anew";
  // A wait of 0.1 seconds is too short to count as a pause. What resets the series here is the end
  // of its list: after two casts of two entries, the first entry is next.
  for (int blow = 0; blow < 2; ++blow) {
    ASSERT_TRUE(Cast(caster));
    world.Run(0.1);
  }
  EXPECT_EQ(skill.GetDescription(), first) << "after the last attack the series begins anew";
}

TEST_F(ClassSkills, ASwoopHitsEnemiesInItsWay) {
  auto& caster = MakeCaster(R"({'components': {
      'BoxCollider': {'size': [20, 20], 'trigger': true},
      'LungeFlyingSkill': {'collider': '.', 'damageMultip': 1, 'manaCost': 0}}})");
  auto& ahead = MakeFighter({45, 65}, Side::Wild);
  auto& behind = MakeFighter({-60, 20}, Side::Wild);
  // Without gravity the enemy stays up in the path of the swoop, which leads from (0, 20) to
  // beyond (60, 80).
  ahead.Walk()->Body().SetGravityScale(0);
  world.Frames(1);
  ASSERT_TRUE(Cast(caster));
  world.Run(0.19);
  EXPECT_NEAR(LostHealth(ahead), 100, 0.1);
  EXPECT_EQ(LostHealth(behind), 0);
  EXPECT_GT(caster.Object().Position().x, 60);
  EXPECT_GT(caster.Object().Position().y, 80);
}

TEST_F(ClassSkills, AShotGrowsWithItsRank) {
  world.Make<Pooler>("pool");
  AddContent("arena/arrow", arrowText);
  auto& caster = MakeCaster(R"({'components': {'BaseShot': {'spawnPoint': '.',
      'damageMultip': 2, 'projectileTemplate': 'arena/arrow'}}})");
  auto& shot = *caster.Skills().front();
  SkillStat& damage = *shot.Stats.GetStat("DamageMultip");
  int passive = 0;
  // The percentages of this modifier and of the rank are added before they are applied. At rank 2
  // both are 10, which gives 2 x 1.2 = 2.4, not 2 x 1.1 x 1.1 = 2.42. Setting a rank must leave
  // this modifier in place.
  damage.AddModifier({10, ModifierType::Percent, &passive});
  // Rank 3 comes after rank 4 to show that a lower rank takes back the higher bonus. Rank 6 gives
  // no more than rank 4. It is set last and stays in force for the shot below, which therefore
  // does 100 x 3.1 = 310 damage.
  struct {
    int rank;
    float damage;
  } ranks[] = {{1, 2.2f}, {2, 2.4f}, {4, 3.1f}, {3, 2.7f}, {6, 3.1f}};
  for (auto [rank, expected] : ranks) {
    shot.SetRank(rank);
    EXPECT_FLOAT_EQ(damage, expected) << rank;
  }
  std::vector<Character*> enemies;
  for (float x : {60.0f, 90.0f, 120.0f, 150.0f}) {
    enemies.push_back(&MakeFighter({x, 20}, Side::Wild));
  }
  world.Frames(1);
  ASSERT_TRUE(Cast(caster));
  world.Run(0.5);
  for (int i = 0; i < 3; ++i) EXPECT_NEAR(LostHealth(*enemies[i]), 310, 0.5) << i;
  EXPECT_EQ(LostHealth(*enemies[3]), 0) << "the arrow pierces only two enemies";
}

TEST_F(ClassSkills, ADashMovesAFixedDistanceAndLeavesNothingBehind) {
  auto& caster = MakeCaster(R"({'components': {'ShiftSkill': {'startImpulse': 0,
      'modifiers': [{'name': 'Defense', 'Value': 5}]}}})");
  world.Run(0.2);
  auto& energy = caster.Stats().energy;
  // Leaves enough energy for one dash but not for two. The refused cast further down relies on
  // this.
  energy.ChangeDynamicValue(-40);
  float before = caster.Object().Position().x;
  ASSERT_TRUE(Cast(caster));
  EXPECT_NEAR(energy.CurrentValue(), 25, 0.1);
  EXPECT_EQ(caster.Object().Layer(), static_cast<int>(PhysicalLayer::Dashing));
  // The input points against the dash. The character must neither turn around nor lose any of the
  // distance.
  InputOf(caster) = {-1, 0};
  world.Frames(9);
  EXPECT_TRUE(caster.Walk()->FacingRight());
  EXPECT_NEAR(caster.Stats().defense.Value(), 5, 0.1);
  // Releases the input before the dash is over. Otherwise the character would walk left afterwards
  // and spoil the measured distance.
  InputOf(caster) = {};
  world.Frames(5);
  EXPECT_NEAR(caster.Object().Position().x - before, 100, 3);
  EXPECT_EQ(caster.Object().Layer(), static_cast<int>(PhysicalLayer::Character));
  EXPECT_EQ(caster.Stats().defense.Value(), 0);
  EXPECT_FALSE(Cast(caster)) << "too little energy";

  // A hero who dies during the dash must stay on the layer for corpses.
  energy.ChangeDynamicValue(100);
  ASSERT_TRUE(Cast(caster));
  world.Frames(2);
  caster.Damageable()->AbsoluteKill();
  world.Run(0.5);
  EXPECT_EQ(caster.Object().Layer(), static_cast<int>(PhysicalLayer::Corpse));
}

// A player's sprint ends when the button is released. A monster has no button: its sprint ends when
// its energy is used up.
TEST_F(ClassSkills, ASprintEndsWithItsButtonOrAMonstersEnergy) {
  auto& caster = MakeCaster("{'components': {'RunSkill': {}}}");
  auto& sprint = *caster.Skills()[0];
  world.Run(0.2);
  auto& energy = caster.Stats().energy;
  // Leaves so little energy that the sprint must use it up within the next 0.85 seconds.
  energy.ChangeDynamicValue(-90);
  ASSERT_TRUE(Cast(caster));
  world.Run(0.35);
  EXPECT_TRUE(sprint.InUse());
  EXPECT_NEAR(energy.CurrentValue(), 4, 0.1);
  EXPECT_EQ(caster.Object().Layer(), static_cast<int>(PhysicalLayer::Dashing));
  world.Run(0.5);
  EXPECT_FALSE(sprint.InUse());
  EXPECT_EQ(caster.Object().Layer(), static_cast<int>(PhysicalLayer::Character));

  // With plenty of energy again, the sprint can't end this soon unless OnStop ends it.
  energy.ChangeDynamicValue(100);
  ASSERT_TRUE(Cast(caster));
  world.Run(0.2);
  sprint.OnStop();
  world.Frames(3);
  EXPECT_FALSE(sprint.InUse());
}

TEST_F(ClassSkills, ADashEndsWhenTheHeroIsStunned) {
  auto& caster = MakeCaster("{'components': {'ShiftSkill': {'startImpulse': 0}}}");
  world.Run(0.2);
  float before = caster.Object().Position().x;
  ASSERT_TRUE(Cast(caster));
  world.Frames(3);
  caster.Effectable().TryApplyEffect(MakeEffect(EffectKind::Stun, 1));
  world.Frames(2);
  float stunned = caster.Object().Position().x;
  // A full dash covers about 100, so less than 60 shows that the stun cut it short. The last check
  // makes sure that no speed from the dash remains.
  EXPECT_LT(stunned - before, 60);
  world.Run(0.5);
  EXPECT_NEAR(caster.Object().Position().x, stunned, 1);
}

TEST_F(ClassSkills, OnlyPlayersAreWarnedOfMissingEnergy) {
  // Appends the texts to one log, so a warning that is given twice also fails the comparison.
  struct Warnings : engine::Tracked {
    Warnings() { GlobalEvents::WarningEvent.Add(this, &Warnings::Note); }
    std::string log;
    void Note(const std::string& text, const engine::Color&) { log += text; }
  } warnings;
  for (auto [kind, told] : {std::pair{"Caster", ""}, {"Player", "NoEnergy"}}) {
    // Calls MakeFighter directly, because MakeCaster creates a Caster and this test also needs a
    // Player. That is why the skill is initialized by hand below.
    auto& owner = MakeFighter({0, 20}, Side::Ruvira, "{'components': {'ShiftSkill': {}}}", kind);
    auto& dash = *owner.Object().GetInChildren<Skill>();
    dash.Initialize(owner);
    owner.Stats().energy.ChangeDynamicValue(-1000);
    owner.Stats().energy.ChangeDynamicValue(20);
    auto reason = SkillUnavailabilityReason::None;
    EXPECT_FALSE(dash.CanBeUsed(reason));
    // Both kinds of character get the same reason. They differ only in the warning.
    EXPECT_EQ(reason, SkillUnavailabilityReason::Other);
    // Reads the log and empties it for the next owner.
    EXPECT_EQ(std::exchange(warnings.log, ""), told) << kind;
  }
}

// Checks the values that the descriptions of skills show at each rank.
TEST_F(ClassSkills, GrowWithTheirRanks) {
  // Maps the keys to the texts that the descriptions show. The cases below must use the shown
  // word, for example Freezing and not FreezingDuration.
  UseTexts({{"Damage", "Damage"}, {"Duration", "Duration"}, {"FreezingDuration", "Freezing"}});
  struct {
    const char* skill;
    const char* value;
    std::vector<std::string> ranks;
  } cases[] = {
      {"Invisibility", "Duration", {"5.00", "5.75", "5.75", "6.75", "6.75", "8.00"}},
      {"BladeThrowV2", "Damage", {"40", "44", "44", "50", "50", "50"}},
      {"IceShotSkill", "Freezing", {"3.00", "3.00", "3.45", "3.45", "4.05", "4.05"}},
      {"EruptionSkill", "Damage", {"600", "660", "660", "750", "750", "750"}},
      {"LightningStorm", "Duration", {"5.00", "5.00", "6.00", "8.00", "8.00", "8.00"}},
      // Each rank must improve something, because players pay for it.
      {"ShotAndJump", "Damage", {"200", "220", "240", "270", "300", "340"}},
  };
  for (const auto& [kind, value, ranks] : cases) {
    AddContent("arena/id", "{'$class': 'SkillBaseId', 'id': 'x', 'name': 'X'}");
    auto& caster =
        MakeCaster("{'components': {'" + std::string(kind) + "': {'skillBaseId': 'arena/id'}}}");
    Skill& skill = *caster.Skills().front();
    // Starts with the highest rank, so that rank 1 fails if a bonus of rank 6 is left over.
    for (int rank : {6, 1, 2, 3, 4, 5, 6}) {
      skill.SetRank(rank);
      // The "<" at the end makes the number match as a whole. Without it, "40" would also be found
      // in "400".
      std::string line = std::string(value) + ": <color=#D8EDFF>" + ranks[rank - 1] + "<";
      EXPECT_NE(skill.GetDescription().find(line), std::string::npos)
          << kind << " " << rank << ": " << skill.GetDescription().substr(0, 200);
    }
  }
}

TEST_F(ClassSkills, ALungeHitsAllEnemiesInItsWay) {
  // The caster has two skills on two child objects. Cast uses the first one, the lunge. The second
  // one collects the energy that is checked at the end, so it must not start with a full store.
  auto& caster = MakeCaster(R"({'layer': 10, 'components': {
      'BoxCollider': {'size': [30, 40], 'trigger': true}, 'WarriorLunge': {'collider': '.'}}},
      {'components': {'BerserkerModeV2': {'maxEnergyByDefault': false}}})");
  caster.Stats().AddModifier(StatName::AttackSpeed, 100, ModifierType::Flat);
  auto& near = MakeFighter({40, 20}, Side::Wild);
  auto& far = MakeFighter({80, 20}, Side::Wild);
  world.Run(0.2);
  float before = caster.Object().Position().x;
  ASSERT_TRUE(Cast(caster));
  world.Run(0.3);
  EXPECT_NEAR(caster.Object().Position().x - before, 100, 3);
  for (Character* hit : {&near, &far}) {
    EXPECT_NEAR(LostHealth(*hit), 300, 0.5);
    EXPECT_TRUE(hit->Effectable().HasEffect(OfKind(EffectKind::Stun)));
  }
  EXPECT_EQ(caster.Object().GetInChildren<EnergySkill>()->CurrentEnergy, 10) << "only once";
}

TEST_F(ClassSkills, SpikesRiseInPairs) {
  // The long lifetime keeps the spikes in the scene until the test looks for them.
  AddContent("arena/spike", R"({'components': {'OverlapBoxTrigger': {'size': [20, 60]},
      'ExplosionV2': {'overlapTrigger': '.', 'lifetime': 30}}})");
  auto& caster =
      MakeCaster("{'components': {'IceSpikes': {'explosionTemplates': ['arena/spike']}}}");
  caster.Object().SetPosition({104, 24});
  auto& between = MakeFighter({104, 20}, Side::Wild);
  world.Frames(1);
  ASSERT_TRUE(Cast(caster));
  world.Run(1);
  std::vector<int> places;
  for (auto* spike : world.scene.FindAll<ExplosionV2>()) {
    places.push_back(static_cast<int>(std::lround(spike->Object().Position().x)));
  }
  // The pairs move outward from the caster at 104: first 16 to the right and to the left, then 48,
  // then 80. The comparison includes the order in which FindAll returns the spikes, with the right
  // one of each pair first.
  EXPECT_EQ(places, (std::vector{120, 88, 152, 56, 184, 24}));
  EXPECT_LE(LostHealth(between), 301) << "only one spike hits the enemy";
}

TEST_F(ClassSkills, ASlamExplodesAtItsSpawnPointEvenInsideTheGround) {
  AddContent("arena/spike", R"({'components': {'OverlapBoxTrigger': {'size': [20, 60]},
      'ExplosionV2': {'overlapTrigger': '.', 'lifetime': 30}}})");
  // The spawn point lies 30 below the caster, whose height is about 20. That puts it at about -10,
  // while the top of the ground is at 0.
  auto& caster = MakeCaster(R"({'components': {'GroundSlamMulti': {
      'explosionTemplates': ['arena/spike'], 'spawnPoint': 'Ground'}},
      'children': [{'name': 'Ground', 'position': [0, -30]}]})");
  world.Run(0.3);
  ASSERT_TRUE(Cast(caster));
  world.Run(1);
  const auto blasts = world.scene.FindAll<ExplosionV2>();
  const float strikes = caster.Object().Position().x;
  EXPECT_TRUE(std::ranges::any_of(blasts, [strikes](const ExplosionV2* blast) {
    return std::abs(blast->Object().Position().x - strikes) < 5;
  }));
}

TEST_F(ClassSkills, ARageLastsAsLongAsItsEnergy) {
  auto& caster = MakeCaster("{'components': {'BerserkerModeV2': {'interruptable': true}}}");
  auto& rage = *caster.Object().GetInChildren<EnergySkill>();
  auto rages = [&caster] {
    return caster.Effectable().HasEffect(OfKind(EffectKind::BerserkerRage));
  };
  ASSERT_TRUE(Cast(caster));
  // The rage must still be on after 9.5 seconds and over after 10.5, so the energy lasts for about
  // 10 seconds.
  world.Run(9.5);
  EXPECT_TRUE(rages());
  world.Run(1);
  EXPECT_FALSE(rages());
  caster.Stats().health.TakeDamage(HitData(100, DamageType::Physic, nullptr));
  EXPECT_NEAR(rage.CurrentEnergy, 20, 0.1) << "losing a tenth of the health gives energy";
  // Refills the energy, so that the rage can't run out by itself before the interruption.
  rage.ChangeEnergy(100);
  ASSERT_TRUE(Cast(caster));
  world.Run(1);
  rage.TryInterrupt();
  world.Run(0.1);
  EXPECT_FALSE(rages());
}

// Monsters that are off the screen are deactivated, even in the middle of a cast. The cast must
// then leave nothing behind.
TEST_F(ClassSkills, LeaveNothingBehindWhenTheirOwnerIsDeactivated) {
  world.Make<Pooler>("pool");
  AddContent("arena/arrow", arrowText);
  auto& caster = MakeCaster(R"(
      {'components': {'OverlapBoxTrigger': {}, 'MeleeStrike': {'overlapTrigger': '.',
        'baseCastDuration': 0.1, 'baseCastEndDuration': 0.1}}},
      {'components': {'BaseShot': {'spawnPoint': '.', 'projectileTemplate': 'arena/arrow',
        'baseCastDuration': 0.1, 'baseCastEndDuration': 0.1}}},
      {'components': {'ShiftSkill': {'modifiers': [{'name': 'Defense', 'Value': 5}]}}})");
  world.Run(0.2);
  // Deactivates the caster at eight moments of each cast, from 0 frames, when nothing has run yet,
  // up to 14 frames. The energy is refilled each time, so that a lack of it doesn't refuse the
  // next cast.
  for (Skill* skill : caster.Skills()) {
    for (int frames = 0; frames <= 14; frames += 2) {
      caster.Stats().energy.ChangeDynamicValue(100);
      ASSERT_TRUE(caster.SkillCaster().TryCast(*skill));
      world.Frames(frames);
      caster.Object().SetActive(false);
      world.Frames(1);
      caster.Object().SetActive(true);
      EXPECT_FALSE(caster.Casting() || skill->InUse()) << frames;
      EXPECT_EQ(caster.Object().Layer(), static_cast<int>(PhysicalLayer::Character)) << frames;
      EXPECT_EQ(caster.Stats().defense.Value(), 0) << frames;
      // Walks right after 0, 4, 8 and 12 frames and left after the other counts, so that the
      // caster stays near its place. The speed must reach about 100, which would fail if the cast
      // still held the caster back.
      InputOf(caster) = {frames % 4 == 0 ? 1.0f : -1.0f, 0};
      world.Frames(2);
      EXPECT_NEAR(std::abs(caster.Walk()->Velocity().x), 100, 10) << frames;
      InputOf(caster) = {};
      world.Run(0.5);
    }
  }
}

}  // namespace game
