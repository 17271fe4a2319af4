/*
 * Applies hand-made effects to a character and lets time pass, to check how they stack, replace
 * each other, end and undo their changes. TryApplyEffect is the gate for all of them. Here it
 * returns the effect if it starts on its own, and null if it joins a running one or is refused.
 * Effects that end or are removed by tag leave the list during a later update, so the tests run
 * the world before they count.
 */
#include "game/characters/movement/Water.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/kinds/CommonBehaviours.h"
#include "game/effects/kinds/KindBehaviours.h"
#include "game/effects/status/Effect.h"
#include "tests/game/FightTest.h"

namespace game {
namespace {

using enum ModifierType;

struct Plain : Effect {};

// The tag Single allows one such effect at a time, and SingleResolution tells which one stays when
// a second arrives.
struct Stun : Effect {
  explicit Stun(float duration) {
    SetDuration(duration).AddTag(EffectTag::Control).AddTag(EffectTag::Single);
  }
  // The enum needs its namespace here, because inside the class the method hides the type of the
  // same name.
  game::SingleResolution SingleResolution() const override {
    return game::SingleResolution::LongerDuration;
  }
};

struct Fleeting : Effect {
  bool RemoveOnDeath() const override { return true; }
};

// Returns the concrete type, so that a test can set more properties before it applies the effect.
template <class T = Plain>
std::shared_ptr<T> Lasting(float duration) {
  auto effect = std::make_shared<T>();
  effect->SetDuration(duration);
  return effect;
}

}  // namespace

// The reference to the effects must be declared after the target, since members are initialized in
// that order.
class Effects : public FightTest {
 protected:
  Character& caster = Make(Side::Ruvira, 20);
  Character& target = Make(Side::Wild, 20);
  Effectable& effects = target.Effectable();
};

TEST_F(Effects, StackOnlyOnEqualEffects) {
  auto poison = [](float strength) {
    auto effect = Lasting(5);
    effect->SetStackable(3).AddBehaviour(
        std::make_unique<StatChange>(StatName::Defense, strength, Flat, true));
    return effect;
  };
  Effect* first = effects.TryApplyEffect(poison(10));
  ASSERT_TRUE(first);
  world.Run(2);
  EXPECT_NEAR(first->CurrentDuration(), 3, 0.05);
  // The running effect takes in all three, so each call returns null. The first two raise it to
  // its limit of 3 stacks, and the last one can't add more. The duration is back at 5 seconds.
  EXPECT_FALSE(effects.TryApplyEffect(poison(10)));
  EXPECT_FALSE(effects.TryApplyEffect(poison(10)));
  EXPECT_FALSE(effects.TryApplyEffect(poison(10)));
  EXPECT_EQ(first->CurrentStacks(), 3);
  EXPECT_EQ(first->CurrentDuration(), 5);
  EXPECT_EQ(target.Stats().defense, 30);
  // A different strength makes it another effect, so it starts beside the full stack.
  EXPECT_TRUE(effects.TryApplyEffect(poison(20)));
  world.Run(5.1);
  EXPECT_TRUE(effects.ActiveEffects().empty());
  EXPECT_EQ(target.Stats().defense, 0);
}

TEST_F(Effects, LongerControlWinsAndResistanceShortensIt) {
  Stats& stats = target.Stats();
  caster.Stats().AddModifier(StatName::IncreasedControlDuration, 50, Flat);
  Effect* stun = effects.TryApplyEffect(std::make_shared<Stun>(4.0f), &caster);
  ASSERT_TRUE(stun);
  // The caster's bonus of 50 percent turns 4 seconds into 6.
  EXPECT_EQ(stun->CurrentDuration(), 6);
  // After 4.5 of the stun's 6 seconds, a quarter of the stun is left. A new stun replaces the old
  // one only if it lasts longer than a quarter of the old one's base duration. That base duration
  // is 4 seconds (without the caster's bonus), so the new stun must last longer than 1 second.
  world.Run(4.5);
  EXPECT_FALSE(effects.TryApplyEffect(std::make_shared<Stun>(0.9f)));
  EXPECT_TRUE(effects.TryApplyEffect(std::make_shared<Stun>(2.0f)));
  EXPECT_EQ(effects.ActiveEffects().size(), 1u);

  // Half of the duration is resisted, so 10 seconds become 5. The same modifier again brings the
  // resistance to the full duration, and then nothing is left to apply.
  stats.AddModifier(StatName::EnemyControlDuration, -0.5f, Flat);
  auto partial = std::make_shared<Stun>(10.0f);
  EXPECT_EQ(effects.TryApplyEffect(partial)->CurrentDuration(), 5);
  stats.AddModifier(StatName::EnemyControlDuration, -0.5f, Flat);
  EXPECT_FALSE(effects.TryApplyEffect(std::make_shared<Stun>(20.0f)));
}

TEST_F(Effects, EndAfterTheirDurationByHandOrOnDeath) {
  auto manual = Lasting(1);
  manual->SetDurationType(DurationType::Manual);
  effects.TryApplyEffect(manual);
  effects.TryApplyEffect(Lasting<Fleeting>(100));
  // An effect without any duration is refused before it is initialized.
  auto instant = Lasting(0);
  EXPECT_FALSE(effects.TryApplyEffect(instant));
  EXPECT_FALSE(instant->Initialized());
  // Twice the manual effect's duration passes, but its type keeps it from ending by time.
  world.Run(2);
  EXPECT_EQ(effects.ActiveEffects().size(), 2u);
  // One effect object can't run twice at the same time.
  EXPECT_THROW(effects.TryApplyEffect(manual), std::logic_error);
  target.Stats().health.AbsoluteKill();
  world.Frames(1);
  EXPECT_EQ(effects.ActiveEffects().size(), 1u);
  // A dead character doesn't accept an effect that death would remove.
  EXPECT_FALSE(effects.TryApplyEffect(Lasting<Fleeting>(100)));
  // For a running effect this means its end, not a new start: the next frame removes it.
  manual->ResetDuration();
  world.Frames(1);
  EXPECT_TRUE(effects.ActiveEffects().empty());
  // The effect has ended, so it can be applied a second time.
  EXPECT_TRUE(effects.TryApplyEffect(manual));
}

TEST_F(Effects, AreSortedByOrderAndRemovedFromTheEnd) {
  for (int order : {0, 5, 0, 5}) {
    // Those with order 0 last 1 second and those with order 5 last 6 seconds. Only a few frames
    // pass in this test, so none of them ends by itself.
    auto effect = Lasting(order + 1.0f);
    effect->SetSortingOrder(order).AddTag(EffectTag::Negative).AddTag("ice");
    effects.TryApplyEffect(effect);
  }
  std::vector<int> orders;
  for (const auto& effect : effects.ActiveEffects()) orders.push_back(effect->Order());
  // Higher orders come first, whatever the order in which the effects were applied.
  EXPECT_EQ(orders, (std::vector{5, 5, 0, 0}));
  effects.RemoveNegativeEffects(1);
  world.Frames(1);
  EXPECT_EQ(effects.ActiveEffects().size(), 3u);
  effects.RemoveEffectsWithTag("ice");
  world.Frames(1);
  EXPECT_TRUE(effects.ActiveEffects().empty());
}

TEST_F(Effects, KeepAComponentEnabledUntilTheLastOneEnds) {
  auto& copies = world.Make<Waterable>("copies");
  copies.SetEnabled(false);
  auto hiding = [&copies](float duration) {
    auto effect = Lasting(duration);
    effect->AddBehaviour(std::make_unique<Unreachability>());
    effect->AddBehaviour(std::make_unique<Switch>(&copies));
    return effect;
  };
  effects.TryApplyEffect(hiding(1));
  world.Run(0.5);
  effects.TryApplyEffect(hiding(1));
  // 1.2 seconds have passed. The first effect ended at 1, but the second lasts until 1.5 and must
  // keep both the component enabled and the target unreachable.
  world.Run(0.7);
  EXPECT_EQ(effects.ActiveEffects().size(), 1u);
  EXPECT_FALSE(target.Reachable());
  EXPECT_TRUE(copies.Enabled());
  world.Run(0.5);
  EXPECT_TRUE(target.Reachable());
  EXPECT_FALSE(copies.Enabled());

  // This character was unreachable before the effect began. The end of the effect must not make it
  // reachable.
  target.SetReachability(false);
  effects.TryApplyEffect(hiding(0.1f));
  world.Run(0.2);
  EXPECT_FALSE(target.Reachable());
}

TEST_F(Effects, BurnOnWhenTheirCasterIsGone) {
  target.Stats().AddModifier(StatName::Health, 1000, Flat);
  caster.Stats().AddModifier(StatName::Damage, 10, Flat);
  auto burning = Lasting(10);
  burning->AddBehaviour(std::make_unique<Dot>(1.0f, 0.5f, DamageType::Fire));
  effects.TryApplyEffect(burning, &caster);
  // The caster is gone before the first burn, so the damage can't be read from it later. Each
  // second burns 10 * 0.5, which makes 15 after 3.1 seconds. The fixture's caster must not be used
  // after this.
  caster.Object().Destroy();
  world.Run(3.1);
  EXPECT_EQ(target.Stats().health.CurrentValue(), 1000 - 15);
  // Ends the burning, so that it doesn't disturb the sums below.
  burning->ResetDuration();

  auto protection = Lasting(10);
  protection->AddBehaviour(std::make_unique<DamageTakenChange>(0.3f));
  effects.TryApplyEffect(protection);
  // The factor 0.3 lets 30 of the 100 damage through.
  target.Stats().health.TakeDamage(HitData(100, DamageType::Fire, nullptr));
  EXPECT_NEAR(target.Stats().health.CurrentValue(), 1000 - 15 - 30, 1e-3);

  auto healing = Lasting(10);
  healing->AddBehaviour(std::make_unique<HealOverTime>(HealOverTime::Kind::Health, 2.0f, 5.0f));
  effects.TryApplyEffect(healing);
  world.Run(1);
  // The healing doesn't begin at once. After one second nothing has arrived, and shortly
  // afterwards come the first 5.
  EXPECT_NEAR(target.Stats().health.CurrentValue(), 955, 1e-3);
  world.Run(0.1);
  EXPECT_NEAR(target.Stats().health.CurrentValue(), 960, 1e-3);
}

}  // namespace game
