// Tests what happens in a location, and when the player enters or leaves it. The locations are
// small and exist only here.
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/PointerRouter.h"
#include "engine/content/Describe.h"
#include "engine/device/Files.h"
#include "engine/device/Input.h"
#include "engine/device/services/Services.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSystem.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/StatName.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/SaveSystem.h"
#include "game/core/SavedRecords.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/GameTime.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "game/presentation/widgets/fades/ScreenFade.h"
#include "game/world/interaction/Toucher.h"
#include "game/world/locations/LocationDifficulty.h"
#include "game/world/locations/LocationHooks.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/locations/LocationPassage.h"
#include "game/world/maps/LocationWindow.h"
#include "tests/game/world/PlacesTest.h"

namespace game {
namespace {

std::vector<std::string> order;
std::vector<int> levels;
std::vector<float> chances;

class Resident : public engine::Component,
                 public INeedLocationLevel,
                 public IHasDrop,
                 public IInitializable<Location&> {
 public:
  int rank = 0;
  int Order() const override { return rank; }
  void Initialize(Location&) override { order.push_back(std::to_string(rank)); }
  int LvlGroup() const override { return 0; }
  void SetLvl(int lvl) override { levels.push_back(lvl); }
  void AddDrop(const std::vector<Drop>& more) override {
    for (const Drop& each : more) chances.push_back(each.chance);
  }
  static void Describe(engine::Description<Resident>& d) { d.Field("rank", &Resident::rank); }
};
ENGINE_CLASS(Resident);

struct LocationTest : PlacesTest {};

// Spikes must do as much damage as the monsters of their location. The hero arrives on top of these
// spikes.
TEST_F(LocationTest, HasTrapsAsStrongAsItsMonsters) {
  AddPlace("pit", "'type': 'WildArea', 'lvls': {'min': 20, 'max': 40}", "'west'", "test/town",
           "east", R"(, {'name': 'Spikes', 'layer': 11, 'position': [84, 24], 'components': {
      'BoxCollider': {'size': [28, 12], 'offset': [16, 0], 'trigger': true},
      'PhysicalTrigger': {'collider': '.'},
      'OverlapBoxTrigger': {'size': [32, 16], 'offset': [16, 0]},
      'Spikes': {'physicalTrigger': '.', 'overlapTrigger': '.',
                 'zoneMarkerTemplate': 'test/marker'}}})");
  AddContent("test/easy", R"({'$class': 'LocationDifficulty', 'id': 'easy', 'name': 'Easy',
      'features': [{'type': 'EnemyStats', 'Per': 150}]})");
  AddContent("test/marker", R"({'active': false, 'components': {'SpriteRenderer': {},
      'ZoneMarker': {'spriteRenderer': '.'}}})");
  player->Stats().AddModifier(StatName::Health, 1e5f, ModifierType::Flat);
  LocationManager& manager = MakeManager("test/pit");
  ASSERT_EQ(Place(manager), "pit");
  world.Run(1);
  float once = 300 * 1.25f * 1.5f * LevelStat(30);
  constexpr float regenerated = 50;  // how much health the hero can regain meanwhile
  EXPECT_NEAR(LostHealth(*player), once, regenerated);
  world.Run(3.3);
  EXPECT_NEAR(LostHealth(*player), 2 * once, regenerated);
  // The hero now belongs to the side of the monsters, whom the spikes don't hurt.
  player->SetSide(Side::Wild);
  world.Run(4);
  EXPECT_NEAR(LostHealth(*player), 2 * once, regenerated);
}

// AntiCampingHazard hurts heroes who fight without moving. Armour and blocking don't help against
// it.
TEST_F(LocationTest, HurtsAHeroWhoFightsWithoutMoving) {
  AddContent("test/marker", R"({'active': false, 'components': {'SpriteRenderer': {},
      'ZoneMarker': {'spriteRenderer': '.'}}})");
  AddPlace("yard", "'type': 'WildArea'", "'west'", "test/town", "east", R"(,
      {'name': 'Rain', 'components': {'OverlapBoxTrigger': {'size': [36, 44], 'offset': [0, 22]},
        'AntiCampingHazard': {'overlapTrigger': '.', 'markerTemplate': 'test/marker', 'healthPer': 30,
                   'beginnersHealthPer': 10}}})");
  player->Stats().levels.SetLvl(30);
  player->Stats().AddModifier(StatName::Health, 1e5f, ModifierType::Flat);
  player->Stats().AddModifier(StatName::BlockRate, 1e6f, ModifierType::Flat);
  LocationManager& manager = MakeManager("test/yard");
  ASSERT_EQ(Place(manager), "yard");
  const Health& health = player->Stats().health;
  constexpr float regenerated = 300;  // how much health the hero can regain meanwhile
  HitResult stroke;
  stroke.attacker = player;
  stroke.target = player;  // any character would do
  auto strike = [&](int times, float step) {
    for (int i = 0; i < times; ++i) {
      player->AttackedSomeone(stroke);
      player->Object().SetPosition(player->Object().Position() + engine::Vector2{step, 0});
      world.Run(0.25);
    }
  };
  world.Run(5);
  strike(20, 7);
  EXPECT_EQ(LostHealth(*player), 0) << "resting heroes and moving fighters aren't hurt";
  player->Object().SetPosition({100, 30});
  world.Run(2);
  strike(1, 0);
  world.Run(4);
  EXPECT_EQ(LostHealth(*player), 0) << "a single attack doesn't start the hazard";
  strike(7, 0);
  EXPECT_EQ(LostHealth(*player), 0) << "the warning comes first";
  strike(4, 0);
  EXPECT_NEAR(LostHealth(*player), health.GetHealthPer(30), regenerated);
  strike(6, 0);
  player->Object().SetPosition({150, 30});
  world.Run(2);
  EXPECT_NEAR(LostHealth(*player), health.GetHealthPer(30), regenerated)
      << "the hero has left the marker in time";
  player->Stats().levels.SetLvl(20);
  const float before = LostHealth(*player);
  strike(11, 0);
  EXPECT_NEAR(LostHealth(*player) - before, health.GetHealthPer(20), regenerated)
      << "beginners lose less health";
  for (EffectKind safety : {EffectKind::EthernalFreezing, EffectKind::DamageImmunity}) {
    player->Effectable().TryApplyEffect(MakeEffect(safety, 3));
    const float lost = LostHealth(*player);
    strike(11, 0);
    EXPECT_LE(LostHealth(*player), lost) << "revived and frozen heroes can't be hurt";
    world.Run(1);
  }

  // The hazard must not hurt the hero in the pause between two rounds of a fight.
  files.EnemyHealthFormula = assets.Get<Formula<int>>("formulas/enemy_health");
  files.EnemyDamageFormula = assets.Get<Formula<int>>("formulas/enemy_damage");
  AddMonster();
  auto& last = *assets.Get<engine::Template>("test/mob")->CreateAt({180, 30}).Get<MobCharacter>();
  world.Run(5);
  const float between = LostHealth(*player);
  strike(4, 0);
  stroke.target = &last;
  last.Stats().health.AbsoluteKill();
  EXPECT_TRUE(last.Dead());
  strike(1, 0);
  world.Run(3);
  EXPECT_LE(LostHealth(*player), between);
}

TEST_F(LocationTest, InitializesItsObjects) {
  order.clear();
  levels.clear();
  chances.clear();
  AddPlace("village", "'type': 'WildArea', 'lvls': {'min': 10, 'max': 20}", "'west'", "test/town",
           "east", R"(,
      {'name': 'A', 'components': {'Resident': {'rank': 0}}},
      {'name': 'B', 'active': false, 'components': {'Resident': {'rank': 100}}},
      {'name': 'C', 'components': {'Resident': {'rank': -5}}},
      {'name': 'D', 'components': {'Resident': {'rank': 7}}},
      {'name': 'E', 'components': {'AddDrops': {'target': '../D', 'drops': [
        {'itemBase': 'items/resources/bone', 'chance': 30}]}}})");
  LocationManager& manager = MakeManager("test/village");
  ASSERT_EQ(Place(manager), "village");
  EXPECT_EQ(levels, (std::vector{10, 13, 15, 18}));
  EXPECT_EQ(order, (std::vector<std::string>{"100", "7", "0", "-5"}));
  EXPECT_EQ(chances, std::vector{30.0f});
  EXPECT_NEAR(player->Object().Position().x, 100, 1);
  EXPECT_FALSE(GameTime::IsPaused());
}

TEST_F(LocationTest, AppliesFeaturesAndDifficultyToItsMonsters) {
  files.EnemyHealthFormula = assets.Get<Formula<int>>("formulas/enemy_health");
  files.EnemyDamageFormula = assets.Get<Formula<int>>("formulas/enemy_damage");
  AddPlace("nest", "'type': 'WildArea'", "'west'", "test/town", "east", R"(,
      {'name': 'Rat', 'components': {'EnemyTargetSeeker': {'owner': '.'}, 'EnemyAttackManager': {},
        'MobCharacter': {'attackManager': '.', 'targetSeeker': '.', 'exp': 10}}},
      {'name': 'More', 'components': {'OnlyOnDifficulties': {'difficulties': 'test/daring'}}})");
  AddContent("test/daring", "{'$class': 'LocationDifficulties', 'difficulties': ['test/hard']}");
  LocationManager& manager = MakeManager();
  for (const auto& difficulty : Asset("nest").Difficulties()) {
    manager.LoadLocationAsync(Asset("nest"),
                              {.SelectedDifficulty = difficulty,
                               .AdditionalFeatures = {{LocationFeatureType::ExpGain, 250}}});
    world.Run(2);
    ASSERT_EQ(Place(manager), "nest");
    const engine::SceneObject& place = manager.CurrentLocation()->Object();
    EXPECT_EQ(place.GetInChildren<MobCharacter>()->Exp(), 25);
    EXPECT_EQ(place.Find("More")->IsActive(), difficulty->Id() == "hard");
  }
}

TEST_F(LocationTest, RealmsRestartWhereThePlayerQuit) {
  LocationManager* manager = &MakeManager();
  manager->LoadLocationAsync(Asset("realm"),
                             {.SelectedDifficulty = Asset("realm").Difficulties()[1]});
  world.Run(2);
  auto startAgain = [&] {
    manager->Object().Destroy();
    player->Object().SetPosition({0, 500});
    world.Frames(2);
    manager = &MakeManager();
  };
  player->Object().SetPosition({300, 50});
  manager->OnBeforeSceneUnloaded();
  startAgain();
  EXPECT_EQ(Place(*manager), "realm");
  EXPECT_EQ(manager->CurrentLocation()->Difficulty().Id(), "hard");
  EXPECT_NEAR(player->Object().Position().x, 300, 1);

  // The saved position comes from an older version of the location. There may be a wall now, so the
  // hero starts at the entrance.
  SaveObject(CharacterKey(player->Id(), "LastLocationData"),
             LastLocationData{"realm", "hard", 1, {300, 50}});
  startAgain();
  EXPECT_EQ(Place(*manager), "realm");
  EXPECT_NEAR(player->Object().Position().x, 100, 1);

  // The player quits while the hero is in the air beside the edge of the ground. Nobody could stand
  // there, so the hero starts at the entrance.
  player->Object().SetPosition({600, 50});
  manager->OnBeforeSceneUnloaded();
  startAgain();
  EXPECT_NEAR(player->Object().Position().x, 100, 1);

  player->Stats().health.AbsoluteKill();
  manager->OnBeforeSceneUnloaded();
  startAgain();
  EXPECT_EQ(Place(*manager), "town") << "dead heroes are revived in town";
}

// A realm is a location that keeps its state. After a restart there, the hero stands where the
// player quit, among monsters that are still there. So the hero must be protected for some seconds,
// even if a road stone was touched before.
TEST_F(LocationTest, HeroesAreProtectedAfterARestartInARealm) {
  LocationManager* manager = &MakeManager();
  manager->LoadLocationAsync(Asset("realm"),
                             {.SelectedDifficulty = Asset("realm").Difficulties()[0]});
  world.Run(2);
  Rest(*manager);
  for (int breaks = 0; breaks < 2; ++breaks) {
    player->Object().SetPosition({400, 50});
    manager->Object().Destroy();  // as after a kill of the game, nothing is saved
    world.Frames(2);
    manager = &MakeManager();
    ASSERT_EQ(Place(*manager), "realm");
    const HitData blow(100, DamageType::Physic, nullptr);
    const float lost = LostHealth(*player);
    player->Damageable()->TakeDamage(blow);
    EXPECT_LE(LostHealth(*player), lost);
    world.Run(5);
    player->Damageable()->TakeDamage(blow);
    EXPECT_GT(LostHealth(*player), lost);
  }
}

// A hero who has died is revived in town. On coming back to the location, the hero starts at the
// road stone (the checkpoint) that was touched last. That must also work if the game is killed
// before the revival or on the way to town.
TEST_F(LocationTest, AfterDyingHeroesReturnToTheLastRoadStone) {
  const auto makeManager = [this] {
    return engine::Ref(&MakeManager("test/town", "'test/realm', 'test/field'"));
  };
  auto manager = makeManager();
  for (const char* place : {"field", "realm"}) {
    SCOPED_TRACE(place);
    const auto comeBack = [&] {
      EXPECT_EQ(Place(*manager), "town");
      manager->LoadLocationAsync(Asset(place),
                                 {.SelectedDifficulty = Asset(place).Difficulties()[0]});
      world.Run(2);
      return player->Object().Position().x;
    };
    comeBack();
    Rest(*manager);
    enum class Killed { Never, BeforeHeGetsUp, OnHisWay };
    for (const Killed killed : {Killed::Never, Killed::BeforeHeGetsUp, Killed::OnHisWay}) {
      player->Object().SetPosition({400, 50});
      player->Stats().health.AbsoluteKill();
      if (killed != Killed::BeforeHeGetsUp) {
        manager->LoadLastRespawnLocation();
        player->Stats().health.Resurrect();
      }
      if (killed != Killed::Never) {
        manager->Object().Destroy();
        world.Frames(2);
        player->Stats().health.Resurrect();
        manager = makeManager();
      }
      world.Run(2);
      EXPECT_NEAR(comeBack(), 250, 1);
    }
    // The hero dies, and the player quits. That ends the visit, even if the player has watched a
    // video that revives the hero. So the next time, the hero starts at the entrance.
    player->Stats().health.AbsoluteKill();
    manager->OnBeforeSceneUnloaded();
    player->Stats().health.Resurrect();
    manager->LoadLastRespawnLocation();
    world.Run(2);
    EXPECT_NEAR(comeBack(), 100, 1);
    manager->LoadLastRespawnLocation();
    world.Run(2);
  }
}

// Only a realm keeps its state. After a restart in another location, monsters may be back where the
// hero stood when the player quit, and a gate may have closed. So the hero starts at the last road
// stone.
TEST_F(LocationTest, OtherLocationsRestartAtTheLastRoadStone) {
  for (const auto& [rested, guardianSlain, goesOnAt] :
       {std::tuple{false, false, 100}, {true, false, 250}, {true, true, 100}}) {
    LocationManager* manager = &MakeManager("test/town", "'test/field'");
    manager->LoadLocationAsync(Asset("field"),
                               {.SelectedDifficulty = Asset("field").Difficulties()[0]});
    world.Run(2);
    if (rested) Rest(*manager);
    player->Object().SetPosition({400, 50});
    manager->OnBeforeSceneUnloaded();
    // The game is killed now, so nothing is saved at its end. The death of the boss must be saved
    // at once.
    if (guardianSlain) manager->OnGuardianSlain();
    manager->Object().Destroy();
    world.Frames(2);
    manager = &MakeManager("test/town", "'test/field'");
    ASSERT_EQ(Place(*manager), "field");
    EXPECT_NEAR(player->Object().Position().x, goesOnAt, 1);
    manager->Object().Destroy();
    world.Frames(2);
  }
  // Older versions of the game saved the position of the road stone, even if the hero had died. The
  // hero must still start there.
  SaveSystem::SaveText(CharacterKey(player->Id(), "LastLocationData"),
                       R"({"lid":"field","ldid":")" + Asset("field").Difficulties()[0]->Id() +
                           R"(","lv":2,"cwp":{"x":300,"y":50},"rp":{"x":300,"y":50}})");
  MakeManager("test/town", "'test/field'");
  EXPECT_NEAR(player->Object().Position().x, 300, 1);
}

// The player may have paid a fee for the journey. So the game must save the hero's new location in
// the same frame as the payment.
TEST_F(LocationTest, AJourneyIsSavedWhenItIsPaid) {
  LocationManager* manager = &MakeManager();
  int paidIn = 0, savedIn = 0, frame = 0;
  auto isSaved = [this] {
    return LoadObject<LastLocationData>(CharacterKey(player->Id(), "LastLocationData")).lid ==
           "realm";
  };
  manager->LoadLocationAsync(Asset("realm"),
                             {.SelectedDifficulty = Asset("realm").Difficulties()[1],
                              .OnArrival = [&] { paidIn = frame; }});
  for (frame = 1; frame < 200; ++frame) {
    world.Frames(1);
    if (savedIn == 0 && isSaved()) savedIn = frame;
  }
  EXPECT_GT(paidIn, 0);
  EXPECT_EQ(savedIn, paidIn);
  // Act as if the game was killed: nothing is saved when the scene ends.
  player->Object().SetPosition({0, 500});
  MakeManager();
  EXPECT_EQ(Place(*LocationManager::Instance()), "realm");
  EXPECT_EQ(LocationManager::Instance()->CurrentLocation()->Difficulty().Id(), "hard");
}

TEST_F(LocationTest, HeroesArriveAtTheRightPassage) {
  LocationManager& manager = MakeManager();
  LocationLoadData loadData{.SelectedDifficulty = Asset("field").Difficulties()[1],
                            .LocationLoadFrom = &Asset("town")};
  manager.LoadLocationAsync(Asset("field"), loadData);
  // While one journey is going on, another one is ignored.
  manager.LoadLocationAsync(Asset("town"), loadData);
  EXPECT_TRUE(GameTime::IsPaused());
  world.Run(2);
  EXPECT_EQ(Place(manager), "field");
  EXPECT_EQ(manager.CurrentLocation()->Difficulty().Id(), "hard");
  // The hero arrives at the first passage that leads back to the town.
  EXPECT_NEAR(player->Object().Position().x, 60, 1);

  loadData.LocationLoadFrom = &Asset("field");
  loadData.PassageId = "east";
  manager.LoadLocationAsync(Asset("town"), loadData);
  world.Run(2);
  EXPECT_NEAR(player->Object().Position().x, 200, 1);

  loadData.CustomPosition = {300, 60};
  manager.LoadLocationAsync(Asset("field"), loadData);
  world.Run(2);
  EXPECT_NEAR(player->Object().Position().x, 300, 1);
}

TEST_F(LocationTest, ABrokenLocationLeadsBackToTheStart) {
  LocationManager& manager = MakeManager();
  manager.LoadLocationAsync(Asset("broken"),
                            {.SelectedDifficulty = Asset("broken").Difficulties()[0]});
  world.Run(2);
  EXPECT_EQ(Place(manager), "town");
  EXPECT_FALSE(GameTime::IsPaused());
  EXPECT_EQ(settings.GetString("LastRespawnLocationId" + player->Id()), "town");
}

TEST_F(LocationTest, LeavingInTheMiddleOfAJourneyUncoversTheScreen) {
  LocationManager& manager = MakeManager();
  manager.LoadLocationAsync(Asset("field"), {});
  world.Frames(3);
  engine::SceneObject& fade = SceneLoader::Instance()->ScreenFade().Object();
  ASSERT_TRUE(fade.IsActive());
  manager.Object().Destroy();
  world.Frames(2);
  EXPECT_FALSE(fade.IsActive());
}

TEST_F(LocationTest, RemembersVisitedLocations) {
  {
    LocationManager& manager = MakeManager();
    manager.UnlockLocationTeleportation(Asset("field"), false);
    manager.SetLocationLastDifficulty(Asset("field"), *Asset("field").Difficulties()[1]);
    manager.Object().Destroy();
    world.Frames(2);
  }
  LocationManager& manager = MakeManager("test/field");
  EXPECT_EQ(Place(manager), "town");  // where heroes are revived, not where new heroes start
  EXPECT_TRUE(manager.IsVisited(Asset("field")));
  EXPECT_FALSE(manager.IsVisited(Asset("town")));
  EXPECT_EQ(manager.GetLocationLastDifficulty(Asset("field")).Id(), "hard");
  EXPECT_EQ(manager.GetLocationLastDifficulty(Asset("town")).Id(), "easy");
}

// The hero touches a road stone while the disk is full. As soon as the disk has room, the game must
// save that this location was visited.
TEST_F(LocationTest, SavesVisitedLocationsOnceTheDiskHasRoom) {
  LocationManager& manager = MakeManager();
  const std::string key = "VisitedLocationIds" + player->Id();
  const std::filesystem::path file = folder.path / "saves" / (key + ".qvx");
  SaveSystem::Settings().SyncToDisk();  // now no thread uses the file any more
  std::filesystem::remove(file);
  std::filesystem::create_directories(file / "in the way");
  manager.UnlockLocationTeleportation(Asset("field"), false);
  SaveSystem::Settings().SyncToDisk();
  EXPECT_TRUE(manager.IsVisited(Asset("field")));
  EXPECT_TRUE(std::filesystem::is_directory(file));
  std::filesystem::remove_all(file);
  SaveSystem::Settings().SyncToDisk();
  EXPECT_THAT(LoadList<std::string>(key), testing::Contains("field"));
  EXPECT_TRUE(std::filesystem::is_regular_file(file));
}

TEST_F(LocationTest, HeroesRevivedInTheAirMoveToTheStart) {
  MakeManager();
  Health& health = player->Stats().health;
  world.Run(1);
  struct {
    engine::Vector2 diesAt;
    float getsUpAt;
  } cases[] = {{{150, 37}, 150}, {{150, 400}, 100}};
  for (auto [diesAt, getsUpAt] : cases) {
    player->Object().SetPosition(diesAt);
    world.Run(0.1);
    health.DealAbsoluteDamage(health.MaxValue());
    health.Resurrect();
    EXPECT_NEAR(player->Object().Position().x, getsUpAt, 1);
  }
  EXPECT_EQ(Camera2DFollow::Instance()->Object().Position(), player->Object().Position());
}

TEST_F(LocationTest, FallingOutOfTheWorldKillsHeroesAndRemovesLoot) {
  MakeManager();
  auto& coins = assets.Get<engine::Template>("loot/coins")->CreateAt({120, -80});
  auto& drop = assets.Get<engine::Template>("loot/drop")->CreateAt({180, -80});
  player->Object().SetPosition({150, -80});
  world.Run(0.5);
  EXPECT_TRUE(player->Dead());
  EXPECT_FALSE(coins.IsActive());
  EXPECT_FALSE(drop.IsActive());
}

TEST_F(LocationTest, APassageWithoutATargetThrows) {
  auto& passage = *Make(R"({'components': {'LocationPassage': {'bottomPoint': '.'}}, 'children': [
      {'components': {'WorldText': {}, 'PassageWindow': {
        'target': '..', 'NameText': '.', 'TypeText': '.', 'LvlText': '.'}}}]})")
                       .Get<LocationPassage>();
  EXPECT_THROW(passage.GetLocationAssetToLoad()->Id(), std::logic_error);
}

TEST_F(LocationTest, ThePlayerChoosesTheDifficulty) {
  AddContent("test/easy", R"({'$class': 'LocationDifficulty', 'id': 'easy', 'name': 'Easy',
      'features': [{'type': 'EnemyStats', 'Per': 100}]})");
  AddContent("test/hard", R"({'$class': 'LocationDifficulty', 'id': 'hard', 'name': 'Hard',
      'features': [{'type': 'EnemyStats', 'Per': 150}, {'type': 'DropQuality', 'Per': 100}]})");
  LocationManager& manager = MakeManager();
  auto button = [](const char* name) {
    return std::string("{'name': '") + name +
           "', 'components': {'Image': {}, 'DifficultyButton': {'image': '.', 'nameText': 'T'}},"
           "'children': [{'name': 'T', 'components': {'Label': {}}}]}";
  };
  auto& window = *Make(R"({'active': false, 'components': {'CanvasGroup': {}, 'UIAnimator': {},
      'LocationWindow': {'pauses': true, 'NameText': 'Name', 'TypeAndLvlText': 'Type',
        'LocationFeaturesText': 'Features', 'noteText': 'Note', 'difficultyButtons': ['A', 'B', 'C'],
        'dropPanel': 'Drops', 'entranceFeePanel': 'Fee'}}, 'children': [
      {'name': 'Fee', 'components': {'PriceLine': {}, 'EntranceFeePanel': {'priceLine': '.'}}},
      {'name': 'Drops', 'components': {'Button': {}, 'PageButtons': {
         'previousButton': '.', 'nextButton': '.', 'pageLabel': '../Name'},
         'TranslationsBook': {'pages': '.'}}},
      {'name': 'Name', 'components': {'Label': {}}}, {'name': 'Type', 'components': {'Label': {}}},
      {'name': 'Note', 'components': {'Label': {}}},
      {'name': 'Features', 'components': {'Label': {}}},)" +
                       button("A") + "," + button("B") + "," + button("C") + "]}")
                      .Get<LocationWindow>();
  std::string told;
  auto tell = [&told](bool travels) { told += travels ? "travels " : "stays "; };

  window.OpenPUW(Asset("town"), {}, "", tell);  // the hero is already there
  EXPECT_EQ(told, "travels ");
  EXPECT_FALSE(window.Object().IsActive());

  window.OpenPUW(Asset("field"), &Asset("town"), "", tell);
  EXPECT_TRUE(GameTime::IsPaused());
  EXPECT_EQ(window.Object().Find("Type")->Get<engine::Label>()->Text(),
            "WildArea / EnemiesLvl: <color=white>10-20</color>");
  EXPECT_FALSE(window.Object().Find("C")->IsActive());
  window.Close();
  EXPECT_EQ(told, "travels stays ");
  EXPECT_FALSE(GameTime::IsPaused());
  world.Run(1);

  window.OpenPUW(Asset("field"), &Asset("town"), "", tell);
  // The window must list only those features that differ from the usual values.
  const auto features = [&window] {
    return window.Object().Find("Features")->Get<engine::Label>()->Text();
  };
  EXPECT_EQ(features(), "NothingUnusual");
  window.Object().Find("B")->Get<DifficultyButton>()->OnClick();
  EXPECT_EQ(features(), "- EnemyStats: <color=white>150%</color> OfBaseValue");
  window.OnClick();
  world.Run(2);
  EXPECT_EQ(told, "travels stays travels ");
  EXPECT_EQ(Place(manager), "field");
  EXPECT_EQ(manager.CurrentLocation()->Difficulty().Id(), "hard");
  EXPECT_FALSE(GameTime::IsPaused());

  // A location that a map has opened is lost as soon as the hero leaves it. The window must say so.
  const auto note = [&window] {
    return window.Object().Find("Note")->Get<engine::Label>()->Text();
  };
  EXPECT_EQ(note(), "");
  const auto ofMap = LocationAsset::Create(Asset("field"));
  window.OpenPUW(*ofMap);
  EXPECT_EQ(note(), "LastsOneVisit");
  window.OnClick();
  world.Run(2);
  window.OpenPUW(Asset("field"));
  EXPECT_EQ(note(), "LostWhenLeft");
}

}  // namespace
}  // namespace game
