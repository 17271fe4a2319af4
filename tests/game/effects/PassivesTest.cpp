// Tests how passive skills change stats and damage. After a passive skill has ended, all numbers
// must be as before.
#include "game/characters/actors/Player.h"
#include "game/characters/stats/StatName.h"
#include "game/characters/stats/StatTexts.h"
#include "game/effects/deprecated/PassiveSkillsManager.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/effects/passives/PassiveSkillsHolder.h"
#include "tests/game/ArenaTest.h"

namespace game {

using enum ModifierType;

// Each test follows one path: a passive skill is written as JSON, MakeAsset turns it into an
// asset, Give puts an instance on a character, and DamageOf, CountEffects or StacksOf reads what
// changed. Take ends the passive, so that a test can check what is left behind.
class Passives : public ArenaTest {
 protected:
  using Passive = std::shared_ptr<PassiveSkill>;

  // The member initializers run before this body, so hero and target already exist here. Content
  // that they need while being made can't be added here; that is why MakeTarget adds its own tag.
  Passives() {
    MakeGround({0, -50}, {2000, 100});
    world.Make<Updater>("updater");
    AddContent("test/rage", "{'$class': 'StatusEffectAsset', 'kind': 'Rage', 'duration': 4}");
    AddContent("test/thirst", R"({'$class': 'StatusEffectAsset', 'kind': 'ThirstForBlood',
        'duration': 5, 'stacks': 10})");
    AddContent("test/bleeding", R"({'$class': 'StatusEffectAsset', 'kind': 'Bleeding',
        'duration': 3, 'strength': 0.5})");
    AddContent("test/ice", "{'$class': 'IceShieldEffectAsset'}");
    AddContent("test/magic", R"({'$class': 'MagicProtectionAsset',
        'damageReductionStacks': [0.1, 0.2, 0.3, 0.4, 0.5]})");
    world.Frames(1);
  }

  // The tag must be content before the body is made, because the JSON of the body refers to it.
  // The added health lets the target survive several hits of 100 in a row.
  Character& MakeTarget() {
    AddContent("test/undead", "{'$class': 'Tag', 'name': 'undead'}");
    Character& character =
        MakeBody({100, 20}, "Character", "'side': 'Wild', 'tags': ['test/undead']");
    character.Stats().AddModifier(StatName::Health, 1000, Flat);
    return character;
  }

  // "fields" is the JSON of the passive skill. It begins with the name of its class.
  const PassiveSkillAsset& MakeAsset(const std::string& fields, const std::string& name = "Test") {
    // The counter gives each asset its own key, so one test can make many. The first key of a test
    // is "test/passive0", and AreUnlockedByEveryTenPointsOfAnAttribute relies on that.
    std::string key = "test/passive" + std::to_string(made++);
    // The text in "fields" is pasted in directly after the inner '$class', so 'Stability' alone
    // becomes a passive skill without further fields. The two braces at the end close the passive
    // skill and then the asset.
    AddContent(key, "{'$class': 'PassiveSkillAsset', 'name': '" + name +
                        "', 'passiveSkill': {'$class': " + fields + "}}");
    return *assets.Get<PassiveSkillAsset>(key);
  }
  // Each call makes a new asset, so two calls with equal fields give two separate passive skills.
  // Keep the returned pointer if the test wants to remove this very object or add it again later.
  Passive Give(Character& character, const std::string& fields) {
    Passive passive = MakeAsset(fields).GetInstance();
    character.PassiveSkillsHolder().Add(passive);
    return passive;
  }
  // The holder is found through the owner of the passive skill, so the passive must be on a
  // character when this is called. The caller's shared pointer keeps the object alive after its
  // removal.
  static void Take(const Passive& passive) {
    passive->Owner().PassiveSkillsHolder().Remove(*passive);
  }

  // The damage is read from the health that the target loses, so passive skills of the attacker
  // and of the target both count. The health isn't restored afterwards: hits in a row add up, and
  // tests that depend on a percentage must call SetHealth again.
  float DamageOf(const HitData& hit) {
    float before = target.Stats().health.CurrentValue();
    target.Stats().health.TakeDamage(hit);
    return before - target.Stats().health.CurrentValue();
  }
  // The hero is passed as the attacker, which lets passive skills on the hero take part in the
  // hit.
  float DamageOf(DamageType type) { return DamageOf(HitData(100, type, &hero)); }
  // ChangeHealth takes a difference, not a new value. From 900 of 1000 health, a call with 20
  // percent passes 200 - 900 = -700. If the health is already right, the change is zero.
  static void SetHealth(Character& character, float per) {
    Health& health = character.Stats().health;
    health.ChangeHealth(health.GetHealthPer(per) - health.CurrentValue(), nullptr);
  }
  // Counts effect objects, not stacks: one effect with three stacks counts as one, while three
  // separate effects of the same kind count as three.
  static int CountEffects(const Character& character, EffectKind kind) {
    return static_cast<int>(
        std::ranges::count_if(character.Effectable().ActiveEffects(),
                              [&](const auto& each) { return OfKind(kind)(*each); }));
  }
  // Looks only at the first active effect, whatever its kind. A test that uses this must make sure
  // that the character has no other effect at that time.
  static int StacksOf(const Character& character) {
    auto effects = character.Effectable().ActiveEffects();
    return effects.empty() ? 0 : effects[0]->CurrentStacks();
  }

  int made = 0;
  Character& hero = MakeFighter({-100, 20}, Side::Ruvira);
  Character& target = MakeTarget();
};

TEST_F(Passives, ChangeTheDamageOfHits) {
  struct Case {
    std::string passive;
    // True if the passive skill belongs to the target, which is hit, and false if it belongs to
    // the hero, who attacks.
    bool ofTarget;
    DamageType type;
    float healthPer;  // health of the target, in percent
    float damage;     // damage by a hit that does 100 without the passive skill
  };
  // Most effects are percentages of the 100 damage, but 'DamageIncreased' is a factor, so 2 gives
  // 200. Pairs of cases lie on both sides of a limit: 24 percent health is below the default
  // threshold, 25 is not, and a surprise attack needs the full 100. Other cases expect 100 because
  // the condition isn't met: another damage type, an enemy that isn't controlled, or an attacker
  // without the tag.
  const Case cases[] = {
      {"'IncreasedDamageType', 'percent': 20, 'damageType': 'Fire'", false, DamageType::Fire, 50,
       120},
      {"'IncreasedDamageType', 'percent': 20, 'damageType': 'Fire'", false, DamageType::Cold, 50,
       100},
      {"'SurpriseAttack', 'DamageIncreased': 2", false, DamageType::Fire, 100, 200},
      {"'SurpriseAttack', 'DamageIncreased': 2", false, DamageType::Fire, 99, 100},
      {"'IncreasedDamageHealthThreshold'", false, DamageType::Fire, 24, 150},
      {"'IncreasedDamageHealthThreshold'", false, DamageType::Fire, 25, 100},
      {"'IncreasedDamageHealthThreshold', 'thresholdType': 'Higher'", false, DamageType::Fire, 26,
       150},
      {"'IncreasedDamageVersusEnemies', 'enemyTag': 'test/undead', 'increasementPer': 30", false,
       DamageType::Fire, 50, 130},
      {"'IncreasedDamageOnControlledEnemy', 'percent': 40", false, DamageType::Fire, 50, 100},
      {"'DecreasedDamage', 'Percent': 20", true, DamageType::Fire, 50, 80},
      {"'DecreasedDamageOfType', 'damageType': 'Cold', 'increasementPer': 20", true,
       DamageType::Cold, 50, 80},
      {"'DecreasedDamageOfType', 'damageType': 'Cold', 'increasementPer': 20", true,
       DamageType::Fire, 50, 100},
      {"'DecreasedDamageVersusEnemies', 'enemyTag': 'test/undead', 'increasementPer': 20", true,
       DamageType::Fire, 50, 100},  // the hero isn't undead
      {"'Stability'", true, DamageType::Fire, 50, 75},
      {"'WindProtection'", true, DamageType::Fire, 50, 100},
      {"'Steadiness'", true, DamageType::Fire, 24, 65},
      {"'Steadiness'", true, DamageType::Fire, 25, 100},
      {"'ThirstForLife'", true, DamageType::Fire, 100, 100},
      {"'ThirstForLife'", true, DamageType::Fire, 50, 80},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.passive + " at " + std::to_string(each.healthPer));
    SetHealth(target, each.healthPer);
    auto passive = Give(each.ofTarget ? target : hero, each.passive);
    EXPECT_NEAR(DamageOf(each.type), each.damage, 0.01f);
    Take(passive);
    // The first hit has lowered the health. Without setting it back, the second hit would happen
    // at another percentage, and a bonus with a threshold could be missing for the wrong reason.
    SetHealth(target, each.healthPer);
    EXPECT_NEAR(DamageOf(each.type), 100, 0.01f) << "after its end";
  }
}

TEST_F(Passives, MultiplyEachOther) {
  Give(hero, "'IncreasedDamageType', 'percent': 20, 'damageType': 'Fire'");
  Give(hero, "'SurpriseAttack', 'DamageIncreased': 2");
  auto less = Give(target, "'DecreasedDamage', 'Percent': 20");
  // 100 * 1.2 * 2 * 0.8 = 192. The factor 2 applies because this is the first hit, at full health.
  EXPECT_NEAR(DamageOf(DamageType::Fire), 192, 0.01f);
  Give(target, "'DecreasedDamage', 'Percent': 20");
  // 100 * 0.8 * 0.8 = 64. The hero's two bonuses don't apply: the damage is cold, and the target
  // no longer has full health.
  EXPECT_NEAR(DamageOf(DamageType::Cold), 64, 0.01f);
  Take(less);
  // One of the two equal reductions is gone and the other must stay, so 100 * 0.8 = 80.
  EXPECT_NEAR(DamageOf(DamageType::Cold), 80, 0.01f);

  Give(hero, "'IncreasedDamageOnControlledEnemy', 'percent': 50");
  target.Effectable().TryApplyEffect(MakeEffect(EffectKind::Stun, 2));
  // The stun has just begun, as no time runs in between, so the target counts as controlled: 100 *
  // 0.8 * 1.5 = 120.
  EXPECT_NEAR(DamageOf(DamageType::Cold), 120, 0.01f);
}

// Each passive skill is given to the target twice. Then one of the two is removed and added again,
// and at last both are removed. They must leave none of their modifiers behind, and must not remove
// equal modifiers that come from elsewhere.
TEST_F(Passives, GiveAndTakeBackStats) {
  Stats& stats = target.Stats();
  // StatsForStats turns a tenth of the mana into defense here. With 250 mana it gives 25, the same
  // as the cases that name 25 in their modifiers.
  stats.AddModifier(StatName::Mana, 250, Flat);
  struct Case {
    std::string passive;
    float healthPer;
    // The defense that one passive skill adds while the target has "healthPer" percent of its
    // health.
    float defense;
  };
  const std::string modifiers = "'modifiers': [{'name': 'Defense', 'Value': 25}]";
  // The last two cases have the same threshold of 30. A health of 20 percent is below it and gives
  // the bonus, but exactly 30 percent isn't low enough and gives nothing.
  for (const Case& each :
       {Case{"'StatsPassive', " + modifiers, 100, 25},
        {"'StatsForLvl', " + modifiers, 100, 25},
        {"'StatsForStats', 'TargetStat': 'Defense', 'ContributorStat': 'Mana'", 100, 25},
        {"'StatsOnLowHealthPassive', 'threshold': 30, " + modifiers, 20, 25},
        {"'StatsOnLowHealthPassive', 'threshold': 30, " + modifiers, 30, 0}}) {
    SCOPED_TRACE(each.passive);
    // Goes to full health first, so that the health really falls while the passive skills are
    // active. Without this step the second call would change the health by zero, and a passive
    // that reacts to changes would have nothing to react to.
    auto Hurt = [&] {
      SetHealth(target, 100);
      SetHealth(target, each.healthPer);
    };
    // This is the modifier from elsewhere. It has the same stat, value and type as those in the
    // cases, so a passive skill that removes one modifier too many would take this one and show up
    // as 0 instead of 25.
    stats.AddModifier(StatName::Defense, 25, Flat);
    auto first = Give(target, each.passive);
    auto second = Give(target, each.passive);
    Hurt();
    // For a case that gives 25, the defense goes from 75 with both passives to 50 with one, back
    // to 75, and ends at 25.
    EXPECT_EQ(stats.defense, 25 + 2 * each.defense);
    Take(first);
    EXPECT_EQ(stats.defense, 25 + each.defense);
    target.PassiveSkillsHolder().Add(first);
    Hurt();
    EXPECT_EQ(stats.defense, 25 + 2 * each.defense);
    // This time the second one goes first, so both orders of removal are covered.
    Take(second);
    Take(first);
    // Add and remove the same passive skill once more, this time at full health.
    target.PassiveSkillsHolder().Add(first);
    // The passive was added at the health of the case, and the health rises while it is active. A
    // bonus for low health must end at this moment, and the removal that follows must not subtract
    // it a second time.
    SetHealth(target, 100);
    Take(first);
    EXPECT_EQ(stats.defense, 25);
    // The next case must start without defense. The mana stays for the whole test.
    stats.RemoveModifier(StatName::Defense, 25, Flat);
  }
}

TEST_F(Passives, FollowTheStatsAndLevelsThatTheyDependOn) {
  Stats& stats = target.Stats();
  stats.AddModifier(StatName::Mana, 250, Flat);
  Give(target, "'StatsForStats', 'TargetStat': 'Defense', 'ContributorStat': 'Mana'");
  // The mana rises from 250 to 300 while the passive skill is active, so its defense must follow
  // from 25 to 30 without being given again.
  stats.AddModifier(StatName::Mana, 50, Flat);
  EXPECT_EQ(stats.defense, 30);

  auto& player = static_cast<Player&>(MakeBody({300, 20}, "Player", ""));
  player.Levels().SetLvl(5);
  Give(player, "'StatsForLvl', 'modifiers': [{'name': 'Defense', 'Value': 10}]");
  EXPECT_EQ(player.Stats().defense, 10) << "never less than the value in content";
  player.Levels().SetLvl(30);
  // The expected value uses LevelStat itself, so the test checks that the value in content is
  // multiplied by it, and needs no change when the curve does.
  EXPECT_FLOAT_EQ(player.Stats().defense, 10 * LevelStat(30));
}

TEST_F(Passives, SaveOnceFromDeath) {
  Give(target, "'EthernalIcePreservation'");
  // 4 percent of 1000 health is 40, so a hit of 100 would be deadly.
  SetHealth(target, 4);
  DamageOf(DamageType::Fire);
  EXPECT_EQ(target.Stats().health.CurrentValue(), 1);
  EXPECT_EQ(DamageOf(DamageType::Fire), 0) << "the ice protects";
  world.Run(5.1);
  // Accepts 199 to 301. The test asks that the health has come back to about a quarter by the time
  // the protection is over, not for an exact amount.
  EXPECT_NEAR(target.Stats().health.CurrentValue(), 250, 51);
  SetHealth(target, 4);
  DamageOf(DamageType::Fire);
  // The passive skill is still on the target, but it has been used up by the first rescue.
  EXPECT_TRUE(target.Dead());
}

TEST_F(Passives, GiveEffectsAfterEvents) {
  struct Case {
    std::string passive;
    bool ofTarget;
    EffectKind kind;
    // Says whose effects are counted. It can differ from the owner of the passive: with 'target':
    // 'Enemy', the target owns it and the hero gets the effect.
    bool toTarget;
    int afterOne;    // number of effects after one hit
    int afterThree;  // number of effects after three hits at the same moment
  };
  // The chance of 100 percent keeps luck out of the expected counts.
  const std::string rage = "'chancePer': 100, 'effectBases': ['test/rage']";
  // The cooldown of 3 seconds lets only one of three simultaneous hits through. The hits are no
  // critical hits, kill nobody and aren't blocked, so those actions expect 0. For the threshold of
  // 85, one hit leaves 90 percent of 1000 health and the second leaves 80, so the effect comes
  // with the second hit, and the third adds no other.
  const Case cases[] = {
      {"'EffectOnAction', 'action': 'Attack', " + rage, false, EffectKind::Rage, false, 1, 3},
      {"'EffectOnAction', 'action': 'Attack', 'cooldownDuration': 3, " + rage, false,
       EffectKind::Rage, false, 1, 1},
      {"'EffectOnAction', 'action': 'Crit', " + rage, false, EffectKind::Rage, false, 0, 0},
      {"'EffectOnAction', 'action': 'Kill', " + rage, false, EffectKind::Rage, false, 0, 0},
      {"'EffectOnAction', 'action': 'DamageTaken', " + rage, true, EffectKind::Rage, true, 1, 3},
      {"'EffectOnAction', 'action': 'Block', " + rage, true, EffectKind::Rage, true, 0, 0},
      {"'EffectOnAction', 'action': 'DamageTaken', 'target': 'Enemy', " + rage, true,
       EffectKind::Rage, false, 1, 3},
      {"'EffectOnDamageTaken', 'applyChance': 100, 'effectBase': 'test/rage'", true,
       EffectKind::Rage, true, 1, 1},
      {"'EffectOnLowHitValue', 'perThreshold': 85, 'effectBases': ['test/rage']", true,
       EffectKind::Rage, true, 0, 1},
      {"'EffectOnLowHitValue', 'hitValueType': 'MagicShield', 'effectBases': ['test/rage']", true,
       EffectKind::Rage, true, 0, 0},
      {"'ApplyEffectOnAttackPassive', 'chance': 100, 'effectAsset': 'test/thirst'", false,
       EffectKind::ThirstForBlood, false, 1, 1},
      {"'Adrenaline', 'HealthPerThreshold': 85", true, EffectKind::Adrenaline, true, 0, 1},
      {R"('GenericPassive', 'passiveEvents': [{'$class': 'DamageTakenEvent', 'callChance': 100,
          'actions': [{'$class': 'GiveEffect', 'effectBase': 'test/rage'}]}])",
       true, EffectKind::Rage, true, 1, 3},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.passive);
    SetHealth(target, 100);
    const Character& receiver = each.toTarget ? target : hero;
    auto passive = Give(each.ofTarget ? target : hero, each.passive);
    DamageOf(DamageType::Fire);
    EXPECT_EQ(CountEffects(receiver, each.kind), each.afterOne);
    DamageOf(DamageType::Fire);
    DamageOf(DamageType::Fire);
    EXPECT_EQ(CountEffects(receiver, each.kind), each.afterThree);
    // Longer than the 4 and 5 seconds of the effects in the test content and than the cooldown.
    // What is counted after the last hit can then only come from that hit.
    world.Run(11);
    Take(passive);
    DamageOf(DamageType::Fire);
    EXPECT_EQ(CountEffects(receiver, each.kind), 0) << "after its end";
  }
}

TEST_F(Passives, OfCriticalHitsGainStacks) {
  // The rate is so high that each hit of the hero is critical, and the number of stacks doesn't
  // depend on luck.
  hero.Stats().AddModifier(StatName::CriticalRate, 1e9f, Flat);
  auto passive = Give(hero, "'Adaptation'");
  for (int i = 0; i < 3; ++i) DamageOf(DamageType::Fire);
  EXPECT_EQ(StacksOf(hero), 3);
  // If something removes the effect early, the next hit must begin with one stack.
  hero.Effectable().RemoveEffect(*hero.Effectable().ActiveEffects()[0]);
  // Critical hits cost more health, so the target is filled up again to survive the next ones.
  SetHealth(target, 100);
  DamageOf(DamageType::Fire);
  EXPECT_EQ(StacksOf(hero), 1);
  Take(passive);

  // Gives the old effect time to end, because StacksOf would otherwise read its stacks and not
  // those of the next passive.
  world.Run(6);
  Give(hero, "'FerocityRunePassive', 'effectAsset': 'test/thirst'");
  SetHealth(target, 100);
  for (int i = 0; i < 2; ++i) DamageOf(DamageType::Fire);
  EXPECT_EQ(StacksOf(hero), 2);
}

TEST_F(Passives, LetEnemiesBleed) {
  // The cooldown is longer than the whole test, so only one bleeding can start.
  Give(hero, R"('EffectOnAction', 'target': 'Enemy', 'chancePer': 100,
      'cooldownDuration': 9, 'effectBases': ['test/bleeding'])");
  DamageOf(DamageType::Physic);
  // Read after the hit, so that only the bleeding is measured and not the hit that caused it.
  float before = LostHealth(target);
  world.Run(2.5);
  // The target has bled twice, each time for half of the hero's damage.
  EXPECT_NEAR(LostHealth(target) - before, 100, 1);
}

TEST_F(Passives, LastWhileHealthIsLow) {
  auto passive =
      Give(target, "'EffectOnLowHealthPassive', 'threshold': 30, 'effectAsset': 'test/rage'");
  SetHealth(target, 20);
  world.Run(6);
  EXPECT_EQ(CountEffects(target, EffectKind::Rage), 1) << "longer than the effect's own duration";
  // Exactly 30 percent is no longer below the threshold. The effect may take up to 1.2 seconds to
  // go, and as long to come back when the health is low again.
  SetHealth(target, 30);
  world.Run(1.2);
  EXPECT_EQ(CountEffects(target, EffectKind::Rage), 0);
  SetHealth(target, 20);
  world.Run(1.2);
  EXPECT_EQ(CountEffects(target, EffectKind::Rage), 1);
  Take(passive);
  // After the removal of the passive skill, the effect must go within two frames and not wait for
  // its own duration.
  world.Frames(2);
  EXPECT_EQ(CountEffects(target, EffectKind::Rage), 0);
}

TEST_F(Passives, GiveImmunityAfterAStun) {
  auto passive = Give(target, "'ControlResistanceAfterStun'");
  target.Effectable().TryApplyEffect(MakeEffect(EffectKind::Stun, 0.5f));
  // Only 0.2 of the 0.5 seconds have passed, so the immunity must already hold during the stun and
  // not begin at its end.
  world.Run(0.2);
  EXPECT_FALSE(target.Effectable().TryApplyEffect(MakeEffect(EffectKind::Freezing, 1)));
  world.Run(3);
  target.Effectable().TryApplyEffect(MakeEffect(EffectKind::Stun, 0.5f));
  // The passive is removed shortly after a stun that began while it was active. That stun must not
  // leave an immunity behind, so the freezing must succeed.
  Take(passive);
  world.Run(0.2);
  EXPECT_TRUE(target.Effectable().TryApplyEffect(MakeEffect(EffectKind::Freezing, 1)));
}

TEST_F(Passives, ForLowHealthIgnoreDeadlyHits) {
  // Neither passive skill is removed after its round. This doesn't disturb the counts, since the
  // two give effects of different kinds.
  for (const auto& [passive, kind] :
       {std::pair("'EffectOnLowHitValue', 'effectBases': ['test/rage']", EffectKind::Rage),
        std::pair("'Adrenaline'", EffectKind::Adrenaline)}) {
    Give(target, passive);
    // This hit also takes the health below any threshold, but a dead target must get no effect.
    // The passive must not be used up by it either: after the resurrection, the next hit gives
    // exactly one effect.
    DamageOf(HitData(1e6f, DamageType::Fire, &hero));
    ASSERT_TRUE(target.Dead());
    EXPECT_EQ(CountEffects(target, kind), 0);
    target.Stats().health.Resurrect();
    SetHealth(target, 30);
    DamageOf(DamageType::Fire);
    EXPECT_EQ(CountEffects(target, kind), 1);
  }
}

TEST_F(Passives, OfIceShieldFromTheSecondHitOn) {
  auto passive = Give(target, "'IceShieldRunePassive', 'effectAsset': 'test/ice'");
  // The first hit does full damage and only starts the shield. Each later hit meets 5 percent more
  // protection, up to 25 percent, which is why 75 comes twice.
  for (float damage : {100, 95, 90, 85, 80, 75, 75}) {
    EXPECT_NEAR(DamageOf(DamageType::Fire), damage, 0.01f);
  }
  Take(passive);
  world.Frames(2);
  SetHealth(target, 100);
  EXPECT_NEAR(DamageOf(DamageType::Fire), 100, 0.01f);
}

// When the passive skill is removed and added again, it applies the same effect object as before.
// This object still remembers its old number of stacks, but must begin again with none.
TEST_F(Passives, OfMagicProtectionGrowAgain) {
  auto passive = Give(target, "'MagicProtectionPassive', 'effectAsset': 'test/magic'");
  for (int round = 0; round < 2; ++round) {
    // Enough time to reach all five stacks. The later 11 seconds are enough to grow back the two
    // stacks that the hits take.
    world.Run(26);
    EXPECT_EQ(StacksOf(target), 5);
    // Five stacks use the last entry, 0.5, so 50 gets through. This hit costs a stack, and the
    // next one meets 0.4 and does 60.
    EXPECT_NEAR(DamageOf(DamageType::Fire), 50, 0.01f);
    EXPECT_NEAR(DamageOf(DamageType::Fire), 60, 0.01f);
    world.Run(11);
    EXPECT_EQ(StacksOf(target), 5);
    Take(passive);
    world.Frames(2);
    EXPECT_EQ(StacksOf(target), 0);
    target.PassiveSkillsHolder().Add(passive);
  }
}

TEST_F(Passives, ShowTheirNumbersInDescriptions) {
  UseTexts({{"TestDescription", "{chancePer}% for {duration} s"},
            {"SurpriseAttackDescription", "{value}% more"},
            {"DecreasedDamageTaken", "less by {value}"},
            {"IncreasedDamageVersusEnemiesOfType", "{1}% more to {0}"},
            {"undead", "Undead"},
            {"XDescription", "X"}});
  struct Case {
    std::string passive;
    std::string text;
    // The key of a general description is this name followed by "Description". Some passive skills
    // use a text key of their own instead, such as "DecreasedDamageTaken".
    std::string name = "Test";
  };
  const std::string effects = "'effectBases': ['test/rage']";
  // Placeholders take numbers from the passive and also from its effect: the 4 seconds are the
  // duration of 'test/rage'. The factor 1.35 is shown as 35 percent more, and a tag is shown by
  // its text, not by its key.
  for (const Case& each : {
           Case{"'EffectOnAction', 'chancePer': 12.5, " + effects, "12.5% for 4 s"},
           {"'EffectOnAction', 'descriptionIconCode': 'Crit', 'hasModifierColor': true, " + effects,
            "<color=#8796ca><sprite name=Crit> X</color>", "X"},
           {"'SurpriseAttack', 'DamageIncreased': 1.35", "35% more"},
           {"'DecreasedDamage', 'Percent': 7", "less by <color=white>7%</color>"},
           {"'IncreasedDamageVersusEnemies', 'enemyTag': 'test/undead', 'increasementPer': 9",
            "9% more to Undead"},
           {"'StatsPassive', 'modifiers': [{'name': 'Mana', 'Value': 5}]",
            ToString(StatLine{StatName::Mana, 5, Flat}, false)},
       }) {
    EXPECT_EQ(MakeAsset(each.passive, each.name).GetDescription(), each.text);
  }
}

TEST_F(Passives, AreUnlockedByEveryTenPointsOfAnAttribute) {
  // Must be the first asset made in this test, because the manager below refers to it as
  // 'test/passive0'. Listing it three times is enough, since only the number of unlocked entries
  // is checked.
  MakeAsset("'Stability'");
  auto& manager = *MakeTemplate(R"({'components': {'PassiveSkillsManager': {
      'strengthSkillBases': ['test/passive0', 'test/passive0', 'test/passive0']}}})")
                       .Create()
                       .Get<PassiveSkillsManager>();
  manager.Initialize(hero);
  struct : engine::Tracked {
    int changes = 0;
    void Count() { ++changes; }
  } listener;
  manager.Changed.Add({&listener, &decltype(listener)::Count});
  float before = 0;
  // Each ten full points unlock one entry: 29 gives 2 and 30 gives 3. The result stays within the
  // list, so -5 gives none and 90 gives just the three that exist. AddModifier adds, so the loop
  // passes only the difference to the strength before.
  for (auto [strength, count] : {std::pair{-5, 0U}, {0, 0U}, {29, 2U}, {30, 3U}, {90, 3U}}) {
    hero.Stats().AddModifier(StatName::Strength, static_cast<float>(strength) - before, Flat);
    before = static_cast<float>(strength);
    EXPECT_EQ(manager.GetAvailablePassives(StatName::Strength, manager.StrengthPassives()).size(),
              count)
        << strength;
  }
  world.Frames(1);
  // The strength changed five times within one frame, but listeners are told once, in the next
  // frame. The unlocked passives themselves were up to date at once.
  EXPECT_EQ(listener.changes, 1);
}

}  // namespace game
