// Many players stand still while they attack. A monster that attacks such a hero from close by must
// stand where the hero can hit it, too.
#include <set>

#include "engine/device/Random.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/ai/EfficiencyChecker.h"
#include "game/characters/damage/HitData.h"
#include "game/characters/movement/MobInput.h"
#include "game/characters/movement/Walk.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/status/Effectable.h"
#include "game/skills/SkillCaster.h"
#include "tests/Templates.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

class StandingHero : public RealHeroTest {
 protected:
  explicit StandingHero(const std::string& characterClass = "warrior")
      : RealHeroTest(characterClass) {
    player->Walk()->SetMoveInput(nullptr);
    player->Stats().AddModifier(StatName::Health, 1e6f, ModifierType::Flat);
  }

  // Calls `meet` with one monster of each kind. Monsters of the same kind can differ in their
  // reach. So `meet` is called once for each reach. The search ends when a newly created monster
  // has a reach that was seen before.
  void ForEachFoe(const std::function<void(MobCharacter&, const std::string&)>& meet) {
    std::set<std::string> kinds;
    const auto folder = std::filesystem::path(SOURCE_FOLDER) / "content/characters/monsters";
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
      kinds.insert(file.path().stem());
    }
    for (const std::string& kind : kinds) {
      std::set<int> reaches;
      while (true) {
        // Let no fight depend on the ones before it. Otherwise a new kind of monster could make the
        // tests of other kinds fail.
        engine::SeedSharedRandom(1);
        player->Effectable().RemoveAllNegativeEffects();
        MobCharacter& foe = Bring(kind);
        const int reach = ReachOf(foe);
        const bool isNew = reaches.insert(reach).second;
        if (isNew) meet(foe, kind + " of reach " + std::to_string(reach));
        foe.Object().Destroy();
        Run(isNew ? 0.5 : 0.02);  // the hero may have been thrown back
        if (!isNew) break;
      }
    }
  }

  static bool IsRooted(const MobCharacter& foe) { return foe.Stats().movementSpeed.Value() < 1; }

 private:
  MobCharacter& Bring(const std::string& kind) {
    player->Object().SetPosition({0, 20});
    auto& foe = *assets.Get<engine::Template>("characters/monsters/" + kind)
                     ->CreateAt({70, 24})
                     .Get<MobCharacter>();
    foe.SetLvl(player->Lvl());
    foe.Stats().AddModifier(StatName::Health, 1e6f, ModifierType::Flat);
    // Block the skill with which lost miners throw a barrel: the explosion would change the fight.
    if (auto* keg = foe.Object().Find("Throw")) keg->Get<Skill>()->Blocked = true;
    Run(0.1);
    // Hurt the monster, so that it attacks the hero.
    foe.Stats().health.TakeDamage({1, DamageType::Magic, player});
    foe.Stats().health.Regenerate(1e6f);
    return foe;
  }
  static int ReachOf(const MobCharacter& foe) {
    float sum = 0;
    for (auto* each : foe.Object().GetAllInChildren<EfficiencyChecker>(true)) {
      sum += each->Object().LocalScale().x;
    }
    return static_cast<int>(std::lround(sum * 1000));
  }
};

class Standing : public StandingHero, public testing::WithParamInterface<const char*> {
 protected:
  Standing() : StandingHero(GetParam()) {}

  struct Fight : engine::Tracked {
    // "unanswered" counts the monster's melee hits since the hero last hit the monster. "worst" is
    // the highest value so far.
    int unanswered = 0, worst = 0;
    // Whether the monster's latest attack is a melee attack, not a shot, spell or leap.
    bool strikes = false;
    void Begins(Skill& skill) { strikes = skill.Object().Get<MeleeEfficiencyChecker>() != nullptr; }
    void Taken(const HitResult& hit) {
      if (hit.damage <= 0 || hit.isIndirect) return;
      // Count only one hit for each melee attack. Further damage may come from clouds that the
      // monster has left around the hero.
      if (std::exchange(strikes, false)) worst = std::max(worst, ++unanswered);
    }
    void Given(const HitResult& hit) {
      if (!hit.isIndirect) unanswered = 0;  // a hit counts even if it does no damage
    }
  };
};
INSTANTIATE_TEST_SUITE_P(Class, Standing, testing::Values("warrior", "vagrant", "rogue"));

TEST_P(Standing, HeroesHitWhoeverStrikesThemFromCloseBy) {
  ForEachFoe([this](MobCharacter& foe, const std::string& kind) {
    constexpr int frames = 350, longest = 1000;
    Fight fight;
    player->Stats().health.DamageTakenEvent.Add(&fight, &Fight::Taken);
    foe.Stats().health.DamageTakenEvent.Add(&fight, &Fight::Given);
    foe.SkillCaster().CastBeganEvent.Add(&fight, &Fight::Begins);
    Skill& stroke = *player->Object().Find("BaseStrike")->Get<Skill>();
    // Go on until the hero has hit back. That can take longer than planned, because some monsters
    // attack rarely, and others throw the hero out of reach.
    auto isOpen = [&](int frame) { return frame < frames || fight.unanswered > 0; };
    for (int i = 0; isOpen(i) && i < longest && fight.worst < 3; ++i) {
      const bool isRight = foe.Object().Position().x > player->Object().Position().x;
      isRight ? player->Walk()->LookRight() : player->Walk()->LookLeft();
      player->SkillCaster().TryCast(stroke);
      Run(0.02);
    }
    EXPECT_TRUE(fight.worst < 3 && fight.unanswered == 0)
        << kind << " attacks from where a standing hero can't hit it";
  });
}

// A monster stops as soon as its first attack can hit the hero. This attack must not reach farther
// than the basic attack of heroes: otherwise a hero who stands still couldn't hit back. Monsters
// that can't move need exactly the same reach: otherwise heroes could hit them without any danger.
TEST_F(StandingHero, ReachesWhoeverStopsToStrikeHim) {
  ForEachFoe([](MobCharacter& foe, const std::string& kind) {
    constexpr float reach = 31;
    const engine::SceneObject& blow = foe.Skills().front()->Object();
    if (!blow.Get<MeleeEfficiencyChecker>()) return;
    const engine::Rect body = foe.Collider()->Bounds();
    const engine::Rect place = blow.Get<engine::BoxCollider>()->Bounds();
    const float middle = body.Center().x;
    const float farthest = std::max(place.max.x - middle, middle - place.min.x) - body.Width() / 2;
    EXPECT_LE(farthest, reach + 0.1f) << kind << " stops where a standing hero can't hit it";
    if (IsRooted(foe)) {
      EXPECT_GT(farthest, reach - 0.1f) << kind << " can be hit from where it can't hit back";
    }
  });
}

// Oracles attack only with globs of acid. These fly in an arc, and could pass over a hero who
// stands close by.
TEST_F(StandingHero, IsHurtByTheAcidOfOracles) {
  for (const char* kind : {"oracle", "court_oracle"}) {
    for (float distance : {60.0f, 80.0f, 100.0f, 120.0f}) {
      player->Stats().health.Regenerate(1e6f);
      auto& foe = *assets.Get<engine::Template>("characters/monsters/" + std::string(kind))
                       ->CreateAt({distance, 24})
                       .Get<MobCharacter>();
      Run(0.1);
      foe.SetTargetIfAggressive(*player);
      Run(20);
      EXPECT_FALSE(IsFull(player->Stats().health)) << kind << " from " << distance;
      foe.Object().Destroy();
      Run(1);
    }
  }
}

TEST_F(StandingHero, IsHurtByWhoeverComesClose) {
  ForEachFoe([this](MobCharacter& foe, const std::string& kind) {
    const bool strikes = std::ranges::any_of(foe.Skills(), [](Skill* skill) {
      return skill->Object().Get<MeleeEfficiencyChecker>() != nullptr;
    });
    if (!strikes) return;
    constexpr int frames = 500;
    const Health& health = player->Stats().health;
    player->Stats().health.Regenerate(1e6f);
    const float before = health.CurrentValue();
    if (IsRooted(foe))
      player->Object().SetPosition(foe.Object().Position() - engine::Vector2{30, 0});
    for (int i = 0; i < frames && health.CurrentValue() >= before; ++i) Run(0.02);
    EXPECT_LT(health.CurrentValue(), before) << kind << " doesn't hit a hero who stands still";
  });
}

// The monster stands on ground that is two cells higher than the hero, as at the edge of a ditch.
// It must stay near the hero instead of walking away.
TEST_F(StandingHero, IsntLeftByMonstersThatStandTwoCellsHigher) {
  const engine::Template edge = engine::MakeTemplate(R"({"components": {
      "GroundCollider": {}, "Tilemap": {"map": {"legend": {"#": "locations/tiles/earth"},
                                                "rows": ["##########", "##########"]}}}})");
  edge.CreateAt({16, 0});
  ForEachFoe([this](MobCharacter& foe, const std::string& kind) {
    if (!foe.Object().GetInChildren<GroundMobInput>()) return;
    constexpr float stepBack = 130;
    constexpr int frames = 500;
    foe.Object().SetPosition({60, 60});
    float farthest = 0;
    for (int i = 0; i < frames; ++i) {
      Run(0.02);
      farthest = std::max(farthest, foe.Object().Position().x);
    }
    EXPECT_LT(farthest, stepBack) << kind << " walks away from a hero who stands two cells lower";
  });
}

// The hero stands at the edge of a ditch that is shallow enough to jump out of. Monsters in the
// ditch must jump out and attack the hero.
TEST_F(StandingHero, IsFollowedOutOfADitch) {
  const engine::Template ditch = engine::MakeTemplate(R"({"components": {
      "GroundCollider": {}, "Tilemap": {"map": {"legend": {"#": "locations/tiles/earth"},
                                                "rows": ["####   ####", "####   ####", "####   ####"]}}}})");
  for (const int depth : {32, 48}) {
    constexpr float floor = 48;
    engine::SceneObject& ground = ditch.CreateAt({-32, depth - floor});
    ForEachFoe([&](MobCharacter& foe, const std::string& kind) {
      if (!foe.Object().GetInChildren<GroundMobInput>() || IsRooted(foe)) return;
      constexpr int frames = 750;
      player->Object().SetPosition({12, depth + 20.0f});
      foe.Object().SetPosition({60, 24});
      player->Stats().health.Regenerate(1e6f);
      const Health& health = player->Stats().health;
      const float before = health.CurrentValue();
      for (int i = 0; i < frames && health.CurrentValue() >= before; ++i) Run(0.02);
      EXPECT_LT(health.CurrentValue(), before)
          << kind << " doesn't hit a hero who stands above its ditch, " << depth << " units deep";
    });
    ground.Destroy();
  }
}

// The hero stands on boards that are three cells above the ground, which is as high as characters
// can jump. Monsters must jump up and attack the hero.
TEST_F(StandingHero, IsFollowedOntoBoards) {
  const engine::Template boards = engine::MakeTemplate(R"({"components": {
      "GroundCollider": {"oneWay": true},
      "Tilemap": {"map": {"legend": {"=": "locations/tiles/boards"}, "rows": ["====="]}}}})");
  boards.CreateAt({-40, 32});
  ForEachFoe([this](MobCharacter& foe, const std::string& kind) {
    if (!foe.Object().GetInChildren<GroundMobInput>() || IsRooted(foe)) return;
    // Spiderlings are too small to see a hero that high up.
    if (foe.Object().name == "Spiderling") return;
    constexpr float stepBack = 130;
    constexpr int frames = 500;
    player->Object().SetPosition({0, 68});
    foe.Object().SetPosition({120, 24});
    player->Stats().health.Regenerate(1e6f);
    const Health& health = player->Stats().health;
    const float before = health.CurrentValue();
    float farthest = 0;
    for (int i = 0; i < frames && health.CurrentValue() >= before; ++i) {
      Run(0.02);
      farthest = std::max(farthest, std::abs(foe.Object().Position().x));
    }
    EXPECT_LT(farthest, stepBack) << kind << " walks away from a hero who stands on boards";
    EXPECT_LT(health.CurrentValue(), before) << kind << " doesn't hit a hero who stands on boards";
  });
}

// A yeti pounds the ground, and ice spikes rise on both sides of it. Afterwards it can't
// attack for a while. So it must pound only if the spikes can reach the hero.
TEST_F(StandingHero, IsPoundedOnlyWithinReachOfTheSpikes) {
  const engine::Template boards = engine::MakeTemplate(R"({"components": {
      "GroundCollider": {"oneWay": true},
      "Tilemap": {"map": {"legend": {"=": "locations/tiles/boards"}, "rows": ["===="]}}}})");
  Health& health = player->Stats().health;
  for (const float height : {0.0f, 32.0f, 48.0f}) {
    for (const float distance : {-150.0f, -110.0f, -60.0f, 60.0f, 110.0f, 150.0f}) {
      engine::SceneObject& ground = boards.CreateAt({distance - 32, height - 16});
      player->Object().SetPosition({distance, height + 20});
      auto& yeti = assets.Get<engine::Template>("characters/monsters/yeti")->CreateAt({0, 24});
      yeti.Find("Mind")->SetActive(false);
      Run(0.3);
      const engine::SceneObject& pound = *yeti.Find("Pound");
      const bool wouldPound = pound.Get<EfficiencyChecker>()->EfficientToUse();
      health.Regenerate(1e6f);
      ASSERT_TRUE(yeti.Get<MobCharacter>()->SkillCaster().TryCast(*pound.Get<Skill>()));
      Run(1.5);
      EXPECT_EQ(wouldPound, !IsFull(health))
          << "the hero is " << distance << " units away and " << height << " higher";
      yeti.Destroy();
      ground.Destroy();
      Run(0.5);
    }
  }
}

}  // namespace
}  // namespace game
