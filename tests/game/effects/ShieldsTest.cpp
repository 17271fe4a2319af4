/*
 * Checks two shields that reduce damage by their number of stacks, by hitting a target with 100
 * damage and reading the health it loses. They work in opposite directions: the magic shield loses
 * a stack with each hit, while the ice shield gains one and melts with time. The last test uses
 * the real hero and the game's own content to check when the ice is visible.
 */
#include "game/characters/stats/StatName.h"
#include "game/effects/shields/StackedShields.h"
#include "tests/game/FightTest.h"
#include "tests/game/RealHero.h"

namespace game {

class Shields : public FightTest {
 protected:
  Shields() { target.Stats().AddModifier(StatName::Health, 1000, ModifierType::Flat); }

  // The hit has no attacker, so nothing but the target's own shield should change the 100 damage.
  float DamageOfHit() {
    Health& health = target.Stats().health;
    float before = health.CurrentValue();
    health.TakeDamage(HitData(100, DamageType::Fire, nullptr));
    return before - health.CurrentValue();
  }

  Character& target = Make();
};

TEST_F(Shields, OfMagicLoseAStackWithEachHit) {
  MagicProtectionAsset asset;
  asset.damageReductionStacks = {0.1f, 0.2f, 0.3f};
  auto shield = asset.GetEffect();
  target.Effectable().TryApplyEffect(shield);
  // Applying the effect gives the first stack, so these two calls make three. The hits then meet
  // 30, 20, 10 and 0 percent.
  shield->TryAddStack();
  shield->TryAddStack();
  for (float damage : {70, 80, 90, 100}) EXPECT_NEAR(DamageOfHit(), damage, 0.01f);
  world.Frames(1);
  EXPECT_TRUE(target.Effectable().ActiveEffects().empty());
  // The same effect object can be applied again.
  EXPECT_TRUE(target.Effectable().TryApplyEffect(shield));
  // A shield that is applied again starts with one stack, not with the three of before.
  EXPECT_NEAR(DamageOfHit(), 90, 0.01f);
}

TEST_F(Shields, DescribeTheProtectionOfEachStack) {
  UseTexts({{"magic_protection_rune_passiveDescription", "Magic: {0}."},
            {"ice_shield_rune_passiveDescription", "Ice: {0}."}});
  MagicProtectionAsset magic;
  magic.damageReductionStacks = {0.1f, 0.2f, 0.3f};
  EXPECT_EQ(magic.GetDescription(), "Magic: 10/20/30%.");
  EXPECT_EQ(IceShieldEffectAsset().GetDescription(), "Ice: 5/10/15/20/25%.");
}

TEST_F(Shields, OfIceGrowWithHitsAndMelt) {
  IceShieldEffectAsset asset;
  auto shield = asset.GetEffect();
  target.Effectable().TryApplyEffect(shield);
  // The first stack is there before the first hit, hence 95. Five stacks are the limit.
  for (float damage : {95, 90, 85, 80, 75, 75}) EXPECT_NEAR(DamageOfHit(), damage, 0.01f);
  world.Run(4.9);
  EXPECT_EQ(shield->CurrentStacks(), 5);
  world.Run(0.2);
  EXPECT_EQ(shield->CurrentStacks(), 4);
  // One stack melts every 5 seconds, so the remaining four need 20 seconds.
  world.Run(20.1);
  EXPECT_TRUE(target.Effectable().ActiveEffects().empty());
  EXPECT_NEAR(DamageOfHit(), 100, 0.01f);
}

class TheHerosIceShield : public RealHeroTest {};

TEST_F(TheHerosIceShield, IsHiddenWhileTheHeroIsDead) {
  player->Effectable().TryApplyEffect(
      assets.Get<EffectAsset>("effects/passives/ice_shield")->GetEffect());
  // One stack is active, so the first shard must be visible. The same object is checked through
  // death and resurrection, with no frame in between.
  const engine::SceneObject* shard =
      app.world.scene.FindFirst<IceShieldWorldEffect>()->Object().Find("Circle/Shard1");
  EXPECT_TRUE(shard->IsActive());
  player->Stats().health.AbsoluteKill();
  EXPECT_FALSE(shard->IsActive());
  player->Stats().health.Resurrect();
  EXPECT_TRUE(shard->IsActive());
}

}  // namespace game
