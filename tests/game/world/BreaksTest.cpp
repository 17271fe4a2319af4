// The player quits the game in a location, the game is killed there, or the hero dies there. Tests
// what the player finds after coming back.
#include "engine/device/DateTime.h"
#include "engine/graphics/Sprite.h"
#include "game/characters/actors/Damageable.h"
#include "game/core/GameTimer.h"
#include "game/core/RealTime.h"
#include "game/core/SavedRecords.h"
#include "game/loot/DropManager.h"
#include "game/loot/GroundLoot.h"
#include "game/loot/pickups/ItemDropHolder.h"
#include "game/presentation/visuals/VisualTrigger.h"
#include "game/ui/windows/DeathWindows.h"
#include "game/world/chests/BoxSpawner.h"
#include "game/world/chests/Chest.h"
#include "game/world/chests/ChestScript.h"
#include "game/world/locations/Location.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/locations/RoadStone.h"
#include "game/world/resources/WorldResource.h"
#include "game/world/spawners/ObjectSpawners.h"
#include "game/world/spawners/RoomEnemySpawner.h"
#include "game/world/spawners/VisualZoneEnemySpawner.h"
#include "tests/game/RealGame.h"

namespace game {
namespace {

class Breaks : public RealGameTest {
 protected:
  // Restarts the game. If it was killed, the next start finds only what was saved before this call.
  void GoOn(bool isKilled) {
    Run(0.1);
    std::map<std::string, std::string> saved;
    const std::string folder = CharacterKey(player->Id(), "");
    for (const std::string& key : SaveSystem::KeysBelow(folder)) saved[key] = LoadAsItIs(key);
    ASSERT_FALSE(saved.empty());
    SceneLoader::Instance()->LoadMenu();
    while (Player::Current()) app.Frame(0.02, false);
    Run(1);
    for (const auto& [key, text] : saved) {
      if (isKilled) SaveSystem::SaveText(key, text);
    }
    SceneLoader::Instance()->LoadGame();
    while (!LocationManager::Instance() || !LocationManager::Instance()->CurrentLocation()) {
      Run(0.02);
    }
    Run(1);
    player = Player::Current();
    // The restart has interrupted the opening of the story, so the story begins again. Skip it.
    for (auto* story : app.world.scene.FindAll<CutscenePlayer>()) story->Object().SetActive(false);
  }
  void WakeInTown() {
    player->Stats().health.AbsoluteKill();
    while (!app.world.scene.FindFirst<GameOverScript>()) Run(0.5);
    app.world.scene.FindFirst<GameOverScript>()->ReviveInTown();
    Run(2);
    ASSERT_EQ(LocationManager::Instance()->CurrentLocation()->Asset().Id(), "larkmoor");
  }
  bool LooksOpen(const std::string& chest) {
    return In<Chest>(chest).InteractableData().Icon->key == "prop/chest_open";
  }
  engine::SceneObject* Find(const std::string& thing) {
    return LocationManager::Instance()->CurrentLocation()->Object().Find(thing);
  }
  // Returns the crates of this group that aren't broken yet. Crates are created when their group
  // comes into view. So this function first acts as if the group had become visible.
  std::vector<ChestScript*> Boxes(const std::string& crates) {
    auto& seen = In<VisualTrigger>(crates);
    seen.BecameVisibleStart();
    seen.BecameVisible();
    Run(0.1);
    std::vector<ChestScript*> boxes =
        In<BoxSpawner>(crates).Object().GetAllInChildren<ChestScript>();
    std::erase_if(boxes, [](ChestScript* each) { return !each->IsAlive(); });
    return boxes;
  }
  void Smash(ChestScript& box) {
    while (box.IsAlive()) box.TakeDamage(HitData(1, DamageType::Physic, player));
  }
  // Returns the gold in the wallet and on the ground.
  int Gold() {
    int gold = PlayerItems::Of(*player).Wallet().Gold();
    for (const LootPile& pile : GroundLoot::All()) {
      if (!pile.item && pile.currency == CurrencyType::Gold) gold += pile.amount;
    }
    return gold;
  }
  // Returns how many items lie this close to the hero. Money isn't counted, because it flies to the
  // hero by itself.
  long ThingsWithin(float distance) {
    return std::ranges::count_if(app.world.scene.FindAll<ItemDropHolder>(), [&](const auto* each) {
      return Distance(each->Object().Position(), player->Object().Position()) < distance;
    });
  }
};

// If a restart filled the chests again, players could restart the game beside a chest and empty it
// again and again.
TEST_F(Breaks, ChestsStayOpenUntilTheNextVisit) {
  for (const bool isKilled : {false, true}) {
    SCOPED_TRACE(isKilled ? "killed" : "quit");
    GoTo(In<RoadStone>("LastStone").Object().Position());
    const int before = Gold();
    ASSERT_TRUE(In<Chest>("CampChest").TryOpen());
    const int with = Gold();
    EXPECT_GT(with, before);
    for (int breaks = 0; breaks < 2; ++breaks) {
      GoOn(isKilled);
      EXPECT_LT(
          Distance(player->Object().Position(), In<RoadStone>("LastStone").Object().Position()),
          100);
      EXPECT_TRUE(LooksOpen("CampChest"));
      EXPECT_FALSE(In<Chest>("CampChest").TryOpen());
      EXPECT_FALSE(LooksOpen("RuinChest"));
      EXPECT_EQ(Gold(), with) << "loot is neither lost nor doubled";
    }
    EXPECT_TRUE(In<Chest>("RuinChest").TryOpen());
    WakeInTown();
    GoOn(isKilled);     // a restart in town doesn't refill the chest
    Travel("oldwood");  // a journey to another location doesn't refill it either
    Travel("field");
    EXPECT_TRUE(LooksOpen("RuinChest"));
    EXPECT_LT(Distance(player->Object().Position(), In<RoadStone>("LastStone").Object().Position()),
              100);
    Travel("field");
    EXPECT_FALSE(LooksOpen("CampChest"));
    EXPECT_FALSE(LooksOpen("RuinChest"));
  }
}

// Two chests stand at other positions after each restart and each time the hero enters the
// location. The game must remember how many of them were opened. In oldwood, it must do so even
// after the hero has left.
TEST_F(Breaks, TheSecondOfTwoStrayChestsCanStillBeFound) {
  const auto openOne = [this](const char* group) {
    const auto full = Find(group)->GetAllInChildren<Chest>();
    return !full.empty() && full.front()->TryOpen();
  };
  for (int breaks = 0; breaks < 4; ++breaks) {
    EXPECT_EQ(openOne("StrayChests"), breaks < 2);
    GoOn(breaks % 2 == 0);
  }
  const engine::DateTime christmas(2026, 12, 24);
  RealTime::TimeReceived(christmas.Ticks() / engine::DateTime::ticksPerSecond);
  for (int visits = 0; visits < 4; ++visits) {
    for (const char* place : {"field", "oldwood"}) Travel(place);
    EXPECT_EQ(openOne("CandleChests"), visits < 2);
  }
}

// In oldwood, chests are full again after an hour of play, even while the hero stands beside them.
TEST_F(Breaks, ChestsInTheWoodRefillAfterAnHourOfPlay) {
  Travel("oldwood");
  ASSERT_TRUE(In<Chest>("TreeChest").TryOpen());
  for (const char* place : {"field", "oldwood"}) Travel(place);
  GoOn(true);
  EXPECT_TRUE(LooksOpen("TreeChest"));
  SaveSystem::SaveTime(GameTimer::CurrentTime() + 3600, "GameTime" + player->Id());
  GameTimer::Instance()->Initialize();
  Run(1.5);
  EXPECT_FALSE(LooksOpen("TreeChest"));
  EXPECT_TRUE(In<Chest>("TreeChest").TryOpen());
}

// These crates stand beside road stones, where the hero appears after a restart. If they came back,
// players could break them again and again.
TEST_F(Breaks, BrokenCratesDontComeBack) {
  const std::pair<const char*, const char*> places[]{{"field", "Crates4"}, {"crypt", "Crates3"}};
  for (const auto& [place, crates] : places) {
    SCOPED_TRACE(place);
    Travel(place);
    for (int visits = 0; visits < 20 && Boxes(crates).size() < 2; ++visits) Travel(place);
    ASSERT_GE(Boxes(crates).size(), 2u);
    const std::size_t all = Boxes(crates).size();
    Smash(*Boxes(crates).front());
    GoOn(true);
    EXPECT_EQ(Boxes(crates).size(), all - 1);
    for (ChestScript* each : Boxes(crates)) Smash(*each);
    GoOn(false);
    EXPECT_TRUE(Boxes(crates).empty());
  }
  Travel("field");
  EXPECT_FALSE(Boxes("Crates4").empty());
}

// Some crates fall down when the hero has won a room, so they are created later than the location.
// They must hold as much as other crates.
TEST_F(Breaks, CratesThatAppearLaterHoldAsMuchAsTheOthers) {
  const auto goldIn = [this](ChestScript& box) {
    const int before = Gold();
    Smash(box);
    return Gold() - before;
  };
  Travel("crypt");
  Location& crypt = *LocationManager::Instance()->CurrentLocation();
  const auto& pile = *assets.Get<engine::Template>("locations/things/crate_pile");
  const auto& made = CreateFor(crypt, pile, player->Object().Position(), crypt.Object());
  const int usual = goldIn(*Boxes("Crates3").front());
  EXPECT_GT(2 * goldIn(*made.GetInChildren<ChestScript>()), usual);
}

// After a restart, rocks, logs and herbs stand at other positions, but there must not be more of
// them.
TEST_F(Breaks, ResourcesDontComeBack) {
  for (const char* tool : {"pickaxe", "hatchet", "sickle"}) {
    for (int i = 0; i < 3; ++i) Give(std::string("items/tools/") + tool);
  }
  const auto take = [this] {
    const auto all = app.world.scene.FindAll<WorldResource>();
    for (WorldResource* each : all) each->Interact(*player);
    return all.size();
  };
  std::size_t taken = take();
  EXPECT_GE(taken, 8u);
  for (int breaks = 0; breaks < 6; ++breaks) {
    GoOn(breaks % 2 == 0);
    taken += take();
  }
  EXPECT_LE(taken, 10u);
  Travel("field");
  EXPECT_GE(take(), 8u);
}

TEST_F(Breaks, SearchedObjectsStayEmpty) {
  Find("Search1")->Get<IInteractable>()->Interact(*player);
  GoOn(true);
  EXPECT_FALSE(Find("Search1")->IsActive());
  EXPECT_TRUE(Find("Search2")->IsActive());
}

// In oldwood, herbs grow again after some time. That must also work if the player only leaves the
// location and comes back, without a restart.
TEST_F(Breaks, HerbsInTheWoodGrowAgainAfterAWhile) {
  const auto herb = [this] { return Find("Herb1")->GetInChildren<WorldResource>(); };
  Travel("oldwood");
  Give("items/tools/sickle");
  ASSERT_TRUE(herb());
  herb()->Interact(*player);
  for (const char* place : {"field", "oldwood"}) Travel(place);
  EXPECT_FALSE(herb());
  GoOn(true);
  EXPECT_FALSE(herb());
  SaveSystem::SaveTime(GameTimer::CurrentTime() + 900, "GameTime" + player->Id());
  GameTimer::Instance()->Initialize();
  for (const char* place : {"field", "oldwood"}) Travel(place);
  EXPECT_TRUE(herb());
}

// After a restart, the player can win the fight again. But the chest with the prize must not open a
// second time.
TEST_F(Breaks, APrizeChestOpensOnceAfterItsFight) {
  Travel("crypt");
  EXPECT_FALSE(LooksOpen("Prize"));
  EXPECT_FALSE(In<Chest>("Prize").TryOpen());
  In<Chest>("Prize").SetInteractable(true);
  EXPECT_TRUE(In<Chest>("Prize").TryOpen());
  EXPECT_TRUE(LooksOpen("Prize"));
  GoOn(true);
  In<Chest>("Prize").SetInteractable(true);
  EXPECT_FALSE(In<Chest>("Prize").TryOpen());
  EXPECT_TRUE(LooksOpen("Prize"));
}

// The mine is generated anew after each restart, but must not have more full chests then. Otherwise
// players could pay once to enter, and then restart again and again to open the first chests.
TEST_F(Breaks, ARegeneratedMineHasNoAdditionalChests) {
  const auto full = [this] {
    return std::ranges::count_if(app.world.scene.FindAll<Chest>(), [](Chest* chest) {
      chest->SetInteractable(true);
      return chest->TryOpen();
    });
  };
  Travel("workings");
  long opened = full();
  EXPECT_GT(opened, 2);
  for (int breaks = 0; breaks < 8; ++breaks) {
    const int gold = Gold();
    GoOn(breaks % 2 == 0);
    EXPECT_EQ(Gold(), gold) << "loot on the ground lies at the entrance";
    EXPECT_EQ(ThingsWithin(9000), ThingsWithin(150));
    EXPECT_LT(player->Object().Position().x, 200);
    opened += full();
  }
  EXPECT_LE(opened, 8) << "six chests, and two prizes that are fought for";
  Travel("workings");
  EXPECT_GT(full(), 2);
}

// The mine has two rooms with a prize. Which of them exist is random each time the mine is
// generated.
TEST_F(Breaks, EachRoomOfTheMineHasItsOwnPrize) {
  const auto prizeOf = [this](const char* gallery) {
    auto* room = Find(gallery)->GetInChildren<RoomEnemySpawner>();
    Chest* prize = room ? room->Object().GetInChildren<Chest>() : nullptr;
    if (prize) prize->SetInteractable(true);
    return prize;
  };
  Travel("workings");
  while (!prizeOf("WindingHouse")) Travel("workings");
  ASSERT_TRUE(prizeOf("WindingHouse")->TryOpen());
  do GoOn(false);
  while (prizeOf("WindingHouse") || !prizeOf("DeepGalleries"));
  EXPECT_TRUE(prizeOf("DeepGalleries")->TryOpen());
  do GoOn(false);
  while (!prizeOf("WindingHouse"));
  EXPECT_FALSE(prizeOf("WindingHouse")->TryOpen());
}

// When the hero dies, loot may lie where the hero fell. It would disappear after a minute, and
// monsters would be back on the way to it. So the loot must lie beside the hero when the hero comes
// back to the location. Loot from the location "ring" already lies beside the hero in town.
TEST_F(Breaks, LootOnTheGroundLiesBesideTheHero) {
  for (const char* place : {"field", "crypt", "workings", "leaves", "oldwood", "ring"}) {
    SCOPED_TRACE(place);
    Travel(place);
    const engine::Vector2 start = player->Object().Position();
    const auto apple = ItemAssetInfo(assets.Get<ItemAsset>("items/food/apple"), 1);
    for (int i = 0; i < 30; ++i) DropManager::DropItem(apple, start + engine::Vector2{200, 0});
    WakeInTown();
    if (place != std::string("ring")) {
      EXPECT_EQ(ThingsWithin(9000), 0);
      Travel(place);
    }
    EXPECT_EQ(ThingsWithin(100), 30);
    for (int breaks = 0; breaks < 4; ++breaks) {
      GoOn(breaks % 2 == 0);
      EXPECT_EQ(ThingsWithin(100), 30);
    }
  }
}

// The player quits while the screen is fading out for a journey. The journey must not count then.
// Otherwise the hero would be in the other location, and could find the loot a second time.
TEST_F(Breaks, AJourneyIsCancelledWhenThePlayerQuitsAtItsStart) {
  const auto apple = ItemAssetInfo(assets.Get<ItemAsset>("items/food/apple"), 1);
  // Visit both locations once, so that the journeys below don't have to load them from the disk.
  for (const char* place : {"leaves", "field"}) Travel(place);
  for (int frames = 6; frames < 12; ++frames) {
    SCOPED_TRACE(frames);
    DropManager::DropItem(apple, player->Object().Position());
    assets.Get<engine::Template>("devtools/to_leaves")->Create();
    Run(0.02 * frames);
    GoOn(false);
    Travel("field");
    EXPECT_EQ(ThingsWithin(9000), 0);
  }
}

// After a restart, the islands are generated anew. So there is another chest with a prize, and it
// is full.
TEST_F(Breaks, IslandsAreGeneratedAnew) {
  Travel("leaves");
  const auto open = [this] {
    In<Chest>("Prize").SetInteractable(true);
    return In<Chest>("Prize").TryOpen();
  };
  EXPECT_TRUE(open());
  GoOn(false);
  EXPECT_TRUE(open());
}

// After a restart, the hero begins at the entrance, and the boss is back. But the chest that the
// boss guards must give its reward only once.
TEST_F(Breaks, AKilledBossGivesItsRewardOnce) {
  Travel("crypt");
  GoTo(In<RoadStone>("LastStone").Object().Position());
  for (int breaks = 0; breaks < 3; ++breaks) {
    auto& guardian = In<VisualZoneEnemySpawner>("Guardian");
    guardian.Trigger();
    Run(3);
    ASSERT_EQ(guardian.Living().size(), 1u);
    guardian.Living()[0]->Object().Get<Damageable>()->AbsoluteKill();
    Run(0.1);
    ASSERT_TRUE(Find("GuardedChest")->IsActive());
    EXPECT_EQ(In<Chest>("GuardedChest").TryOpen(), breaks == 0);
    EXPECT_TRUE(LooksOpen("GuardedChest"));
    Run(3);
    const int gold = Gold();
    const long things = ThingsWithin(9000);
    EXPECT_GT(things, 0);
    GoOn(breaks % 2 == 0);
    EXPECT_LT(player->Object().Position().x, 200);
    EXPECT_EQ(Gold(), gold);
    EXPECT_EQ(ThingsWithin(100), things);
  }
}

}  // namespace
}  // namespace game
