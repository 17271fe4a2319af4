/*
 * Follows monsters from their creation to their death: how level, location and random variants
 * change their stats and rewards, who is rewarded for a kill, and what happens to the body
 * afterwards. The fixture sets up the formulas, the ground and a hero who adds up kills and
 * experience. Tests build a monster with MakeMob, set its level and features, and run a frame
 * before they read its stats. Kill then ends it with a hit that names the killer, and later frames
 * show whether it falls, fades, returns or leaves another monster behind.
 */
#include "engine/content/Describe.h"
#include "engine/object/Log.h"
#include "game/characters/Tag.h"
#include "game/characters/actors/EffectsPoints.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/PetCharacter.h"
#include "game/characters/ai/TargetSeeker.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/effects/passives/PassiveSkillsHolder.h"
#include "tests/game/ArenaTest.h"

namespace game {
namespace {

// A character that receives experience for its kills, and counts them.
class Hero : public Character, public IExpReceiver {
 public:
  float gained = 0;
  int kills = 0;

  void GiveExp(const IExpGiver& giver) override { gained += giver.Exp(); }
  void Count(Character&) { ++kills; }
  static void Describe(engine::Description<Hero>& d) { d.Base<Character>(); }
};
ENGINE_CLASS(Hero);

// '..' refers to the parent, so the seeker belongs to the character whose child this object
// becomes.
constexpr const char* mind = R"({'name': 'Mind', 'components': {
    'EnemyTargetSeeker': {'owner': '..'}, 'EnemyAttackManager': {}}})";

}  // namespace

class Mobs : public ArenaTest {
 protected:
  Mobs() {
    files.EnemyHealthFormula = assets.Get<Formula<int>>("formulas/enemy_health");
    files.EnemyDamageFormula = assets.Get<Formula<int>>("formulas/enemy_damage");
    // The top of the ground is at y = 0, so a body at y = 20 stands on it.
    MakeGround({0, -50}, {4000, 100});
    hero.AddKillHandler({&hero, &Hero::Count});
    world.Frames(1);
  }

  // The extra fields are appended to a finished list, so they have to begin with a comma.
  MobCharacter& MakeMob(const std::string& fields = "", engine::Vector2 position = {0, 20}) {
    std::string all =
        "'attackManager': 'Mind', 'targetSeeker': 'Mind', 'exp': 10, 'despawnTime': 2, "
        "'statsTemplate': {'health': 500, 'damage': 280, 'movementSpeed': 80}" +
        fields;
    return static_cast<MobCharacter&>(MakeBody(position, "MobCharacter", all, mind));
  }
  // Names the killer in the hit, so that the kill can be credited, and deals far more damage than
  // a monster has health.
  static void Kill(Character& victim, Character& killer) {
    victim.Damageable()->TakeDamage(HitData(1e9f, DamageType::Physic, &killer));
  }

  Hero& hero = static_cast<Hero&>(MakeFighter({-300, 20}, Side::Ruvira, "", "Hero"));
};

TEST_F(Mobs, GrowWithTheirLevel) {
  struct {
    int lvl;
    float health;
    float damage;
  } cases[] = {{1, 200, 20}, {20, 1061, 459}};
  for (auto [lvl, health, damage] : cases) {
    auto& mob = MakeMob();
    mob.SetLvl(lvl);
    world.Frames(1);
    // The template's 500 health and 280 damage are scaled by the formulas, so level 1 has 200 and
    // 20.
    EXPECT_NEAR(mob.Stats().health.CurrentValue(), health, 1);
    EXPECT_NEAR(mob.Stats().DamageValue(), damage, 0.6f);
    EXPECT_EQ(mob.Exp(), 10 * static_cast<float>(lvl));
    EXPECT_NEAR(mob.Stats().movementSpeed.Value(), 80, 8);
  }
}

// When a template lacks a component, the log must name the faulty object, and the game must go on.
TEST_F(Mobs, ThatLackAComponentAreReported) {
  struct Listener : engine::Tracked {
    std::string heard;
    void Hear(engine::LogKind, std::string_view message) { heard.append(message) += "\n"; }
  } listener;
  engine::LogWritten.Add(&listener, &Listener::Hear);
  MakeBody({0, 20}, "MobCharacter", "");
  EXPECT_THAT(listener.heard, testing::HasSubstr("fighter"));
  listener.heard.clear();
  MakeTemplate(R"({'name': 'Bite', 'layer': 11, 'components': {
      'BoxCollider': {'size': [900, 90], 'trigger': true},
      'MeleeStrike': {}, 'MeleeEfficiencyChecker': {'skill': '.'}}})")
      .CreateAt({0, 20});
  world.Frames(2);
  EXPECT_THAT(listener.heard, testing::HasSubstr("Bite"));
}

TEST_F(Mobs, ChangeWithTheFeaturesOfTheirLocation) {
  auto& mob = MakeMob();
  mob.SetFeatures({{LocationFeatureType::EnemyStats, 150},
                   {LocationFeatureType::Health, 200},
                   {LocationFeatureType::ExpGain, 150},
                   {LocationFeatureType::ExpGain, 150}});
  world.Frames(1);
  // 200 health at level 1 × 1.5 × 2 = 600.
  EXPECT_NEAR(mob.Stats().health.MaxValue(), 600, 1);
  // Both entries for experience count, one after the other: 10 × 1.5 × 1.5 = 22.5.
  EXPECT_FLOAT_EQ(mob.Exp(), 22.5f);

  // This monster's own chance to become a stronger variant ("defective") is tiny. A feature of the
  // location raises the chance so much that the monster certainly becomes one.
  auto& special = MakeMob(", 'auraChance': 0, 'defectiveChance': 0.1");
  special.SetLvl(50);
  special.SetFeatures(
      {{LocationFeatureType::DefectiveEnemySpawnChance, 1e6f}, {LocationFeatureType::Health, 150}});
  auto& usual = MakeMob(", 'randomBuff': 'Disallow'");
  usual.SetLvl(50);
  world.Frames(1);
  float reward = special.Exp() / usual.Exp();
  EXPECT_EQ(special.CurrencyDropPower(), reward);
  EXPECT_GE(reward, 2);
  // The strongest variant has 6 times the health of a usual monster. All other variants multiply
  // health by the same factor as the reward. The location adds half of the usual health, and this
  // half is multiplied by the factor twice.
  float times = reward > 5 ? 6 : reward;
  // A factor of 2 gives 2 × (1 + 1) = 4, and the strongest variant 6 × (1 + 3) = 24.
  EXPECT_NEAR(special.Stats().health.MaxValue() / usual.Stats().health.MaxValue(),
              times * (1 + times / 2), 0.01f);
}

TEST_F(Mobs, MayHaveAnAuraAndThenNothingElse) {
  AddContent("test/aura", R"({'$class': 'PassiveSkillAsset',
      'passiveSkill': {'$class': 'DecreasedDamage', 'Percent': 10}})");
  // These files take the place of the fixture's, so the formulas are named again beside the aura.
  AddContent("test/files", R"({'$class': 'CharacterFiles', 'levelExpFormula': 'formulas/level_exp',
      'LevelStatFormula': 'formulas/level_stat', 'EnemyHealthFormula': 'formulas/enemy_health',
      'EnemyDamageFormula': 'formulas/enemy_damage', 'Zero': 'physics/zero',
      'Sticky': 'physics/sticky', 'EnemyAuras': ['test/aura']})");
  assets.Get<CharacterFiles>("test/files")->Initialize();
  struct {
    int lvl;
    std::string fields;
    bool hasAura;
  } cases[] = {{29, "", false}, {30, "", true}, {60, ", 'randomBuff': 'Disallow'", false}};
  for (const auto& [lvl, fields, hasAura] : cases) {
    auto& mob = MakeMob(", 'auraChance': 100, 'invisibleChance': 100" + fields);
    mob.SetLvl(lvl);
    world.Frames(1);
    // Both chances are 100, yet level 30 brings a single passive skill, level 29 none, and
    // 'Disallow' prevents it even at level 60.
    EXPECT_EQ(mob.PassiveSkillsHolder().PassiveSkills().size(), hasAura ? 1u : 0u);
    const float reward = hasAura ? 2 : 1;
    EXPECT_EQ(mob.Exp(), 10 * static_cast<float>(lvl) * reward);
    EXPECT_EQ(mob.CurrencyDropPower(), reward);
    EXPECT_EQ(mob.ItemDropQuantity(), reward);
    EXPECT_EQ(mob.Stats().criticalRate, 0);
  }
}

TEST_F(Mobs, RewardWhoBeatsThem) {
  auto& pet = static_cast<PetCharacter&>(MakeBody(
      {-200, 20}, "PetCharacter", "'attackManager': 'Mind', 'targetSeeker': 'Mind'", mind));
  // The pet takes its level and side from the hero in Initialize, so the hero's level has to be
  // set before.
  hero.Stats().levels.SetLvl(7);
  pet.Initialize(hero, std::vector<StatModifier>{{StatName::Health, 50, ModifierType::Flat}});
  EXPECT_EQ(pet.Side(), Side::Ruvira);
  EXPECT_EQ(pet.Lvl(), 7);
  auto& other = MakeMob();
  // The expected values are running totals of the same hero. A blocked drop adds a kill but no
  // experience, the pet's kill counts fully for its owner, and another monster's kill adds
  // nothing.
  struct {
    Character& killer;
    bool blocked;
    float gained;
    int kills;
  } cases[] = {
      {hero, false, 10, 1}, {hero, true, 10, 2}, {pet, false, 20, 3}, {other, false, 20, 3}};
  for (const auto& [killer, blocked, gained, kills] : cases) {
    auto& mob = MakeMob();
    mob.SetDropBlocked(blocked);
    world.Frames(1);
    // Both monsters start out on the same side, so this one changes sides before it attacks its
    // kind.
    if (&killer == &other) other.SetSide(Side::Orion);
    Kill(mob, killer);
    EXPECT_TRUE(mob.Dead());
    EXPECT_EQ(hero.gained, gained);
    EXPECT_EQ(hero.kills, kills);
  }
}

TEST_F(Mobs, FallAndFade) {
  engine::Ref<MobCharacter> mob = &MakeMob("", {0, 200});
  // Without gravity the living monster hovers at 200. It falls to the ground once it is dead.
  mob->Walk()->Body().SetGravityScale(0);
  world.Run(0.5);
  EXPECT_EQ(mob->Object().Position().y, 200);
  Kill(*mob, hero);
  world.Run(1.8);
  ASSERT_TRUE(mob);
  EXPECT_NEAR(mob->Object().Position().y, 20, 1);
  // 1.8 + 0.4 = 2.2 seconds, past the despawnTime of 2. The Ref turns false when the monster is
  // destroyed.
  world.Run(0.4);
  EXPECT_FALSE(mob);
}

TEST_F(Mobs, MayComeBackOnce) {
  int risen = 0;
  std::vector<engine::Ref<MobCharacter>> mobs;
  for (int i = 0; i < 50; ++i) mobs.push_back(&MakeMob(", 'CanResurrect': true"));
  world.Frames(1);
  for (const auto& mob : std::span(mobs).first(40)) Kill(*mob, hero);
  for (const auto& mob : std::span(mobs).last(10)) mob->Damageable()->AbsoluteKill();
  world.Run(5.1);
  for (const auto& mob : mobs) {
    if (!mob) continue;
    ++risen;
    EXPECT_FALSE(mob->Dead());
    EXPECT_TRUE(mob->Effectable().Immobilized()) << "it is still stunned";
    EXPECT_EQ(mob->Stats().health.CurrentValue(), mob->Stats().health.MaxValue());
    Kill(*mob, hero);
  }
  // About half of the 40 return. The standard deviation is near 3.2, so a margin of 12 hardly ever
  // fails by chance.
  EXPECT_NEAR(risen, 20, 12);
  EXPECT_FALSE(mobs.back()) << "there is no resurrection after AbsoluteKill";
  world.Run(6);
  EXPECT_TRUE(std::ranges::none_of(mobs, [](const auto& mob) { return bool(mob); }));
}

TEST_F(Mobs, CreateOtherMonstersWhenTheyDie) {
  AddContent("test/courage", R"({'$class': 'PassiveSkillAsset',
      'passiveSkill': {'$class': 'DecreasedDamage', 'Percent': 10}})");
  AddContent("test/rat", R"({'name': 'rat', 'layer': 8, 'components': {
      'MobCharacter': {'attackManager': 'Mind', 'targetSeeker': 'Mind', 'passiveSkillBases':
        ['test/courage'], 'statsTemplate': {'health': 500}},
      'Damageable': {}, 'CapsuleCollider': {'size': [10, 10]}},
      'children': [)" + std::string(mind) +
                             "]}");
  auto& nest = static_cast<MobCharacter&>(
      MakeBody({0, 20}, "MobCharacter", "'attackManager': 'Mind', 'targetSeeker': 'Mind'",
               std::string(mind) + R"(, {'name': 'Hole', 'position': [30, 0], 'components': {
        'SpawnMobsOnDeath': {'owner': '..', 'delay': 0.5, 'mobAndPoints': [
          {'template': 'test/rat', 'point': '.'}]}}})"));
  nest.SetLvl(9);
  nest.BlockDrop();
  // A closed door stands between the nest and the hole from which the rat would come. So the rat
  // must appear on the nest's side of the door.
  MakeGround({22, 20}, {12, 60});
  world.Frames(1);
  Kill(nest, hero);
  // The delay of 0.5 lies between the checks at 0.4 and 0.6 seconds.
  world.Run(0.4);
  EXPECT_FALSE(world.scene.Find("rat"));
  world.Run(0.2);
  ASSERT_TRUE(world.scene.Find("rat"));
  engine::Ref<MobCharacter> rat = world.scene.Find("rat")->Get<MobCharacter>();
  // The door is 12 wide around x = 22, so its near side is at 16, and the hole at 30 lies behind
  // it.
  EXPECT_LT(rat->Object().Position().x, 16);
  // The level and the blocked drop pass from the nest to the rat, and the nest's killer becomes
  // its target.
  EXPECT_EQ(rat->Lvl(), 9);
  EXPECT_TRUE(rat->DropBlocked());
  EXPECT_EQ(rat->TargetSeeker().TargetEnemy(), &hero);
  EXPECT_EQ(rat->PassiveSkillsHolder().PassiveSkills().size(), 1u);
  // The rat appeared about 0.1 seconds ago. It still lives at 59.1 seconds, and is dead or already
  // removed at 60.6.
  world.Run(59);
  ASSERT_TRUE(rat);
  EXPECT_FALSE(rat->Dead());
  world.Run(1.5);
  EXPECT_TRUE(!rat || rat->Dead());
}

TEST_F(Mobs, CarryTagsAndPoints) {
  AddContent("tags/undead", "{'$class': 'Tag', 'name': 'Undead'}");
  auto& mob = static_cast<MobCharacter&>(
      MakeBody({0, 20}, "MobCharacter",
               "'attackManager': 'Mind', 'targetSeeker': 'Mind', 'tags': ['tags/undead'], "
               "'effectsPoints': 'Points'",
               std::string(mind) + R"(,
        {'name': 'Points', 'position': [0, 5], 'components': {
          'EffectsPoints': {'points': {'Head': 'Head'}}},
         'children': [{'name': 'Head'}]})"));
  EXPECT_TRUE(mob.HasTag("Undead"));
  EXPECT_TRUE(mob.HasTag(*assets.Get<Tag>("tags/undead")));
  // Upper and lower case matter, and the text is compared with the tag's name instead of its path.
  EXPECT_FALSE(mob.HasTag("undead"));
  engine::SceneObject& head = mob.GetEffectSpawnPoint(EffectPointType::Head);
  EXPECT_EQ(head.name, "Head");
  // Legs has no entry, so the object that holds the points serves instead. The hero has no points
  // at all and uses its own object.
  EXPECT_EQ(mob.GetEffectSpawnPoint(EffectPointType::Legs).name, "Points");
  EXPECT_EQ(&hero.GetEffectSpawnPoint(EffectPointType::Legs), &hero.Object());

  HitData hit(5, DamageType::Physic, &hero);
  EXPECT_FALSE(Character::TryDealDamage(*mob.Collider(), hero, hit))
      << "hits before Start don't count";
  world.Frames(1);
  // A character can't hit itself; the same hit counts when it comes from the hero.
  EXPECT_FALSE(Character::TryDealDamage(*mob.Collider(), mob, hit));
  EXPECT_TRUE(Character::TryDealDamage(*mob.Collider(), hero, hit));
}

}  // namespace game
