// Tests doors, lifts, levers, barrels, boxes, and rooms with fights.
#include "engine/content/Describe.h"
#include "game/core/GameTimer.h"
#include "game/foundation/Dates.h"
#include "game/items/containers/PlayerItems.h"
#include "game/presentation/visuals/VisualTrigger.h"
#include "game/world/chests/BoxSpawner.h"
#include "game/world/chests/ChestScript.h"
#include "game/world/decorations/LocationDecorations.h"
#include "game/world/mechanisms/CrystalTotem.h"
#include "game/world/mechanisms/Door.h"
#include "game/world/mechanisms/Elevator.h"
#include "game/world/mechanisms/ExplosiveBarrel.h"
#include "game/world/mechanisms/Lever.h"
#include "game/world/scenery/Decorations.h"
#include "game/world/spawners/RoomEnemySpawner.h"
#include "tests/game/world/PlacesTest.h"

namespace game {
namespace {

// With this formula, monsters drop nothing.
class Nothing : public Formula<float> {
 public:
  float Evaluate(float) const override { return 0; }
};

// Builds small locations from JSON written in the tests and sends the hero to them. Enter adds a
// place and visits it; Visit returns to a place that was added before. Visiting builds the objects
// anew, so tests look them up again after each visit.
class Mechanisms : public PlacesTest {
 protected:
  Mechanisms() {
    itemFiles.EnemyGoldDropFormula = itemFiles.EnemyCrystalDropFormula =
        itemFiles.EnemyDropQualityFormula = &nothing;
  }

  // Creates a location that contains these objects, and moves the hero there.
  Location& Enter(const std::string& things, const std::string& fields = "'type': 'WildArea'",
                  const std::string& name = "yard") {
    // The objects are appended after a comma to a list in the place's JSON, so things must hold at
    // least one object, even if it is just {}.
    AddPlace(name, fields, "'west'", "test/town", "east", ", " + things);
    // The manager is created after the first place has been added, and later calls reuse it. That
    // lets one test travel between several places.
    if (!manager) manager = &MakeManager();
    return Visit(name);
  }
  Location& Visit(const std::string& name) {
    manager->LoadLocationAsync(Asset(name), {.SelectedDifficulty = Asset(name).Difficulties()[0]});
    // Loading is asynchronous. The two seconds let it finish before the name is checked and the
    // current location is returned.
    world.Run(2);
    EXPECT_EQ(Place(*manager), name);
    return *manager->CurrentLocation();
  }
  template <class T>
  static T& Find(Location& location) {
    // The result is dereferenced unchecked, so the location must contain a T. Where the component
    // may be missing, tests call GetInChildren themselves.
    return *location.Object().GetInChildren<T>(true);
  }
  void SetTime(std::int64_t seconds) {
    // The old timer goes first. The time is then saved under the current character's key before
    // Initialize is called, so that the new timer can start from it.
    if (timer) timer->Object().Destroy();
    SaveSystem::SaveTime(seconds, "GameTime" + CharacterDatabase::CurrentCharId());
    timer = &world.scene.Create("timer").Add<GameTimer>();
    timer->Initialize();
  }

  Nothing nothing;
  // Null until the first call of Enter, so Visit can't be called before that.
  LocationManager* manager = nullptr;
  GameTimer* timer = nullptr;
};

TEST_F(Mechanisms, ADoorBlocksAtOnceAndObeysTheLastCommand) {
  auto& object = Make(R"({'components': {'Door': {'visualBody': 'Leaf', 'physicalBody': 'Wall',
      'openedPoint': 'Open', 'closedPoint': 'Closed', 'speed': 100}}, 'children': [
      {'name': 'Open', 'position': [0, 50]}, {'name': 'Closed'}, {'name': 'Leaf'},
      {'name': 'Wall', 'components': {'BoxCollider': {},
        'Body': {'kind': 'Kinematic', 'gravityScale': 0}}}]})");
  auto& door = *object.Get<Door>();
  // The indices follow the order of the children in the JSON: Open, Closed, Leaf, Wall.
  const auto& leaf = *object.Children()[2];
  const auto& wall = *object.Children()[3];
  door.Open();
  world.Run(0.1);
  // The wall jumps to the opened point, while the visible leaf moves there at speed 100. After 0.1
  // seconds the leaf has risen by about 10 of 50, so the closing command below reaches a door that
  // is still opening.
  EXPECT_EQ(wall.Position().y, 50);
  EXPECT_LT(leaf.Position().y, 20);
  door.Close();
  world.Run(1);
  EXPECT_EQ(wall.Position().y, 0);
  EXPECT_NEAR(leaf.Position().y, 0, 1);
}

TEST_F(Mechanisms, ALeverThatWorksOnceIsNotOfferedAgain) {
  for (const bool once : {false, true}) {
    auto& object = Make(std::string("{'components': {'BoxCollider': {}, 'Lever': {'once': ") +
                        (once ? "true" : "false") + "}}}");
    object.Get<Lever>()->Switch();
    // A lever that can be used again keeps its collider enabled. One that works once loses it, so
    // it can't be found for another use.
    EXPECT_EQ(object.Get<engine::Collider>()->Enabled(), !once);
  }
}

TEST_F(Mechanisms, ALiftCarriesTheHeroAndCanTurnBack) {
  auto& object = Make(R"({'position': [600, 0], 'components': {'Elevator': {
      'startPoint': 'Bottom', 'endPoint': 'Top', 'platform': 'Platform'}}, 'children': [
      {'name': 'Bottom'}, {'name': 'Top', 'position': [0, 100]},
      {'name': 'Platform', 'components': {'BoxCollider': {'size': [60, 10]},
        'Body': {'kind': 'Kinematic', 'gravityScale': 0}}}]})");
  auto& lift = *object.Get<Elevator>();
  const auto& rider = MakeFighter({600, 30});
  // The hero's height is measured after he has dropped onto the platform. Otherwise the fall would
  // count as part of the ride.
  world.Run(0.5);
  const float above = rider.Object().Position().y;
  lift.SendDown();
  EXPECT_EQ(lift.CurrentState(), Elevator::State::None) << "the lift is already at the bottom";
  lift.Move();
  world.Run(2.4);
  // The ride takes more than 2.4 and at most 2.6 seconds.
  EXPECT_LT(lift.RelativePosition(), 1);
  world.Run(0.2);
  EXPECT_EQ(lift.RelativePosition(), 1);
  EXPECT_NEAR(rider.Object().Position().y, above + 100, 3);
  lift.Move();
  world.Run(1.5);
  EXPECT_NEAR(lift.RelativePosition(), 0.5, 0.02);
  // The lift is halfway down when it is told to move again. It must turn back and reach the top,
  // not finish its way down first.
  lift.Move();
  world.Run(1.7);
  EXPECT_EQ(lift.RelativePosition(), 1);
}

// Records who has killed the character.
struct Killer : engine::Tracked {
  // Subscribes to the death and then takes away all but 10 points of a full health bar, so that a
  // weak blow is enough to kill. With 100 points, the change is -90. The null killer keeps this
  // loss from being credited to anyone.
  explicit Killer(const Character& victim) {
    victim.Stats().health.DeathEvent.Add(this, &Killer::Note);
    victim.Stats().health.ChangeHealth(-victim.Stats().health.MaxValue() + 10, nullptr);
  }
  void Note(Character* killer) { known = killer; }
  // Has three states: empty while the victim lives, null if it died and nobody gets the credit,
  // and otherwise the killer.
  std::optional<const Character*> known;
};

// The hero has hit only the barrel. The barrel kills an enemy, who must still count as killed by
// the hero.
TEST_F(Mechanisms, ABarrelHurtsFriendsAndEnemies) {
  AddContent("test/blast", R"({'components': {'OverlapBoxTrigger': {'size': [100, 100]},
      'ExplosionV2': {'overlapTrigger': '.'}}})");
  Location& yard = Enter(R"({'name': 'Barrel', 'layer': 7, 'position': [300, 30], 'components': {
      'BoxCollider': {}, 'Body': {'gravityScale': 30, 'drag': 9}, 'ExplosiveBarrel': {'rigidbody': '.', 'spawnPoint': '.',
        'explosionTemplate': 'test/blast'}}})",
                         "'type': 'WildArea', 'lvls': {'min': 10, 'max': 10}");
  auto& barrel = Find<ExplosiveBarrel>(yard);
  const auto& foe = MakeFighter({310, 36}, Side::Wild);
  const auto& friendly = MakeFighter({290, 36}, Side::Ruvira);
  // Both fighters stand 10 units from the barrel, well inside the blast's box of 100 by 100.
  Killer ofFoe(foe), ofFriend(friendly);
  HitData fire(1, DamageType::Fire, player);
  EXPECT_TRUE(barrel.TakeDamage(fire));
  world.Run(0.9);
  EXPECT_TRUE(barrel.IsAlive());
  EXPECT_EQ(barrel.Object().Layer(), 7) << "further attacks must be able to hit the barrel";
  EXPECT_TRUE(barrel.TakeDamage(fire)) << "the second hit only pushes the barrel";
  // The barrel explodes between 0.9 and 1.3 seconds after the first hit. The second hit, at 0.9,
  // must not start the fuse again, or the barrel would still be there.
  world.Run(0.4);
  EXPECT_FALSE(barrel.IsAlive());
  EXPECT_FALSE(barrel.TakeDamage(fire));
  EXPECT_EQ(ofFoe.known, player);
  // An empty optional isn't equal to nullptr, so this also proves that the friend has died.
  EXPECT_EQ(ofFriend.known, nullptr);
}

// The first spikes belong to the monsters' side, and don't hurt monsters. The second spikes belong
// to no side. If a monster dies on them, that counts as the hero's kill. If a friend of the hero
// dies on them, it counts as nobody's kill.
TEST_F(Mechanisms, DeathsOnSpikesCountAsTheHerosKills) {
  AddContent("test/glow",
             "{'components': {'SpriteRenderer': {}, 'ZoneMarker': {'spriteRenderer': '.'}}}");
  AddContent("test/spikes", R"({'layer': 11, 'components': {
      'BoxCollider': {'size': [32, 16], 'trigger': true}, 'PhysicalTrigger': {'collider': '.'},
      'OverlapBoxTrigger': {'size': [32, 16]}, 'Spikes': {
        'physicalTrigger': '.', 'overlapTrigger': '.', 'zoneMarkerTemplate': 'test/glow'}}})");
  Enter(R"({'name': 'Things', 'children': [
      {'from': 'test/spikes', 'position': [200, 24]},
      {'from': 'test/spikes', 'position': [300, 24], 'components': {'Spikes': {'side': 'None'}}}]})",
        "'type': 'WildArea', 'lvls': {'min': 10, 'max': 10}");
  // The spikes are 32 wide. The first cover x from 184 to 216, with the spared monster on them.
  // The second cover 284 to 316, with both the foe at 292 and the friend at 308.
  const Killer ofSpared(MakeFighter({200, 36}, Side::Wild));
  const Killer ofFoe(MakeFighter({292, 36}, Side::Wild));
  const Killer ofFriend(MakeFighter({308, 36}, Side::Ruvira));
  world.Run(1);
  // Tests whether the optional is empty, so a death without a killer would fail here too.
  EXPECT_FALSE(ofSpared.known);
  EXPECT_EQ(ofFoe.known, player);
  EXPECT_EQ(ofFriend.known, nullptr);
}

TEST_F(Mechanisms, ASpawnedBarrelCanBeIgnitedAndPushed) {
  AddContent("test/blast", R"({'components': {'OverlapBoxTrigger': {'size': [100, 100]},
      'ExplosionV2': {'overlapTrigger': '.'}}})");
  AddContent("test/keg", R"({'layer': 7, 'components': {
      'BoxCollider': {}, 'Body': {'gravityScale': 30, 'drag': 9}, 'ExplosiveBarrel': {'rigidbody': '.', 'spawnPoint': '.',
        'explosionTemplate': 'test/blast', 'explosionDelay': 1}}})");
  Location& yard =
      Enter(R"({'name': 'Chute', 'position': [300, 30], 'components': {'GenericSpawner': {
      'obj': 'test/keg', 'parent': '.'}}})");
  Find<GenericSpawner>(yard).Spawn();
  // The keg can be found inside the yard because the spawner's parent is the chute itself.
  auto& keg = Find<ExplosiveBarrel>(yard);
  const auto& foe = MakeFighter({330, 36}, Side::Wild);
  keg.Ignite();
  world.Run(0.6);
  // The fuse lasts 1 second, and this hit comes at 0.6. The keg must survive until 0.8 and be gone
  // at 1.2. If the hit started the fuse again, it would last until 1.6.
  EXPECT_TRUE(keg.TakeDamage(HitData(1, DamageType::Fire, player)));
  world.Run(0.2);
  EXPECT_TRUE(keg.IsAlive()) << "fire doesn't shorten a fuse that burns";
  world.Run(0.4);
  EXPECT_FALSE(keg.IsAlive());
  EXPECT_GT(LostHealth(foe), 0);
}

// Keeps the levels in the order in which the monsters appear, so a test can compare the whole
// sequence.
class Levels : public engine::Tracked {
 public:
  void Note(MobCharacter& mob) { seen.push_back(mob.Lvl()); }
  std::vector<int> seen;
};

TEST_F(Mechanisms, MonstersOfARoomRiseInLevel) {
  AddMonster();
  const std::string room = R"({'name': 'Room', 'components': {'RoomEnemySpawner': {
      'AutoStart': false, 'SpawnPointsParent': 'Points', 'PortalTemplate': 'test/portal',
      'rounds': [)";
  const std::string rest = R"(]}}, 'children': [{'name': 'Points', 'children': [
      {'name': 'Point', 'position': [300, 30]}]}]})";
  struct Case {
    std::string rounds;
    std::vector<int> levels;
  };
  // This text closes the round that a case begins, so each case supplies just the amount. The last
  // case writes its round in full, because it needs a chance of 0.
  const std::string mob = "'enemyStructs': [{'Enemy': 'test/mob'}]}";
  // In the first case the levels match 20 + 5 * i / 4, rounded: 20, 21.25, 22.5 and 23.75 become
  // 20, 21, 23 and 24. In the second case an amount of 0 still yields one monster, and the second
  // round starts at 20 again. In the third, a chance of 0 yields none.
  for (const auto& [rounds, levels] :
       {Case{"{'amount': 4, " + mob, {20, 21, 23, 24}},
        Case{"{'amount': 1, " + mob + ", {'amount': 0, " + mob, {20, 20}},
        Case{"{'amount': 3, 'enemyStructs': [{'Enemy': 'test/mob', 'Chance': 0}]}", {}}}) {
    // The number of expected levels makes the names differ: hall4, hall2 and hall0. Each case
    // therefore gets a location of its own.
    Location& yard = Enter(room + rounds + rest, "'type': 'Arena', 'lvls': {'min': 20, 'max': 25}",
                           "hall" + std::to_string(levels.size()));
    auto& spawner = Find<RoomEnemySpawner>(yard);
    Levels seen;
    spawner.EnemySpawnedEvent.Add(&seen, &Levels::Note);
    spawner.Trigger();
    // The second call must not start the fight again, or more monsters would appear than expected.
    spawner.Trigger();
    world.Run(8);
    EXPECT_EQ(seen.seen, levels) << rounds;
    const int left = spawner.Left();
    auto& guest = *assets.Get<engine::Template>("test/mob")->Create().Get<MobCharacter>();
    spawner.AddEnemyCount(guest);
    // The guest wasn't created by the spawner, but once added it counts like the others until it
    // dies. The comparison is with the earlier count, because monsters of the rounds may still be
    // counted.
    EXPECT_EQ(spawner.Left(), left + 1);
    guest.Stats().health.ChangeHealth(-guest.Stats().health.MaxValue(), nullptr);
    EXPECT_EQ(spawner.Left(), left);
  }
}

TEST_F(Mechanisms, RainBeginsAtOnceOrGradually) {
  AddContent("test/cloud", R"({'components': {
      'ParticleSystem': {'radius': [80, 0]}, 'WeatherParticles': {'particleSystem': '.'}}})");
  for (const bool atOnce : {true, false}) {
    const auto& yard = Enter(std::string("{'name': 'Rain', 'components': {'WeatherController': {") +
                                 (atOnce ? "" : "'enabled': false, ") +
                                 "'ground': '^Location/Ground', 'template': 'test/cloud'}}}",
                             "'type': 'WildArea'", atOnce ? "wet" : "dry");
    auto& rain = *yard.Object().Find("Rain");
    const std::size_t needed = 3;  // each cloud covers 160 of the 480 units of ground
    EXPECT_EQ(rain.Children().size(), atOnce ? needed : 0);
    if (atOnce) continue;
    // The controller is the object's only component, so index 0 finds it. Its method is called by
    // name through the class description, with a null argument.
    const auto* known = engine::ClassOf(*rain.Components()[0]);
    known->info()
        .Method("SpawnParticlesAsync")
        ->call(known->cast(rain.Components()[0].get()), nullptr);
    world.Run(0.5);
    // The first cloud appears within half a second and the other two follow later, which is what
    // makes this rain gradual.
    EXPECT_EQ(rain.Children().size(), 1u);
    world.Run(5);
    EXPECT_EQ(rain.Children().size(), needed);
  }
}

TEST_F(Mechanisms, AChestSpawnerPlacesOneBoxWhenItIsSeen) {
  AddContent("test/box", R"({'components': {'BoxCollider': {}, 'Body': {'gravityScale': 0},
      'ChestScript': {'id': 'box', 'rb': '.', 'col': '.'}}})");
  // The spawner is far from the hero, at x 3000, so that nothing appears before the test reports
  // it as visible. No content is added under the name test/no_place; its chance of 0 means that it
  // must not be needed.
  Location& yard = Enter(R"({'name': 'Boxes', 'position': [3000, 60], 'components': {
      'SpriteRenderer': {}, 'VisualTrigger': {}, 'ChestSpawner': {'visualTrigger': '.',
        'SpawnPoint': '.', 'SpawnObjects': [{'ObjectToSpawn': 'test/box'},
                                            {'ObjectToSpawn': 'test/no_place', 'Chance': 0}]}}})",
                         "'type': 'WildArea'");
  EXPECT_TRUE(yard.Object().GetAllInChildren<ChestScript>().empty());
  for (int i = 0; i < 2; ++i) Find<VisualTrigger>(yard).BecameVisible();
  const auto boxes = yard.Object().GetAllInChildren<ChestScript>();
  ASSERT_EQ(boxes.size(), 1u);
  EXPECT_EQ(boxes[0]->Position(), engine::Vector2(3000, 60));
}

// Boxes must stay the same, no matter how often the player leaves the location and comes back.
TEST_F(Mechanisms, BoxesKeepTheirPositionsUntilTheyAreReplaced) {
  AddContent("test/boxes", R"({'children': [
      {'name': 'A', 'position': [2.5, 0], 'components': {'BoxCollider': {},
        'Body': {'gravityScale': 0}, 'ChestScript': {'id': 'a', 'rb': '.', 'col': '.'}}},
      {'name': 'B', 'position': [40, 0], 'components': {'BoxCollider': {},
        'Body': {'gravityScale': 0}, 'ChestScript': {'id': 'b', 'rb': '.', 'col': '.'}}}]})");
  SetTime(1000);
  Enter(R"({'name': 'Boxes', 'position': [300, 60], 'components': {
      'SpriteRenderer': {}, 'VisualTrigger': {}, 'BoxSpawner': {'id': 'boxes', 'visualTrigger': '.',
        'spawnPoint': '.', 'weightablePrerabs': [{'element': 'test/boxes'}]}}})",
        "'type': 'Realm'");
  // Imitates the spawner coming into view and returns the boxes that exist afterwards. The spawner
  // is looked up on each call, because the location may have been loaded again.
  auto look = [this] {
    auto& spawner = Find<BoxSpawner>(*manager->CurrentLocation());
    auto& trigger = *spawner.Object().Get<VisualTrigger>();
    trigger.BecameVisibleStart();
    trigger.BecameVisible();
    world.Run(0.1);
    return spawner.Object().GetAllInChildren<ChestScript>();
  };
  auto boxes = look();
  ASSERT_EQ(boxes.size(), 2U);
  // Three visits reveal an error that grows with each saving and loading, such as an offset that
  // is added again. The fraction in 302.5 would also reveal rounding.
  for (int visit = 0; visit < 3; ++visit) {
    Visit("town");
    Visit("yard");
    boxes = look();
    ASSERT_EQ(boxes.size(), 2U);
    EXPECT_FLOAT_EQ(boxes[0]->Position().x, 302.5f);
    EXPECT_FLOAT_EQ(boxes[1]->Position().x, 340);
  }
  // Three hits break box B. It must then stay away on later visits, while box A keeps its place.
  for (int i = 0; i < 3; ++i) boxes[1]->TakeDamage(HitData(1, DamageType::Physic, player));
  for (int visit = 0; visit < 3; ++visit) {
    Visit("town");
    Visit("yard");
    boxes = look();
    ASSERT_EQ(boxes.size(), 1U) << "the other one is broken";
    EXPECT_FLOAT_EQ(boxes[0]->Position().x, 302.5f);
  }
  Visit("town");
  // The clock goes from 1000 to 1200. Leaving and coming back didn't restore the broken box; the
  // time that has passed does.
  SetTime(1200);
  Visit("yard");
  EXPECT_EQ(look().size(), 2U);
}

TEST_F(Mechanisms, DecorationsAreUnlockedForOneLocationOnly) {
  // Makes a tree with the id first and a star with the next id, which requires the tree. The yard
  // gets ids 1 and 2, the grove 7 and 8.
  auto set = [](int first) {
    const std::string a = std::to_string(first), b = std::to_string(first + 1);
    return "{'name': 'Set', 'components': {'LocationDecorations': {'cameraPoint': 'Eye'}}, "
           "'children': [{'name': 'Eye', 'active': false}, "
           "{'name': 'Tree', 'components': {'DecorationEntry': {'id': " +
           a +
           "}}}, "
           "{'name': 'Star', 'components': {'DecorationEntry': {'id': " +
           b + ", 'requiredEntries': ['../Tree']}}}]}";
  };
  AddPlace("grove", "'type': 'WildArea'", "'west'", "test/town", "east", ", " + set(7));
  player->Object().Add<PlayerItems>().Join(*player);
  auto entries = [this](const std::string& name) {
    return Find<LocationDecorations>(Visit(name)).DecorationEntries();
  };
  // The argument is the position in the current location's list, not the id. So 0 is the tree and
  // 1 the star in both places.
  auto buy = [this](int entry) {
    auto& decorations = Find<LocationDecorations>(*manager->CurrentLocation());
    return decorations.TryUnlock(*decorations.DecorationEntries()[static_cast<size_t>(entry)],
                                 *player);
  };
  Enter(set(1));
  EXPECT_FALSE(buy(1)) << "the star needs the tree";
  EXPECT_TRUE(buy(0));
  EXPECT_TRUE(buy(1));
  // Called for the journey to the grove; the returned entries aren't needed.
  entries("grove");
  EXPECT_TRUE(buy(0));
  const auto here = entries("yard");
  EXPECT_TRUE(here[0]->Unlocked() && here[1]->Unlocked());
  const auto there = entries("grove");
  EXPECT_TRUE(there[0]->Unlocked());
  // The star of the yard has the same position in its list as this one. It stays locked here
  // because unlocking one location's entry must not affect another's.
  EXPECT_FALSE(there[1]->Unlocked());
}

TEST_F(Mechanisms, FountainsHaveACooldown) {
  AddContent("test/totem", R"({'components': {'SpriteRenderer': {}, 'BoxCollider': {},
      'CrystalTotem': {'name': 'Fountain', 'collider': '.', 'spawnPoint': '.',
        'effectSpriteRenderer': '.'}}})");
  Location& yard = Enter(R"({'name': 'Fountains', 'components': {'SpawnPointsHolder': {},
      'CrystalTotemSpawner': {'spawnChance': 100, 'spawnOnInitialize': false, 'pointsHolder': '.',
        'crystalTotemReference': 'test/totem'}},
      'children': [{'position': [300, 30]}, {'position': [400, 30]}]})");
  auto& spawner = Find<CrystalTotemSpawner>(yard);
  auto count = [&] {
    world.Run(0.2);
    return spawner.Object().GetAllInChildren<CrystalTotem>().size();
  };
  // The cooldown lies between 500 and 601 seconds. The chance of 100 rules out bad luck, and no
  // fountain appears on loading, so the counts depend on TrySpawn alone.
  SaveSystem::SaveTime(CurrentTime() - 500, "LastCrystalTotemUsedTime");
  spawner.TrySpawn();
  EXPECT_EQ(count(), 0U);
  SaveSystem::SaveTime(CurrentTime() - 601, "LastCrystalTotemUsedTime");
  spawner.TrySpawn();
  EXPECT_EQ(count(), 1U);
  // The saved time lies in the future, because the clock was ahead when the time was saved. A
  // fountain must still appear.
  SaveSystem::SaveTime(CurrentTime() + 1'000'000, "LastCrystalTotemUsedTime");
  // The time since the last use is negative here, about -1,000,000 seconds, so merely comparing it
  // with the cooldown would block fountains for days. The second spawn point leaves room for this
  // fountain.
  spawner.TrySpawn();
  EXPECT_EQ(count(), 2U);
  world.Run(2);
  EXPECT_EQ(count(), 2U) << "fountains must stay";
}

// Takes a free spawn point of its location.
class Settler : public engine::Component, public IInitializable<Location&, SpawnPointsHolder&> {
 public:
  void Initialize(Location& place, SpawnPointsHolder& holder) override {
    // Asks for one point. If none is free, the list is empty and the settler notes that it lives
    // nowhere, which lets the test see how points are handed out.
    const auto points = holder.GetPoints(1);
    livesAt = place.Asset().Id() + (points.empty() ? " nowhere" : " " + points[0]->name);
  }
  static void Describe(engine::Description<Settler>&) {}

  std::string livesAt;
};
ENGINE_CLASS(Settler);

// Raises an event with a location.
class Herald : public engine::Component {
 public:
  engine::AuthoredEvent<Location&> event;
  static void Describe(engine::Description<Herald>& d) { d.Field("event", &Herald::event); }
};
ENGINE_CLASS(Herald);

TEST_F(Mechanisms, SpawnersCanBeCreatedInALocation) {
  AddContent("test/settler", "{'components': {'Settler': {}}}");
  Location& yard = Enter(R"({'name': 'Free', 'position': [50, 20],
      'components': {'SpawnPointsHolder': {}}, 'children': [{'name': 'corner'}]})");
  // The herald stands outside the yard. Its event is bound to TrySpawn in the JSON, so the spawner
  // learns the location from the event's argument.
  auto& herald = *Make(R"({'components': {
      'Herald': {'event': [{'on': '.:RandomSpawnersSpawner', 'call': 'TrySpawn'}]},
      'RandomSpawnersSpawner': {'spawners': ['test/settler', 'test/settler']}}})")
                      .Get<Herald>();
  herald.event(yard);
  std::string lives;
  for (const auto* each : Find<SpawnPointsHolder>(yard).Object().GetAllInChildren<Settler>()) {
    EXPECT_EQ(each->Object().Position(), (engine::Vector2{50, 20}));
    lives += each->livesAt + ", ";
  }
  // The yard has one point and two settlers. The first takes the corner, and the second must find
  // it used up. Both are still created, at the position of the holder.
  EXPECT_EQ(lives, "yard corner, yard nowhere, ");
  Location& bare = Enter("{}", "'type': 'WildArea'", "bare");
  herald.event(bare);
  // This location has no SpawnPointsHolder, so nothing may be created, and the call must not fail.
  EXPECT_FALSE(bare.Object().GetInChildren<Settler>());
}

}  // namespace
}  // namespace game
