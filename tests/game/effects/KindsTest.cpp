/*
 * Makes effects by their kind, from code or from JSON rows, and applies them from a caster to a
 * target on the opposite side. The caster's bonuses and the target's resistances therefore both
 * shape the result, which is read from stats, velocity, health and visuals. The last test leaves
 * effects aside and checks how a holder starts, updates and stops passive skills.
 */
#include <nlohmann/json.hpp>

#include "engine/content/Describe.h"
#include "engine/content/Reader.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/SpriteRenderer.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/kinds/EffectSpec.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/passives/PassiveSkill.h"
#include "game/effects/passives/PassiveSkillsHolder.h"
#include "game/effects/visuals/WorldEffect.h"
#include "tests/game/ArenaTest.h"

namespace game {
namespace {

using enum ModifierType;

// Starting adds to running and stopping subtracts from it. So 1 means that the skill runs once,
// and 0 means that each start was matched by a stop.
struct CountingPassive : PassiveKind<CountingPassive> {
  int running = 0;
  int updates = 0;

 protected:
  void OnInitialize() override { ++running; }
  void OnTerminate() override { --running; }
  void OnUpdate(float) override { ++updates; }
};

}  // namespace

class EffectKinds : public ArenaTest {
 protected:
  EffectKinds() { MakeGround({0, -50}, {2000, 100}); }

  // Returns null if no new effect starts. The ownership is given away, so the pointer is only good
  // while the target or the test still holds the effect.
  Effect* Apply(std::shared_ptr<Effect> effect) {
    return target.Effectable().TryApplyEffect(std::move(effect), &caster);
  }

  Character& caster = MakeFighter({-100, 20}, Side::Ruvira);
  Character& target = MakeFighter({100, 20}, Side::Wild);
  Effectable& effects = target.Effectable();
};

TEST_F(EffectKinds, HoldTheirTarget) {
  target.Stats().AddModifier(StatName::EnemyControlDuration, -0.5f, Flat);
  ASSERT_TRUE(Apply(MakeEffect(EffectKind::Stun, 4)));
  world.Run(1);
  EXPECT_FALSE(target.CanAttack());
  // Resistance halves the first stun to 2 seconds, and half of it is left. A new stun must beat
  // half of the old base duration of 4 seconds. 2 is not longer than 2, but 2.5 is, and it then
  // lasts 1.25 seconds.
  EXPECT_FALSE(Apply(MakeEffect(EffectKind::Stun, 2)));
  Effect* longer = Apply(MakeEffect(EffectKind::Stun, 2.5f));
  ASSERT_TRUE(longer);
  EXPECT_EQ(longer->CurrentDuration(), 1.25f);
  EXPECT_EQ(effects.ActiveEffects().size(), 1u);

  // A character can have only one stun at a time, but a stun and a freezing together.
  ASSERT_TRUE(Apply(MakeEffect(EffectKind::Freezing, 4)));
  EXPECT_EQ(effects.ActiveEffects().size(), 2u);
  // The stun ended after 1.25 seconds, but the freezing lasts 4 / 2 = 2 seconds and still holds
  // the target. After 2.2 seconds both are over.
  world.Run(1.4);
  EXPECT_TRUE(effects.Immobilized());
  world.Run(0.8);
  EXPECT_FALSE(effects.Immobilized());
  EXPECT_TRUE(target.CanAttack());

  Apply(MakeEffect(EffectKind::ControlImmunity, 1));
  EXPECT_FALSE(Apply(MakeEffect(EffectKind::Stun, 4)));
  // The immunity stops the stun but not this kind.
  EXPECT_TRUE(Apply(MakeEffect(EffectKind::EthernalFreezing, 1, 5)));
}

TEST_F(EffectKinds, PushAwayFromTheCentre) {
  caster.Stats().AddModifier(StatName::IncreasedControlDuration, 50, Flat);
  target.Stats().AddModifier(StatName::EnemyControlDuration, -0.5f, Flat);
  struct Case {
    float centre;
    bool ignoresResist;
    float duration;
    engine::Vector2 velocity;
  };
  // The caster's bonus raises the upward speed to 550 * 1.5 = 825, and the resistance halves it to
  // 412.5 unless it is ignored. The duration follows the same rule with 3 and 1.5 seconds. The
  // sideways speed stays 300 and points away from the centre: the target at x = 100 flies right
  // from 0 and left from 500.
  for (const Case& each : {Case{0, false, 1.5f, {300, 412.5f}}, Case{0, true, 3, {300, 825}},
                           Case{500, false, 1.5f, {-300, 412.5f}}}) {
    engine::SceneObject& centre = world.scene.Create("centre");
    centre.SetPosition({each.centre, 0});
    Effect* push = Apply(MakeKnockBack({300, 550}, &centre, each.ignoresResist));
    ASSERT_TRUE(push);
    EXPECT_FLOAT_EQ(push->CurrentDuration(), each.duration);
    EXPECT_NEAR(target.Object().Get<engine::Body>()->Velocity().x, each.velocity.x, 0.01f);
    EXPECT_NEAR(target.Object().Get<engine::Body>()->Velocity().y, each.velocity.y, 0.01f);
    // The push is removed before the next case. No time passes in the loop, so the target also
    // keeps its place.
    effects.RemoveEffect(*push);
  }
  Effect* usual = Apply(MakeEffect(EffectKind::KnockBack, 0.5f, 200));
  // Without a centre, the strength is the sideways speed.
  EXPECT_EQ(target.Object().Get<engine::Body>()->Velocity().x, 200);
  EXPECT_GT(target.Object().Get<engine::Body>()->Velocity().y, 50);
  effects.RemoveEffect(*usual);
  InputOf(target) = {1, 0};
  world.Run(2);
  // After the knock-back, the target moves by its own input.
  EXPECT_GT(target.Walk()->Velocity().x, 50);
}

TEST_F(EffectKinds, SlownessFromSeveralEnemiesDoesntAddUp) {
  // Taken before any slowness, so that kept() gives the remaining part of the normal speed.
  const float speed = target.Stats().movementSpeed.Value();
  const EffectSpec web{EffectKind::Slowness, 2, 30}, ink{EffectKind::Slowness, 3, 20};
  auto kept = [&] { return target.Stats().movementSpeed.Value() / speed; };
  Apply(ink.Make());
  Apply(web.Make());
  world.Run(1.5);
  // The web has half a second left. The weaker ink must neither replace it nor add to it, so the
  // speed stays at 70 percent.
  Apply(ink.Make());
  EXPECT_NEAR(kept(), 0.7f, 0.001f);
  Apply(web.Make());
  world.Run(1.5);
  EXPECT_NEAR(kept(), 0.7f, 0.001f) << "the second effect restarts the duration";
  EXPECT_EQ(effects.ActiveEffects().size(), 1u);
  // The web was renewed at 1.5 seconds and ended at 3.5. If the last ink had been kept beside it,
  // it would still slow the target now, at 4 seconds.
  world.Run(1);
  EXPECT_NEAR(kept(), 1, 0.001f);

  // Slowness only adds up if the effect allows several stacks, here 2.
  const EffectSpec pile{EffectKind::Slowness, 1, 20, 2};
  // One stack would leave 80 percent of the speed, so a value below 70 percent needs the second
  // stack.
  for (int i = 0; i < 3; ++i) Apply(pile.Make());
  EXPECT_LT(kept(), 0.7f);
}

TEST_F(EffectKinds, RepeatedBlindnessKeepsItsVisual) {
  const EffectSpec ink{EffectKind::Blindness, 3, 50};
  const Effect* first = Apply(ink.Make());
  world.Run(1);
  EXPECT_FALSE(Apply(ink.Make()));
  // After 3.5 seconds the first effect would be over by its own duration of 3. It is still there
  // because the second one restarted it at 1 second.
  world.Run(2.5);
  ASSERT_EQ(effects.ActiveEffects().size(), 1u);
  EXPECT_EQ(effects.ActiveEffects()[0].get(), first)
      << "a new effect would let the darkness flicker";
}

TEST_F(EffectKinds, AreRejectedWithoutTheStrengthThatTheyNeed) {
  struct Case {
    const char* row;
    bool isRefused;
  };
  // Slowness is given in percent, so 0.3 is refused as if the strength were missing. A knock-back
  // needs a speed instead, and a stun needs neither.
  for (const Case& each :
       {Case{R"({"kind": "Weakness", "duration": 4})", true},
        Case{R"({"kind": "Weakness", "duration": 4, "strength": 20})", false},
        Case{R"({"kind": "Slowness", "duration": 4, "strength": 0.3})", true},
        Case{R"({"kind": "KnockBack", "duration": 0.3})", true},
        Case{R"({"kind": "KnockBack", "duration": 0.3, "speed": [100, 90]})", false},
        Case{R"({"kind": "Stun", "duration": 1})", false}}) {
    // Errors are gathered in the context, so each row gets its own and can't inherit those of an
    // earlier row.
    engine::ReadingContext context;
    context.strict = true;
    EffectSpec row;
    engine::InfoOf<EffectSpec>().Read(&row, {engine::Json::parse(each.row), context});
    EXPECT_EQ(!context.errors.empty(), each.isRefused) << each.row;
  }
}

TEST_F(EffectKinds, BurnHealAndKill) {
  // The damage now has a range, but its average is unchanged. The burning must use that average of
  // 100, or its sum would be random.
  caster.Stats().AddModifier(StatName::MinDamage, -20, Flat);
  caster.Stats().AddModifier(StatName::MaxDamage, 20, Flat);
  auto burning = MakeEffect(EffectKind::Burning, 5, 0.75f);
  // The test plays the part of Effectable here and must itself call Initialize, Update and
  // Terminate in this order. Steps of 0.125 have no rounding error, so 40 of them are exactly 5
  // seconds.
  burning->Initialize(target, &caster);
  for (int step = 0; step < 40; ++step) burning->Update(0.125f);
  EXPECT_NEAR(LostHealth(target), 750, 0.1f);
  EXPECT_TRUE(burning->IsFinished());
  burning->Terminate();

  // This effect does its work at once and isn't kept, so null doesn't mean that it failed. It
  // heals 10 percent of 1000 health, which lowers the loss from 750 to 650.
  EXPECT_FALSE(Apply(MakeEffect(EffectKind::HealOncePer, 0, 10)));
  EXPECT_NEAR(LostHealth(target), 650, 0.1f);
  EXPECT_TRUE(effects.ActiveEffects().empty());

  // One more than the limit of 10 stacks.
  for (int i = 0; i < 11; ++i) Apply(MakeEffect(EffectKind::ThirstForBlood, 10));
  ASSERT_EQ(effects.ActiveEffects().size(), 1u);
  EXPECT_EQ(effects.ActiveEffects()[0]->CurrentStacks(), 10);

  // The target dies when the effect's second is over, not when it is applied.
  Apply(MakeEffect(EffectKind::KillSummoned, 1));
  world.Run(0.9);
  EXPECT_FALSE(target.Dead());
  world.Run(0.2);
  EXPECT_TRUE(target.Dead());
}

TEST_F(EffectKinds, OfAHitAreMadeAnewForEachTarget) {
  AddContent("test/ice", "{'$class': 'StatusEffectAsset', 'kind': 'Freezing', 'duration': 2}");
  AddContent("test/stun", "{'$class': 'StatusEffectAsset', 'kind': 'Stun', 'duration': 1}");
  std::vector<Chanceable<engine::Ref<EffectAsset>>> brought{
      {assets.Get<EffectAsset>("test/ice"), 0}, {assets.Get<EffectAsset>("test/stun"), 100}};
  // The result is a function that makes new effects on each call. The ice has a chance of 0, so
  // the stun is the only one.
  EffectFactory effectsOfHit = GetEffects(brought);
  ASSERT_EQ(effectsOfHit().size(), 1u);
  // Two targets can't share one effect, since a running effect can't be applied again.
  EXPECT_NE(effectsOfHit()[0], effectsOfHit()[0]);
  EXPECT_TRUE(OfKind(EffectKind::Stun)(*effectsOfHit()[0]));
  // At a chance of 100 the ice is included too, and it comes first, as in the list.
  brought[0].chance = 100;
  EXPECT_TRUE(OfKind(EffectKind::Freezing)(*GetEffects(brought)()[0]));
}

TEST_F(EffectKinds, OfPotionsAreFoundByTheirTags) {
  target.Stats().AddModifier(StatName::Defense, 100, Flat);
  Apply(std::make_shared<DefenseIncreasement>(3.0f, 50.0f, Percent));
  EXPECT_EQ(target.Stats().defense, 150);
  std::vector<StatModifier> modifiers{{StatName::Defense, 30, Flat}, {StatName::Mana, 5, Flat}};
  auto potion = std::make_shared<PotionStatIncreased>(60.0f, modifiers, nullptr, nullptr);
  potion->AddTag("defence");
  Apply(potion);
  // The flat bonus is added before the percentage: (100 + 30) * 1.5 = 195. Adding it afterwards
  // would give 180.
  EXPECT_EQ(target.Stats().defense, 195);
  // Removes the potion with its modifiers. The other effect doesn't have this tag, so its 50
  // percent stay.
  effects.RemoveEffectsWithTag("defence");
  world.Frames(1);
  EXPECT_EQ(target.Stats().defense, 150);
}

TEST_F(EffectKinds, ShowOnTheirTarget) {
  world.Add<engine::RenderSystem>();
  // When the visual is disabled, its event calls ReleaseIn with 0.5, which gives the half second
  // of delay that is tested below.
  engine::Template& visual = MakeTemplate(R"({'active': false, 'components': {
      'SpriteRenderer': {}, 'WorldEffect': {'spriteRenderer': '.',
        'disableEvent': [{'on': '.', 'call': 'ReleaseIn', 'value': 0.5}]}}})");
  auto effect = MakeEffect(EffectKind::Stun, 1);
  effect->SetVisualEffectTemplate({&visual});
  Apply(effect);
  auto* shown = target.Object().GetInChildren<WorldEffect>();
  ASSERT_TRUE(shown);
  auto& sprite = *shown->Object().Get<engine::SpriteRenderer>();
  EXPECT_TRUE(sprite.Enabled());
  // The visual is hidden while its target is dead. The effect itself goes on, so the visual
  // returns with the resurrection.
  target.Stats().health.AbsoluteKill();
  EXPECT_FALSE(sprite.Enabled());
  target.Stats().health.Resurrect();
  EXPECT_TRUE(sprite.Enabled());
  // The effect ended after 1 second and the release is due at 1.5, so the visual is still waiting.
  world.Run(1.2);
  EXPECT_FALSE(shown->Released());
  // The visual of an effect waits a moment before it returns to its pool. It must return even if
  // the character is deactivated during that moment.
  target.Object().SetActive(false);
  world.Run(1);
  target.Object().SetActive(true);
  world.Run(0.5);
  // The visual can still be read here, because it went back to its pool and wasn't destroyed.
  EXPECT_TRUE(shown->Released());
  EXPECT_FALSE(target.Object().GetInChildren<WorldEffect>());
}

TEST_F(EffectKinds, PassivesRunWhileTheyAreHeld) {
  PassiveSkillsHolder& holder = target.PassiveSkillsHolder();
  auto passive = std::make_shared<CountingPassive>();
  auto other = std::make_shared<CountingPassive>();
  holder.AddRange({passive}, caster);
  holder.AddRange({other}, caster);
  world.Frames(3);
  EXPECT_EQ(passive->updates, 3);
  EXPECT_THROW(holder.Add(passive), std::logic_error);  // the passive skill is already running
  // Both skills came from the caster, so removing those from the target must leave them running.
  holder.RemoveFromSource(target);
  EXPECT_EQ(other->running, 1);
  holder.RemoveFromSource(caster);
  EXPECT_EQ(passive->running + other->running, 0);
  // The skill is no longer held, so this call must change nothing.
  holder.Remove(*other);
  holder.Add(other);  // a passive skill that was removed can be added again
  // The owner is the character that holds the skill, even though the caster was its source before.
  EXPECT_EQ(&other->Owner(), &target);
}

}  // namespace game
