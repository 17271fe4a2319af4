/*
 * Lets one fighter hit another and checks the damage, the events and their order, and how health,
 * shield, mana and energy refill. Witness turns events into words in one string, so a test can
 * compare a whole sequence at once. The fixture subscribes it to the defender; tests that also
 * care about the attacker's events add those themselves. Modifiers and handlers have to be in
 * place before Hit, and delayed refills need frames to run.
 */
#include "game/characters/damage/HitData.h"
#include "game/characters/stats/StatName.h"
#include "game/core/GlobalEvents.h"
#include "tests/game/FightTest.h"

namespace game {
namespace {

using enum ModifierType;

constexpr float always = 1e9f;  // so high a rate that a block or a critical hit is certain

// Logs the events of a fight in their order.
struct Witness : engine::Tracked {
  std::string log;
  HitResult last;
  void Killed(Character&) { log += "killed "; }
  void Died(Character*) { log += "died "; }
  void SelfDied(Character&) { log += "self "; }
  void Taken(const HitResult& result) {
    log += "taken ";
    last = result;
  }
  void Attacked(const HitResult&) { log += "attacked "; }
  void Dealt(float, Character*) { log += "dealt "; }
  void Evaded() { log += "evaded "; }
  // The value is a change of health, so -99 takes 99 points away.
  void Save(Character*, float& damage) { damage = -99; }
  void Soften(Character&, HitData& hit) { hit.damage = 7; }

  void Follow(Character& defender) {
    defender.Stats().health.DeathEvent.Add(this, &Witness::Died);
    defender.Stats().health.SelfDeathEvent.Add(this, &Witness::SelfDied);
    defender.Stats().health.DamageTakenEvent.Add(this, &Witness::Taken);
    defender.Stats().health.EvadeEvent.Add(this, &Witness::Evaded);
  }
};

}  // namespace

class Hits : public FightTest {
 protected:
  Hits() {
    for (Character* fighter : {&attacker, &defender}) {
      fighter->Stats().AddModifier(StatName::Health, 1000, Flat);
    }
    witness.Follow(defender);
  }
  // Returns false when the hit is evaded or the defender is already dead.
  bool Hit(float damage) {
    return defender.Stats().health.TakeDamage(HitData(damage, DamageType::Physic, &attacker));
  }
  float Lost(const Character& fighter) {
    return fighter.Stats().health.MaxValue() - fighter.Stats().health.CurrentValue();
  }

  Character& attacker = Make(Side::Ruvira, 20);
  Character& defender = Make(Side::Wild, 20);
  Witness witness;
};

TEST_F(Hits, RunThroughAllStepsInOrder) {
  Stats& stats = defender.Stats();
  stats.AddModifier(StatName::Defense, 100 * LevelStat(20), Flat);
  stats.AddModifier(StatName::PhysicalDamageTaken, 0.5f, Flat);
  stats.AddModifier(StatName::EnergyShield, 30, Flat);
  stats.AddModifier(StatName::DamageReflection, 50, Flat);
  stats.AddModifier(StatName::BlockRate, always, Flat);
  attacker.Stats().AddModifier(StatName::CriticalRate, always, Flat);
  attacker.Stats().AddModifier(StatName::LifeSteal, 10, Flat);
  world.Frames(1);  // the energy shield fills up at the end of the frame
  ASSERT_EQ(stats.energyShield.CurrentValue(), 30);

  EXPECT_TRUE(Hit(100));
  // 100 × 1.5 (damage taken) × 0.5 (defense) × 2 (critical hit) × 0.5 (blocked) = 75.
  EXPECT_NEAR(witness.last.damage, 75, 1e-3);
  EXPECT_NEAR(witness.last.threat, 75, 1e-3);
  EXPECT_TRUE(witness.last.crited && witness.last.blocked);
  EXPECT_EQ(stats.energyShield.CurrentValue(), 0);
  // The shield absorbs 30 of the 75 first, so 45 reach the health.
  EXPECT_NEAR(Lost(defender), 45, 1e-3);
  // Reflection costs the attacker 50, and life steal returns 10 percent of 75. The reflection has
  // to come first, because healing at full health would be lost.
  EXPECT_NEAR(Lost(attacker), 50 - 7.5f, 1e-3);
}

TEST_F(Hits, RaiseTheEventsOfADeathInOrder) {
  attacker.AddKillHandler({&witness, &Witness::Killed});
  attacker.AttackedSomeoneEvent.Add(&witness, &Witness::Attacked);
  GlobalEvents::DamageDealtEvent.Add(&witness, &Witness::Dealt);
  EXPECT_TRUE(Hit(5000));
  EXPECT_EQ(witness.log, "killed died self taken attacked dealt ");
  EXPECT_FALSE(Hit(5000));
  // Regeneration doesn't revive the dead. Resurrect does, with full health.
  defender.Stats().health.Regenerate(10);
  EXPECT_EQ(defender.Stats().health.CurrentValue(), 0);
  defender.Stats().health.Resurrect();
  EXPECT_EQ(Lost(defender), 0);
}

TEST_F(Hits, CountADeathOnce) {
  struct Avenger : engine::Tracked {
    Character* victim = nullptr;
    bool struck = false;
    void Strike(float health, float) {
      // Runs inside the outer hit, as soon as health reaches 0. The flag is set before the second
      // kill, so a change of health raised by that kill can't start another.
      if (health == 0 && !std::exchange(struck, true)) victim->Stats().health.AbsoluteKill();
    }
  } avenger;
  avenger.victim = &defender;
  attacker.AddKillHandler({&witness, &Witness::Killed});
  defender.Stats().health.DynamicValueChanged.Add(&avenger, &Avenger::Strike);
  Hit(5000);
  EXPECT_TRUE(avenger.struck);
  // The inner kill reports the death and names no attacker, so "killed" is missing. The outer hit
  // adds just its "taken".
  EXPECT_EQ(witness.log, "died self taken ");
}

TEST_F(Hits, MayBeEvadedChangedOrSurvived) {
  defender.Stats().AddModifier(StatName::EvasionChance, 100, Flat);
  EXPECT_FALSE(Hit(100));
  EXPECT_EQ(witness.log, "evaded ");
  EXPECT_EQ(Lost(defender), 0);
  defender.Stats().RemoveModifier(StatName::EvasionChance, 100, Flat);

  attacker.AttackSomeoneEvent.Add(&witness, &Witness::Soften);
  Hit(100);
  EXPECT_EQ(Lost(defender), 7);
  attacker.AttackSomeoneEvent.Remove(&witness, &Witness::Soften);

  defender.Stats().health.GettingKillingBlow.Add(&witness, &Witness::Save);
  Hit(5000);
  // 7 were lost before, and the handler turns the killing blow into a loss of 99.
  EXPECT_EQ(Lost(defender), 106);
  // The handler is still subscribed, but it doesn't stop AbsoluteKill.
  defender.Stats().health.AbsoluteKill();
  EXPECT_TRUE(defender.Dead());
}

TEST_F(Hits, KeepTheirSideWhenTheAttackerIsGone) {
  // The hit has to be built while the attacker still exists, because it takes the side from there.
  HitData hit(10, DamageType::Physic, &attacker);
  attacker.Object().Destroy();
  world.Frames(1);
  EXPECT_EQ(hit.Side(), Side::Ruvira);
  EXPECT_TRUE(defender.Stats().health.TakeDamage(hit));
  EXPECT_EQ(Lost(defender), 10);
  EXPECT_EQ(HitData(-5, DamageType::Fire, nullptr).damage, 5);
}

TEST_F(Hits, EnergyShieldRefillsAfterAWhile) {
  Stats& stats = defender.Stats();
  stats.AddModifier(StatName::EnergyShield, 100, Flat);
  world.Frames(1);
  Hit(100);
  ASSERT_EQ(stats.energyShield.CurrentValue(), 0);
  // Nothing returns during the first 2 seconds (8 × 0.25). After that each frame adds 1.5, so five
  // frames give 7.5.
  world.Frames(8, 0.25);
  EXPECT_EQ(stats.energyShield.CurrentValue(), 0);
  world.Frames(1, 0.25);
  EXPECT_FLOAT_EQ(stats.energyShield.CurrentValue(), 1.5f);
  world.Frames(4, 0.25);
  EXPECT_FLOAT_EQ(stats.energyShield.CurrentValue(), 7.5f);
}

TEST_F(Hits, PoolsKeepTheirShareAndRefuseToOverspend) {
  Stats& stats = defender.Stats();
  stats.AddModifier(StatName::Mana, 80, Flat);
  EXPECT_EQ(stats.mana.CurrentValue(), 80);
  EXPECT_FALSE(stats.mana.TryWaste(81));
  EXPECT_TRUE(stats.mana.TryWaste(40));
  stats.AddModifier(StatName::Mana, 80, Flat);
  // Half of the mana was left, 40 of 80, and half of the new maximum of 160 is 80.
  EXPECT_EQ(stats.mana.CurrentValue(), 80);
  stats.AddModifier(StatName::Energy, 50, Flat);
  EXPECT_TRUE(stats.energy.TryWaste(50));
  // The sign is ignored: from 0, -10 gives 10.
  stats.energy.Regenerate(-10);
  EXPECT_EQ(stats.energy.CurrentValue(), 10);

  stats.AddModifier(StatName::HealthRegen, 5, Flat);
  stats.health.ChangeHealth(-100, nullptr);
  world.Frames(4, 0.25);  // exactly one second; health regenerates only after that
  EXPECT_EQ(Lost(defender), 100);
  // The whole 5 points arrive in this frame, instead of 1.25 per frame.
  world.Frames(1, 0.25);
  EXPECT_EQ(Lost(defender), 95);
}

}  // namespace game
