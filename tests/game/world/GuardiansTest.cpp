// The player has killed a boss and comes back to its location. Tests where the hero starts, and
// whether the boss is back.
#include "game/characters/actors/Damageable.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/core/SavedRecords.h"
#include "game/quests/QuestNote.h"
#include "game/world/interaction/LocalPassage.h"
#include "game/world/locations/LocationDifficulty.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/locations/RoadStone.h"
#include "game/world/spawners/VisualZoneEnemySpawner.h"
#include "tests/Templates.h"
#include "tests/game/RealGame.h"

namespace game {

struct GuardiansTest : RealGameTest {
  void Slay(const std::string& name) {
    auto& spawner = In<VisualZoneEnemySpawner>(name);
    spawner.Trigger();
    Run(3);
    ASSERT_FALSE(spawner.Living().empty());
    for (auto* guardian : spawner.Living()) {
      guardian->Object().Get<Damageable>()->AbsoluteKill();
    }
    Run(0.1);
  }
  bool IsThere(const std::string& name) {
    const auto* thing = LocationManager::Instance()->CurrentLocation()->Object().Find(name);
    return thing && thing->IsActive();
  }
  void Finish(const std::string& quest) {
    engine::MakeTemplate(R"({"components": {"QuestGift": {"quests": ["quests/)" + quest + "\"]}}}")
        .Create();
    Run(0.1);
  }
};

// Most bosses are back when the hero comes back. The hero must then start at the entrance, and not
// at the road stone (the checkpoint) in front of the boss. Otherwise players could kill the boss
// every minute.
TEST_F(GuardiansTest, AfterABossTheHeroStartsAtTheEntrance) {
  for (const auto& [place, guardian, comesBack] : {std::tuple{"field", "Ogre", true},
                                                   {"crypt", "Guardian", true},
                                                   {"workings", "Guardian", true},
                                                   {"oldwood", "Wyvern", false}}) {
    SCOPED_TRACE(place);
    Travel(place);
    auto& manager = *LocationManager::Instance();
    const auto goesOnWhereHeRested = [&] {
      const auto last =
          LoadObject<LastLocationData>(CharacterKey(player->Id(), "LastLocationData"));
      return last.visits.back().rs.has_value();
    };
    // RestAt must save at once, in case of a power cut.
    manager.RestAt(*app.world.scene.FindFirst<RoadStone>());
    EXPECT_TRUE(goesOnWhereHeRested());
    Slay(guardian);
    EXPECT_EQ(goesOnWhereHeRested(), !comesBack);
  }
}

// In oldwood, players who quit the game start again where they were. So the wyvern must stay dead,
// unless a quest needs her.
TEST_F(GuardiansTest, TheWyvernComesBackOnlyForAQuest) {
  assets.Get<engine::Template>("devtools/chapter_3")->Create();
  Run(0.5);
  Finish("ribbons");
  Travel("oldwood");
  EXPECT_TRUE(IsThere("Monsters/Wyvern"));
  EXPECT_TRUE(IsThere("WayOut"));
  EXPECT_FALSE(IsThere("ShortWay/Stones"));
  Slay("Wyvern");
  Travel("oldwood");
  EXPECT_FALSE(IsThere("Monsters/Wyvern"));
  EXPECT_FALSE(IsThere("WayOut")) << "without the wyvern, nothing would open this gate";

  ASSERT_TRUE(QuestNote::Of(*player).TryTakeOn(*assets.Get<QuestAsset>("quests/nest")));
  EXPECT_TRUE(IsThere("Monsters/Wyvern"));
  EXPECT_TRUE(IsThere("WayOut"));
  Slay("Wyvern");
  Finish("nest");
  Travel("oldwood");
  EXPECT_FALSE(IsThere("Monsters/Wyvern"));
  In<LocalPassage>("West").Interact(*player);
  Run(1);
  EXPECT_LT(Distance(player->Object().Position(), In<RoadStone>("HollowStone").Object().Position()),
            100);
}

// Heroes who have finished the story would kill these bosses within seconds, so the bosses have
// more health then. During the story they already need more than other monsters.
TEST_F(GuardiansTest, HaveEnoughHealthDuringTheStoryAndAfterIt) {
  const auto workings = assets.Get<LocationAsset>("locations/workings");
  LocationContent content = *assets.Get<LocationAsset>("locations/leaves");
  content.templateReference.key = "devtools/last_page/island";
  const auto lastPage = LocationAsset::Create(content);
  const std::map<std::string, LocationAsset*> places{{"Guardian", workings.Get()},
                                                     {"Drake", lastPage.get()}};
  const auto statsOf = [&](const std::string& guardian,
                           const std::string& difficulty) -> const Stats& {
    LocationManager::Instance()->LoadLocationAsync(
        *places.at(guardian), {.SelectedDifficulty = assets.Get<LocationDifficulty>(
                                   "locations/difficulties/" + difficulty)});
    Run(2);
    auto& spawner = In<VisualZoneEnemySpawner>(guardian);
    spawner.Trigger();
    Run(1);
    return spawner.Living().at(0)->Stats();
  };
  const auto healthOf = [&](const std::string& guardian, const std::string& difficulty) {
    return statsOf(guardian, difficulty).health.MaxValue();
  };
  const auto dangerOf = [&](const std::string& guardian, const std::string& difficulty) {
    const Stats& stats = statsOf(guardian, difficulty);
    const float getsThrough =
        1 - stats.GetResistPer(stats.levels.Lvl(), DamageType::Physic, 1) / 100;
    return stats.health.MaxValue() / getsThrough * stats.GetStatValue(StatName::MaxDamage);
  };
  player->Levels().SetLvl(42);
  // The health of each boss on the difficulty "deadly". There it is twice that of other monsters of
  // the same kind.
  std::map<std::string, float> deadly;
  for (const auto& [guardian, place] : places) {
    deadly[guardian] = healthOf(guardian, "deadly");
    for (const char* each : {"normal", "hard"}) {
      EXPECT_GT(healthOf(guardian, each), deadly[guardian] * 0.7f) << guardian << ", " << each;
    }
  }
  // From "normal" to "deadly", a boss becomes four times as dangerous, as if both its health and
  // its damage were doubled. In fact its health grows less, and its armour makes up for the rest.
  EXPECT_NEAR(dangerOf("Guardian", "deadly") / dangerOf("Guardian", "normal"), 4, 0.1)
      << "the fight must be longer than with other djinns, but not harder";
  assets.Get<engine::Template>("devtools/chapter_7")->Create();
  Run(1);
  ASSERT_TRUE(QuestNote::Of(*player).IsFinished(*assets.Get<QuestAsset>("quests/full_stop")));
  for (const auto& [guardian, place] : places) {
    for (const char* each : {"normal", "hard", "deadly"}) {
      EXPECT_GT(healthOf(guardian, each), deadly[guardian] * 1.4f) << guardian << ", " << each;
    }
  }
}

}  // namespace game
