// Tests which characters an aura affects, and when.
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/effects/passives/PassiveSkillsHolder.h"
#include "tests/game/ArenaTest.h"
#include "tests/game/RealHero.h"

namespace game {

// The hero stands at x = 0 with a friend at 50 and an enemy at -50, both within an aura's reach of
// 100. The far enemy at -300 is outside and shows that the reach is limited.
class Auras : public ArenaTest {
 protected:
  using Passive = std::shared_ptr<PassiveSkill>;

  // The fighters are members with initializers, so they already exist when this body adds the
  // ground, whose surface is at y = 0.
  Auras() {
    MakeGround({0, -50}, {2000, 100});
    world.Frames(1);
  }

  // Gives a character an aura that reaches 100 units to each side.
  Passive Give(Character& character, const std::string& kind, const std::string& fields = "") {
    // The extra fields are pasted into the JSON after 'overlapTrigger', so they must begin with a
    // comma.
    AddContent("test/" + kind, "{'components': {'OverlapBoxTrigger': {'size': [200, 80]}, '" +
                                   kind + "': {'overlapTrigger': '.'" + fields + "}}}");
    AddContent("test/passive" + kind,
               "{'$class': 'PassiveSkillAsset', 'name': 'Test', 'passiveSkill': {'$class': "
               "'AuraPassive', 'auraReference': 'test/" +
                   kind + "'}}");
    Passive passive = assets.Get<PassiveSkillAsset>("test/passive" + kind)->GetInstance();
    character.PassiveSkillsHolder().Add(passive);
    return passive;
  }
  // Health can only be changed by a difference here. To get from 1000 to 100, the change is -900.
  static void SetHealth(Character& character, float value) {
    Health& health = character.Stats().health;
    health.ChangeHealth(value - health.CurrentValue(), nullptr);
  }
  static float HealthOf(const Character& character) {
    return character.Stats().health.CurrentValue();
  }

  Character& hero = MakeFighter({0, 20}, Side::Ruvira);
  Character& friendly = MakeFighter({50, 20}, Side::Ruvira);
  Character& enemy = MakeFighter({-50, 20}, Side::Wild);
  Character& farEnemy = MakeFighter({-300, 20}, Side::Wild);
};

TEST_F(Auras, HealFriendsLessEachTime) {
  Give(hero, "HealAura", ", 'healPer': 4");
  for (Character* each : {&hero, &friendly, &enemy}) SetHealth(*each, 100);
  world.Run(4.9);
  EXPECT_EQ(HealthOf(hero), 100);
  // The aura heals every 5 seconds: first 4 percent of the maximum health, and each time less. It
  // never heals less than 3 percent.
  for (float health : {140, 170, 200, 230}) {
    // The checks fall at 5.2, 10.25, 15.3 and 20.35 seconds, so exactly one more heal lies before
    // each of them. With 1000 maximum health, the first heal gives 40 and the later ones give the
    // minimum of 30.
    world.Run(0.3);
    EXPECT_NEAR(HealthOf(hero), health, 0.1f);
    EXPECT_NEAR(HealthOf(friendly), health, 0.1f);
    EXPECT_EQ(HealthOf(enemy), 100);
    world.Run(4.75);
  }
}

TEST_F(Auras, StopWithTheirOwnerAndBeginAnew) {
  Give(hero, "HealAura");
  world.Run(4);
  SetHealth(friendly, 100);
  hero.Damageable()->AbsoluteKill();
  // The next heal was due one second after the hero's death. It must not come.
  world.Run(6);
  EXPECT_EQ(HealthOf(friendly), 100);
  hero.Stats().health.Resurrect();
  // The 5 seconds start from zero after the resurrection. If the old timer went on from 4 seconds,
  // the friend would be healed during this run.
  world.Run(4.8);
  EXPECT_EQ(HealthOf(friendly), 100);
  world.Run(0.4);
  EXPECT_NEAR(HealthOf(friendly), 300, 0.1f);
}

TEST_F(Auras, BlastEnemiesInReach) {
  // At -250 the enemy is out of reach, so in this mode the aura must hold back its blast until the
  // enemy is moved closer.
  enemy.Object().SetPosition({-250, 20});
  Give(hero, "ExplosiveAura", ", 'triggerMode': 'CheckEnemies'");
  world.Run(5);
  EXPECT_EQ(LostHealth(enemy), 0);
  enemy.Object().SetPosition({-50, 20});
  world.Run(2.2);
  EXPECT_NEAR(LostHealth(enemy), 300, 1);
  EXPECT_EQ(LostHealth(friendly) + LostHealth(hero) + LostHealth(farEnemy), 0);
}

TEST_F(Auras, BurnEnemiesInReach) {
  AddContent("test/frost", "{'$class': 'StatusEffectAsset', 'kind': 'Frost', 'duration': 3}");
  Give(hero, "FireAura", ", 'damageMultip': 0.5, 'effects': [{'element': 'test/frost'}]");
  world.Run(2.5);
  // The aura burns once per second for half of the hero's damage of 100. After 2.5 seconds that is
  // 2 * 50. The frost is applied both times but counts as one effect.
  EXPECT_NEAR(LostHealth(enemy), 100, 1);
  EXPECT_EQ(enemy.Effectable().ActiveEffects().size(), 1U);
  EXPECT_EQ(LostHealth(friendly) + LostHealth(hero) + LostHealth(farEnemy), 0);
}

TEST_F(Auras, HastenFriendsForAWhile) {
  Give(hero, "SpeedAura");
  world.Run(5.3);
  EXPECT_NEAR(friendly.Stats().movementSpeed, 170, 0.1f);
  EXPECT_NEAR(hero.Stats().attackSpeed, 170, 0.1f);
  EXPECT_NEAR(enemy.Stats().movementSpeed, 100, 0.1f);
  // The hero still has the aura now, but its boost has run out before the next one is due.
  world.Run(3.2);
  EXPECT_NEAR(friendly.Stats().movementSpeed, 100, 0.1f);
}

TEST_F(Auras, AddUpAndEndIndependently) {
  auto first = Give(hero, "FireAura", ", 'damageMultip': 0.5");
  auto second = Give(hero, "FireAura", ", 'damageMultip': 0.5");
  auto tooShort = Give(hero, "FireAura", ", 'damageMultip': 0.5");
  hero.PassiveSkillsHolder().Remove(*tooShort);  // removed before its aura has been loaded
  world.Run(1.5);
  // Two auras burn for 50 each after the first second. If the removed third one were still loaded,
  // the loss would be 150.
  EXPECT_NEAR(LostHealth(enemy), 100, 1);
  hero.PassiveSkillsHolder().Remove(*first);
  world.Run(1);
  // Only the second aura is left for the next burn, which adds 50.
  EXPECT_NEAR(LostHealth(enemy), 150, 1);
}

// Melee hits have special consequences: their sounds, a short stop of the attacker's animation, and
// passive skills that react to them. Damage by an aura must not have these consequences, so it must
// not count as FromCloseBy.
TEST_F(Auras, DontCountAsMeleeHits) {
  struct Strokes : engine::Tracked {
    int fromCloseBy = 0;
    int all = 0;
    void Count(const HitResult& hit) {
      ++all;
      fromCloseBy += hit.FromCloseBy();
    }
  } strokes;
  hero.AttackedSomeoneEvent.Add(&strokes, &Strokes::Count);
  Give(hero, "FireAura", ", 'damageMultip': 0.5");
  Give(hero, "ExplosiveAura");
  world.Run(2.5);
  // Two burns and one blast.
  EXPECT_EQ(strokes.all, 3);
  EXPECT_EQ(strokes.fromCloseBy, 0);
  // A real melee hit must be counted. Otherwise the zero above might only mean that the counter
  // doesn't work.
  enemy.Damageable()->TakeDamage(HitData(1, DamageType::Physic, &hero));
  EXPECT_EQ(strokes.fromCloseBy, 1);
}

class TheHerosAura : public RealHeroTest {};

TEST_F(TheHerosAura, DoesntIgniteBarrels) {
  player->PassiveSkillsHolder().Add(
      assets.Get<PassiveSkillAsset>("passives/ring_of_embers")->GetInstance());
  auto& barrel = assets.Get<engine::Template>("locations/things/barrel")->CreateAt({40, 0});
  Run(1.3);
  EXPECT_FALSE(barrel.Find("Fuse")->IsActive());
}

TEST_F(TheHerosAura, StaysOnTheGroundDuringAJump) {
  player->PassiveSkillsHolder().Add(
      assets.Get<PassiveSkillAsset>("passives/ring_of_embers")->GetInstance());
  Run(0.5);
  const engine::SceneObject& light = *player->Object().Find("Aura/Reach");
  // The lower edge of the hero's collider is measured before the hero is lifted, as the height
  // where the light must stay.
  const float ground = player->Collider()->Bounds().min.y;
  player->Object().SetPosition({0, 60});
  for (int i = 0; i < 12; ++i) {
    // So some frames are drawn without a new physics step. The light must not follow the hero in
    // those frames either.
    app.Frame(1 / 60.0, false);  // 60 frames per second, while the physics runs 50 steps per second
    EXPECT_NEAR(light.DrawnPosition().y, ground, 1);
  }
}

}  // namespace game
