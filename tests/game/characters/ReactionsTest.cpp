/*
 * Checks how characters react to hits, evasion, death and passing time: floating numbers, flying
 * flesh, recoil, halted animations, sparks and buffs that run out. Where a test needs an exact
 * blow, it fills in a HitResult and raises DamageTakenEvent itself, so the listeners get the
 * chosen numbers without a damage calculation before them. Where a reaction takes time, the test
 * then advances the world by frames or seconds and reads the result from the scene. The fixture
 * provides rendering and ground, while pools and content that templates name are added before the
 * event that needs them.
 */
#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "game/characters/actors/DeathReactions.h"
#include "game/characters/deprecated/EnemyBuffs.h"
#include "game/characters/stats/StatName.h"
#include "game/foundation/Pools.h"
#include "game/presentation/texts/FloatingText.h"
#include "tests/game/ArenaTest.h"

namespace game {
namespace {

// Keeps the last shown text and color in static fields, so a test can read them without finding
// the text object that was created from the template. Nothing resets them, so a check must follow
// directly after the event that it is about.
class ReadableText : public FloatingText {
 public:
  static inline std::string text;
  static inline engine::Color color;
  static void Describe(engine::Description<ReadableText>& d) { d.Base<FloatingText>(); }

 protected:
  void SetTextString(const std::string& shown) override { text = shown; }
  void SetTextColor(const engine::Color& shown) override { color = shown; }
};
ENGINE_CLASS(ReadableText);

}  // namespace

class Reactions : public ArenaTest {
 protected:
  Reactions() {
    world.Add<engine::RenderSystem>();
    MakeGround({0, -50}, {4000, 100});
  }
};

TEST_F(Reactions, HitsShowAsNumbers) {
  shown.FloatingSpriteTextTemplate =
      engine::TemplateOf<FloatingText>(&MakeTemplate("{'components': {'ReadableText': {}}}"));
  auto& character = MakeFighter({0, 20});
  // The second case pins down the number format: 1234.5 is rounded to 1235, and a no-break space
  // separates the thousands. The last case shows that a hit both critical and blocked has a color
  // of its own.
  struct {
    float damage;
    bool crited;
    bool blocked;
    const char* text;
    engine::Color color;
  } cases[] = {{5, false, false, "-5", {1, 0, 0}},
               {1234.5f, true, false, "-1\u00A0235", {1, 0.9216f, 0.0157f}},
               {7, false, true, "-7", {0.5f, 0.5f, 0.5f}},
               {7, true, true, "-7", {0.9f, 0.5f, 0}}};
  for (const auto& [damage, crited, blocked, text, color] : cases) {
    HitResult hit;
    hit.damage = damage;
    hit.crited = crited;
    hit.blocked = blocked;
    character.Stats().health.DamageTakenEvent(hit);
    EXPECT_EQ(ReadableText::text, text);
    EXPECT_NEAR(ReadableText::color.r, color.r, 1e-3);
    EXPECT_NEAR(ReadableText::color.g, color.g, 1e-3);
    EXPECT_NEAR(ReadableText::color.b, color.b, 1e-3);
  }
  character.Stats().health.EvadeEvent();
  EXPECT_EQ(ReadableText::text, "Evaded");
}

TEST_F(Reactions, ThrowFleshToWhereTheDeadCharacterLooked) {
  world.Make<Pooler>("pool");
  AddContent("arena/head", R"({'name': 'head', 'layer': 16, 'components': {
      'SpriteRenderer': {}, 'Body': {'gravityScale': 30, 'fixedRotation': false}, 'FadeOut': {},
      'FleshPart': {'spriteRenderer': '.', 'rigidbody': '.', 'fadeOut': '.'}}})");
  // The path '..' leads from the added child object up to the character that owns it.
  auto& character = MakeFighter({0, 20}, Side::Wild, R"({'components': {'SpawnFleshOnDeath': {
      'character': '..', 'fleshTemplate': 'arena/head', 'velocity': [50, 100], 'despawnIn': 1}}})");
  // The template's velocity points to the right, so looking left must mirror it. After 0.5 seconds
  // at 50 units per second, the head is expected at x = -25 instead of 25.
  character.Walk()->LookLeft();
  world.Frames(1);
  character.Damageable()->AbsoluteKill();
  auto* head = Pooler::Instance()->Object().GetInChildren<FleshPart>();
  ASSERT_TRUE(head);
  world.Run(0.5);
  EXPECT_NEAR(head->Object().Position().x, -25, 1);
  // By now 4.5 seconds have passed, enough for the 1 second of despawnIn and the fading. The head
  // is deactivated rather than destroyed, so the pointer can still be used.
  world.Run(4);
  EXPECT_FALSE(head->Object().IsActive());
}

TEST_F(Reactions, CallAFunctionAgainAndAgainWhileOffTheScreen) {
  world.Make<engine::Camera>("camera");
  auto& hidden = world.scene.Create("hidden");
  hidden.Add<engine::SpriteRenderer>();
  int count = 0;
  hidden.Add<DestroyInvisible>().Initialize(1, [&count] { ++count; });
  hidden.SetPosition({5000, 0});
  // With an interval of 1 second, calls are due after 1 and 2 seconds. The extra half second keeps
  // the check away from the moment of a call.
  world.Run(2.5);
  EXPECT_EQ(count, 2);
}

// A hit throws the victim's figure back, and halts the animations of victim and attacker for a
// moment. That changes only what is drawn: the victim's body stays where it is.
TEST_F(Reactions, BlowsThrowTheFigureBackAndHaltBoth) {
  const std::string figure = "{'name': 'Figure', 'components': {'Animator': {}, 'HitStop': {}}}";
  Character& victim = MakeFighter({0, 20}, Side::Wild, figure);
  Character& attacker = MakeFighter({40, 20}, Side::Ruvira, figure);
  world.Frames(1);
  engine::SceneObject& thrown = *victim.Object().Find("Figure");
  // A speed of 0 means that the animation is halted, and 1 is the normal pace.
  auto pace = [](Character& of) { return of.Object().GetInChildren<engine::Animator>()->speed; };
  struct {
    const char* what;
    float damage;
    // At 40 the attacker is close enough to be halted with the victim; at 200 only the victim
    // halts.
    float attackerAt;
    bool isIndirect;
    float leastBack;
    float mostBack;
    bool attackerHalts;
  } cases[] = {{"a graze", 1, 40, false, 2, 4, true},
               {"a heavy blow", 500, 40, false, 8, 10.1f, true},
               {"an arrow", 500, 200, false, 8, 10.1f, false},
               {"bleeding", 500, 40, true, 0, 0, false}};
  for (const auto& each : cases) {
    attacker.Object().SetPosition({each.attackerAt, 20});
    // Measured anew for each case, because the body may drift by up to 0.1 in the case before.
    const float body = victim.Object().Position().x;
    HitResult hit;
    hit.damage = each.damage;
    hit.isIndirect = each.isIndirect;
    hit.target = &victim;
    hit.attacker = &attacker;
    victim.Stats().health.DamageTakenEvent(hit);
    world.Frames(1);
    // The attacker stands on the right, so the figure is thrown to the left.
    const float back = body - thrown.Position().x;
    EXPECT_GE(back, each.leastBack) << each.what;
    EXPECT_LE(back, each.mostBack) << each.what;
    EXPECT_EQ(pace(victim) == 0, !each.isIndirect) << each.what;
    EXPECT_EQ(pace(attacker) == 0, each.attackerHalts) << each.what;
    // Gives the recoil and the halt time to end, so that the next case starts with a figure at
    // rest.
    world.Run(1);
    EXPECT_NEAR(thrown.LocalPosition().x, 0, 1e-3) << each.what;
    EXPECT_EQ(pace(victim), 1) << each.what;
    EXPECT_EQ(pace(attacker), 1) << each.what;
    EXPECT_NEAR(victim.Object().Position().x, body, 0.1f) << each.what;
  }
}

TEST_F(Reactions, ReflectedDamageThrowsNobodyBack) {
  const std::string figure = "{'name': 'Figure', 'components': {'Animator': {}, 'HitStop': {}}}";
  Character& victim = MakeFighter({0, 20}, Side::Wild, figure);
  Character& archer = MakeFighter({200, 20}, Side::Ruvira, figure);
  for (Character* each : {&victim, &archer}) {
    each->Stats().AddModifier(StatName::Health, 1000, ModifierType::Flat);
  }
  victim.Stats().AddModifier(StatName::DamageReflection, 50, ModifierType::Flat);
  world.Frames(1);
  const Health& health = archer.Stats().health;
  // Takes the full path through TakeDamage, because the reflection has to come from the victim's
  // stats.
  victim.Stats().health.TakeDamage(HitData(100, DamageType::Physic, &archer));
  // The reflected damage must really have reached the archer, or the check of the animation speed
  // would say nothing.
  EXPECT_LT(health.CurrentValue(), health.MaxValue());
  EXPECT_EQ(archer.Object().GetInChildren<engine::Animator>()->speed, 1);
}

TEST_F(Reactions, SparksFlyAwayFromTheAttacker) {
  world.Make<Pooler>("pool");
  AddContent("sparks/light", "{'name': 'light', 'components': {'ParticleSystem': {}}}");
  AddContent("sparks/heavy", "{'name': 'heavy', 'components': {'ParticleSystem': {}}}");
  Character& victim = MakeFighter(
      {0, 20}, Side::Wild,
      "{'components': {'HitSparks': {'light': 'sparks/light', 'heavy': 'sparks/heavy'}}}");
  Character& attacker = MakeFighter({40, 20});
  world.Frames(1);
  struct {
    float damage;
    float attackerAt;
    bool isIndirect;
    // The expected name and direction of the shower. An indirect hit throws no sparks, so its text
    // stays empty.
    std::string sparks;
  } cases[] = {{10, 40, false, "light to the left"},
               {500, 40, false, "heavy to the left"},
               {500, -40, false, "heavy to the right"},
               {500, 40, true, ""}};
  for (const auto& each : cases) {
    attacker.Object().SetPosition({each.attackerAt, 20});
    HitResult hit;
    hit.damage = each.damage;
    hit.isIndirect = each.isIndirect;
    hit.target = &victim;
    hit.attacker = &attacker;
    hit.damageType = DamageType::Fire;
    victim.Stats().health.DamageTakenEvent(hit);
    std::string sparks;
    for (auto* shower : world.scene.FindAll<engine::ParticleSystem>()) {
      // A shower is turned around by a negative horizontal scale. With the attacker at 40, to the
      // right of the victim, the sparks must fly to the left.
      const bool left = shower->Object().Scale().x < 0;
      sparks += shower->Object().name + (left ? " to the left" : " to the right");
      // Takes this shower out of the search in the next case, whose text would otherwise name it
      // as well.
      shower->Object().SetActive(false);
    }
    EXPECT_EQ(sparks, each.sparks);
  }
}

TEST_F(Reactions, BuffsEndByThemselves) {
  auto& character = MakeFighter({0, 20});
  auto& stats = character.Stats();
  auto& buff = world.Make<EnemySpeedBuff>();
  // The buff's object is gone at the end of the test, so this reference is used to ask whether it
  // still exists.
  engine::Ref<engine::SceneObject> object = &buff.Object();
  buff.StartBuff(character, 50, 1);
  EXPECT_EQ(stats.movementSpeed, 150);
  // The buff of 50 works as a percentage, also on modifiers that come later: (100 + 20) * 1.5 =
  // 180, whereas a flat bonus would give 170.
  stats.AddModifier(StatName::MovementSpeed, 20, ModifierType::Flat);
  world.Run(0.9);
  EXPECT_EQ(stats.movementSpeed, 180);
  stats.RemoveModifier(StatName::MovementSpeed, 20, ModifierType::Flat);
  // Now 1.1 seconds have passed since the start, just more than the buff's duration of 1 second.
  world.Run(0.2);
  EXPECT_EQ(stats.movementSpeed, 100);
  EXPECT_EQ(stats.attackSpeed, 100);
  EXPECT_FALSE(object);
}

}  // namespace game
