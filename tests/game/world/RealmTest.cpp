// Tests objects that can be used up, and come back after a cooldown.
#include "engine/content/Describe.h"
#include "game/core/GameTimer.h"
#include "game/core/SaveSystem.h"
#include "game/world/locations/LocationHooks.h"
#include "game/world/locations/RealmEntity.h"
#include "tests/game/world/PlacesTest.h"

namespace game {
namespace {

// Checks which events a used object raises when its location is entered again, by collecting words
// in this string and comparing the whole text. AddEntity defines the location "grove" with a herb
// whose events call an Ear, Enter travels there and back, and SetTime moves the game clock between
// visits. The string outlives a single test, so the fixture clears it, and tests clear it again
// just before the visit that they check.
std::string heard;

// Each call appends one word and a space, so a comparison shows the order of the calls as well as
// their number.
class Ear : public engine::Component, public IInitializable<Location&> {
 public:
  void Unused() { heard += "unused "; }
  void Used() { heard += "used "; }
  void Over() { heard += "over "; }
  void Initialize(Location&) override { heard += "there "; }
  static void Describe(engine::Description<Ear>& d) {
    // The 'call' entries in AddEntity refer to these names.
    d.Method("Unused", &Ear::Unused).Method("Used", &Ear::Used).Method("Over", &Ear::Over);
  }
};
ENGINE_CLASS(Ear);

// An object with a state that is saved. It raises no event when the state changes.
class Silent : public engine::Component, public ISavableEntity<DefaultTimeData> {
 public:
  std::int64_t time = 0;
  // The id is the same for every instance, so the object of a later visit receives the state that
  // an earlier one left.
  std::string Id() const override { return "silent"; }
  DefaultTimeData GetState() const override { return {time}; }
  void RestoreState(const DefaultTimeData& state) override { time = state.t; }
  static void Describe(engine::Description<Silent>&) {}
};
ENGINE_CLASS(Silent);

class RealmTest : public PlacesTest {
 protected:
  RealmTest() {
    heard.clear();
    // Needs the hero that the base class has selected, because the time is saved under the hero's
    // id.
    SetTime(1000);
  }

  void SetTime(std::int64_t seconds) {
    // A running timer can't be moved, so it is replaced. The new time must be saved before
    // Initialize, so that the new timer starts from it.
    if (timer) timer->Object().Destroy();
    SaveSystem::SaveTime(seconds, "GameTime" + CharacterDatabase::CurrentCharId());
    timer = &world.scene.Create("timer").Add<GameTimer>();
    timer->Initialize();
  }
  // The cooldown is text because it goes into the content as written, even a value such as
  // "3.40282346e38".
  void AddEntity(const std::string& cooldown) {
    AddContent("test/cooldown", "{'$class': 'FloatValue', 'value': " + cooldown + "}");
    AddPlace("grove", "'type': 'Realm'", "'west'", "test/town", "east", R"(,
        {'name': 'Herb', 'components': {'Ear': {}, 'RealmEntity': {'id': 'herb',
          'cooldownDuration': 'test/cooldown',
          'initializedUnused': [{'on': '.:Ear', 'call': 'Unused'}],
          'initializedUsed': [{'on': '.:Ear', 'call': 'Used'}],
          'cooldownEnded': [{'on': '.:Ear', 'call': 'Over'}]}}})");
  }
  void Enter(LocationManager& manager, const std::string& name) {
    manager.LoadLocationAsync(Asset(name), {.SelectedDifficulty = Asset(name).Difficulties()[0]});
    world.Run(2);
    // A failed ASSERT leaves only this function, and the calling test goes on.
    ASSERT_EQ(Place(manager), name);
  }
  // Look the herb up again after each journey, since every visit creates new objects.
  static RealmEntity& Herb(LocationManager& manager) {
    return *manager.CurrentLocation()->Object().GetInChildren<RealmEntity>();
  }

  GameTimer* timer = nullptr;
};

TEST_F(RealmTest, UsedObjectsComeBackAfterTheirCooldown) {
  AddEntity("600.9");
  auto& manager = MakeManager();
  Enter(manager, "grove");
  Herb(manager).StartCooldown();
  Enter(manager, "town");
  heard.clear();
  // When the player enters the location, the cooldown has some seconds left. It ends while the
  // player is there.
  SetTime(1595);
  Enter(manager, "grove");
  // The clock began at 1000 and ran for about 4 seconds before the cooldown started, so it ends
  // near 1605. Now it is about 1597, and the 10 seconds below pass the end. The herb first reports
  // "unused", then its saved state.
  EXPECT_EQ(heard, "there unused used ");
  world.Run(10);
  EXPECT_EQ(heard, "there unused used over ");
  // This time, the cooldown of 600.9 seconds is over before the player enters the location.
  Herb(manager).StartCooldown();
  const std::int64_t started = GameTimer::CurrentTime();
  Enter(manager, "town");
  heard.clear();
  // 601 is the first whole number of seconds above 600.9.
  SetTime(started + 601);
  Enter(manager, "grove");
  EXPECT_EQ(heard, "there unused unused ");
}

TEST_F(RealmTest, DestroyedObjectsKeepTheirLastState) {
  AddEntity("600");
  auto& manager = MakeManager();
  Enter(manager, "grove");
  Herb(manager).StartCooldown();
  Enter(manager, "town");
  Enter(manager, "grove");
  Herb(manager).Object().Destroy();
  // Lets the destruction finish before the hero leaves, so the herb is gone when the location is
  // left.
  world.Run(0.1);
  Enter(manager, "town");
  heard.clear();
  Enter(manager, "grove");
  EXPECT_EQ(heard, "there unused used ");
}

TEST_F(RealmTest, StatesAreSavedWhenThePlayerQuits) {
  AddPlace("grove", "'type': 'Realm'", "'west'", "test/town", "east",
           ", {'name': 'Hole', 'components': {'Silent': {}}}");
  auto* manager = &MakeManager("test/town", "'test/grove'");
  Enter(*manager, "grove");
  // Captures the pointer by reference, so after the restart it searches the new manager's
  // location.
  auto hole = [&] { return manager->CurrentLocation()->Object().GetInChildren<Silent>(); };
  hole()->time = 77;
  // Must come while the location still exists. Silent raises no event, so this call is the
  // occasion to save the 77.
  SceneLoader::TellBeforeSceneUnloaded();
  world.Frames(2);
  manager->CurrentLocation()->Object().Destroy();
  manager->Object().Destroy();
  world.Frames(2);
  manager = &MakeManager("test/town", "'test/grove'");
  // The start location is town, but the hero goes on in grove because it is listed as a realm.
  ASSERT_EQ(Place(*manager), "grove");
  EXPECT_EQ(hole()->time, 77);
}

TEST_F(RealmTest, ObjectsWithEndlessCooldownNeverComeBack) {
  // This is the largest float. Even the 2'000'000'000 seconds set below, about 63 years, are far
  // from reaching it.
  AddEntity("3.40282346e38");
  auto& manager = MakeManager();
  Enter(manager, "grove");
  Herb(manager).StartCooldown();
  world.Run(5);
  EXPECT_EQ(heard.find("over"), std::string::npos);
  Enter(manager, "town");
  SetTime(2'000'000'000);
  heard.clear();
  Enter(manager, "grove");
  EXPECT_EQ(heard, "there unused used ");
}

TEST_F(RealmTest, SpawnedObjectsAreInitializedOnce) {
  AddContent("test/barrel", "{'name': 'Barrel', 'components': {'Ear': {}}}");
  AddPlace("yard", "'type': 'WildArea'", "'west'", "test/town", "east", R"(,
      {'name': 'Barrels', 'components': {'SpawnPointsHolder': {}, 'GenericObjectSpawner': {
         'spawnChance': 100, 'spawnAmountMin': 2, 'spawnAmountMax': 2, 'pointsHolder': '.',
         'weightables': [{'weight': 1, 'element': 'test/barrel'}]}},
       'children': [{'position': [80, 20]}, {'position': [120, 20]}, {'position': [160, 20]}]})");
  // Minimum and maximum are both 2, so two barrels appear at the three points. One word from each
  // is expected; a second initialization would add more.
  Enter(MakeManager(), "yard");
  EXPECT_EQ(heard, "there there ");
}

}  // namespace
}  // namespace game
