// Tests the location "field" from the game's content files, with a new hero.
#include <set>

#include "engine/device/Cipher.h"
#include "engine/device/Files.h"
#include "engine/physics/Body.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/core/Checksum.h"
#include "game/core/Seeds.h"
#include "game/devtools/QuickStart.h"
#include "game/foundation/GameTime.h"
#include "game/items/ItemTraits.h"
#include "game/items/pets/PetItem.h"
#include "game/items/screens/ItemContainerUI.h"
#include "game/loot/DropManager.h"
#include "game/loot/pickups/CurrencyWorld.h"
#include "game/loot/pickups/ItemDropHolder.h"
#include "game/people/guides/GuideWindow.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "game/quests/QuestNote.h"
#include "game/skills/Skill.h"
#include "game/skills/SkillCaster.h"
#include "game/ui/cutscenes/CutscenePlayer.h"
#include "game/world/chests/Chest.h"
#include "game/world/chests/ChestScript.h"
#include "game/world/chests/LockedChest.h"
#include "game/world/interaction/AutoCollect.h"
#include "game/world/interaction/Collectable.h"
#include "game/world/interaction/LocalPassage.h"
#include "game/world/locations/LocationDifficulty.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/mechanisms/ExplosiveBarrel.h"
#include "game/world/resources/WorldResource.h"
#include "game/world/spawners/VisualZoneEnemySpawner.h"
#include "tests/Templates.h"
#include "tests/game/RealGame.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

class RealField : public RealGameTest {
 protected:
  std::vector<MobCharacter*> Monsters(bool withParked = false) {
    return app.world.scene.FindAll<MobCharacter>(withParked);
  }
  std::vector<ItemDropHolder*> Drops() { return app.world.scene.FindAll<ItemDropHolder>(); }
  // Creates a goblin that appears at one of these spawn points near the entrance. While the goblin
  // is off the screen, it waits there.
  MobCharacter& CallGoblin(const std::string& points) {
    GoTo({100, 100});
    auto& group = *engine::MakeTemplate(R"({"from": "locations/parts/monsters", "components": {
        "VisualZoneEnemySpawner": {"SpawnPoints": )" +
                                        points + R"(, "trigger": "Manual",
          "enemyStructs": [{"Enemy": "characters/monsters/goblin"}]}},
        "children": [{"name": "Far", "position": [900, 150]}, {"name": "Near", "position": [140, 90]},
                     {"name": "Zone", "position": [140, 90]}]})")
                       .Create()
                       .Get<VisualZoneEnemySpawner>();
    group.Initialize(*LocationManager::Instance()->CurrentLocation());
    group.Trigger();
    Run(0.1);
    return *group.Living().at(0);
  }
};

struct OpeningCounter : engine::Tracked {
  int count = 0;
  void Add() { ++count; }
};

// A guide explains the red markers of attacks. It is most important for players who have run past
// all NPCs in town and have no quest yet.
TEST_F(RealField, ExplainsMarkersOnce) {
  const auto readsAt = [this](engine::Vector2 place) {
    Travel("field");
    GoTo(place);
    Run(1);
    return app.world.scene.FindFirst<GuideWindow>() != nullptr;
  };
  EXPECT_FALSE(readsAt({400, 110}));
  SaveList(MetGuides(), std::vector<std::string>{});
  EXPECT_TRUE(readsAt({400, 110}));
}

// The player returns to the main menu while the next location is loading. The objects in that
// location need a hero, but in the menu there is none.
TEST_F(RealField, ThePlayerCanQuitWhileALocationLoads) {
  assets.Get<engine::Template>("devtools/to_oldwood")->Create();
  while (LocationManager::Instance()->CurrentLocation()) app.Frame(0.02, false);
  SceneLoader::Instance()->LoadMenu();
  while (Player::Current()) app.Frame(0.02, false);
  Run(1);
  EXPECT_FALSE(LocationManager::Instance());
}

// With two thumbs, a player can start a journey and use a passage inside the location at the same
// time. Only the first of the two must count.
TEST_F(RealField, TwoJourneysAtOnceDontFreezeTheGame) {
  for (const bool isLong : {true, false}) {
    SCOPED_TRACE(isLong);
    Travel("crypt");
    auto& shortWay = In<LocalPassage>("East");
    if (!isLong) shortWay.Interact(*player);
    assets.Get<engine::Template>("devtools/to_field")->Create();
    app.Frame(0.02, false);
    if (isLong) shortWay.Interact(*player);
    Run(3);
    EXPECT_EQ(LocationManager::Instance()->CurrentLocation()->Asset().Id(),
              isLong ? "fernhollow" : "crypt");
    EXPECT_FALSE(GameTime::IsPaused());
    GameTime::UnpauseAll();
  }
}

// The cast must be interrupted, or it would go on in the next location.
TEST_F(RealField, TravellingInterruptsTheHerosCast) {
  Skill& skill = *player->Skills().front();
  struct : engine::Tracked {
    bool isOn = false;
    void Set(bool value) { isOn = value; }
  } cast;
  skill.CastEvent.Add(&cast, &decltype(cast)::Set);
  ASSERT_TRUE(player->SkillCaster().TryCast(skill));
  assets.Get<engine::Template>("devtools/to_oldwood")->Create();
  bool wasCasting = false;
  while (LocationManager::Instance()->CurrentLocation()) {
    wasCasting = skill.InUse();
    app.Frame(0.02, false);
  }
  EXPECT_TRUE(wasCasting);
  EXPECT_FALSE(skill.InUse());
  EXPECT_FALSE(cast.isOn) << "the cast must not end in the next location";
}

TEST_F(RealField, ARepeatedCutsceneHasItsMusic) {
  app.world.scene.FindAll<CutscenePlayer>(true).at(0)->Tell(
      *assets.Get<CutsceneAsset>("interface/cutscenes/ending_name"));
  SceneLoader::Instance()->LoadMenu();
  while (Player::Current()) Run(0.02);
  Run(1);
  SceneLoader::Instance()->LoadGame();
  while (!Player::Current()) Run(0.02);
  Run(5);
  EXPECT_EQ(app.world.scene.FindAll<CutscenePlayer>().size(), 1u);
  EXPECT_TRUE(std::ranges::any_of(app.world.scene.FindAll<engine::AudioSource>(), [](auto* each) {
    return each->IsPlaying() && each->clip && each->clip->key == "music/ending";
  }));
}

// The companion must appear beside the hero. The position that it had in the last location may be
// inside the ground of the next one.
TEST_F(RealField, ACompanionArrivesBesideTheHero) {
  Travel("desk");
  dynamic_cast<PetItem&>(*Give("items/pets/wolf")).Summon(*player);
  Run(1);
  Travel("field");
  const engine::SceneObject& wolf = *app.world.scene.Find("Wolf");
  EXPECT_FALSE(GamePhysics::IsInsideDefault(wolf.Position()));
  const float apart = Distance(wolf.Position(), player->Object().Position());
  EXPECT_LT(apart, 50);
  EXPECT_GT(apart, 20) << "the hero must not hide the companion";
}

TEST_F(RealField, ACompanionIgnitesNoBarrelBesideTheHero) {
  GoTo({100, 100});
  const auto& barrel = *assets.Get<engine::Template>("locations/things/barrel")
                            ->CreateAt({130, 100})
                            .Get<ExplosiveBarrel>();
  dynamic_cast<PetItem&>(*Give("items/pets/wolf")).Summon(*player);
  Run(4);
  EXPECT_TRUE(barrel.IsAlive());
}

TEST_F(RealField, GroupsAppearOnceAndStayTheSameOffTheScreen) {
  GoTo({100, 100});
  EXPECT_TRUE(Monsters().empty());
  OpeningCounter cleared;
  for (auto* group : app.world.scene.FindAll<IEnemySpawner>()) {
    group->AllEnemiesKilled.Add(&cleared, &OpeningCounter::Add);
  }
  GoTo({380, 120});
  ASSERT_EQ(Monsters().size(), 1u);
  Health& health = Monsters()[0]->Stats().health;
  health.DealAbsoluteDamage(health.MaxValue() / 2);
  const float left = health.CurrentValue();
  // Off the screen, the monster is deactivated. When the player comes back, the same monster must
  // appear, with the damage that it has taken.
  GoTo({40, 100});
  Run(30);
  EXPECT_TRUE(Monsters().empty());
  ASSERT_EQ(Monsters(true).size(), 1u);
  GoTo({380, 120});
  ASSERT_EQ(Monsters().size(), 1u);
  EXPECT_NEAR(Monsters()[0]->Stats().health.CurrentValue(), left, left / 20);
  EXPECT_EQ(cleared.count, 0);
  Monsters()[0]->Stats().health.AbsoluteKill();
  EXPECT_EQ(cleared.count, 1);
  GoTo({40, 100});
  Run(30);
  GoTo({380, 120});
  EXPECT_TRUE(std::ranges::all_of(Monsters(), [](auto* each) { return each->Dead(); }));
}

// Players first see the edge of the area in which a group of monsters lives, and may rest there.
// The monsters must not disappear meanwhile.
TEST_F(RealField, GroupsStayWhileTheHeroRestsNearThem) {
  auto onTheHill = [this] {
    return std::ranges::count_if(Monsters(), [](MobCharacter* each) {
      const float x = each->Object().Position().x;
      return !each->Dead() && x > 800 && x < 1000;
    });
  };
  for (float x = 600; onTheHill() == 0 && x < 800; x += 10) GoTo({x, 140});
  const auto came = onTheHill();
  ASSERT_GT(came, 0);
  Run(25);
  EXPECT_GE(onTheHill(), came);
}

// A monster that is off the screen waits at a spawn point and reappears there, but only while that
// point is out of view. So it must not choose a point that stays in view.
TEST_F(RealField, MonstersReturnEvenIfOneSpawnPointIsInView) {
  const MobCharacter& goblin = CallGoblin(R"(["Far", "Near"])");
  Run(20);
  EXPECT_TRUE(goblin.Object().IsActive());
}

// A deactivated monster is activated again beside the hero. It must not return to its spawn point
// in the next frame, which the player would see.
TEST_F(RealField, MovedMonstersDontReturnToTheirSpawnPoint) {
  MobCharacter& goblin = CallGoblin(R"(["Near"])");
  goblin.Object().Find("Mind")->SetActive(false);
  goblin.Object().SetPosition({900, 150});
  Run(20);
  ASSERT_FALSE(goblin.Object().IsActive());
  goblin.Object().SetActive(true);
  goblin.Object().SetPosition({60, 90});
  Run(0.1);
  EXPECT_LT(goblin.Object().Position().x, 100);
}

// The hero can find the old helmet only once. If the bag is full, the helmet must stay where it was
// found, because items on the ground disappear after a minute.
TEST_F(RealField, UniqueItemsWaitForRoomInTheBag) {
  const auto sword = assets.Get<ItemAsset>("items/gear/1/sword_common");
  while (Bag().FindEmptySlot()) Give(sword->key);
  auto& find = In<Collectable>("OldHelmet");
  auto has = [this] {
    return std::ranges::any_of(Bag().GetItems(),
                               [](const auto& each) { return each->Name() == "MilitiaHelmet"; });
  };
  find.Interact(*player);
  EXPECT_TRUE(Drops().empty());
  EXPECT_FALSE(has());
  Bag().FindItems(*sword).front()->Destroy();
  find.Interact(*player);
  EXPECT_TRUE(has());
  // The helmet can't be found a second time.
  Bag().FindItems(*sword).front()->Destroy();
  Travel("field");
  const auto before = Bag().GetItems().size();
  In<Collectable>("OldHelmet").Interact(*player);
  EXPECT_EQ(Bag().GetItems().size(), before);
}

// A monster that is killed before its quest begins leaves an item as a proof. Without this item,
// players would have to kill the monster again for the quest.
TEST_F(RealField, MonstersKilledBeforeTheirQuestLeaveAProof) {
  QuestNote& note = QuestNote::Of(*player);
  for (const auto& [place, before, monster, thing, asked, deed] :
       {std::tuple{"field", "freds_package", "ogre", "page_of_the_road_book", "paper_eater",
                   "page"},
        {"field", "freds_package", "troll", "trolls_sign", "toll", "troll"},
        {"crypt", "oath", "death_knight", "page_of_the_road_book", "jory", "page"},
        {"oldwood", "ribbons", "wyvern", "wyverns_scale", "nest", "wyvern"},
        {"leaves", R"(three_brakes", "quests/spilled)", "blank_drake", "blank_sheet", "blank",
         "sheet"}}) {
    SCOPED_TRACE(monster);
    engine::MakeTemplate(R"({"components": {"QuestGift": {"quests": ["quests/)" +
                         std::string(before) + "\"]}}}")
        .Create();
    Travel(place);
    const std::string item = std::string("items/quest/") + thing;
    const auto& quest = *assets.Get<QuestAsset>(std::string("quests/") + asked);
    auto beat = [&, kind = monster] {
      auto& prey = *assets.Get<engine::Template>(std::string("characters/monsters/") + kind)
                        ->CreateAt(player->Object().Position())
                        .Get<MobCharacter>();
      Run(0.1);
      prey.Stats().health.ChangeHealth(-1e9f, player);
      Run(2);
    };
    beat();
    EXPECT_EQ(Has(item), 1);
    beat();
    EXPECT_EQ(Has(item), 1) << "the proof drops only once";
    ASSERT_TRUE(note.TryTakeOn(quest));
    EXPECT_FALSE(note.FindGoalInProgress(quest, deed));
    if (Goal* signs = note.FindGoalInProgress(quest, "signs")) signs->AddAmount(3);
    if (Goal* warm = note.FindGoalInProgress(quest, "warm")) warm->AddAmount(1);
    const bool isInNest = note.FindGoalInProgress(quest, "page");
    if (isInNest) Give("items/quest/page_of_the_road_book");
    Run(0.1);
    ASSERT_TRUE(note.TryHandIn(quest));
    beat();
    EXPECT_EQ(Has(item), 0);
  }
}

TEST_F(RealField, ALockedChestTakesAKeyAndGivesItsLootOnce) {
  auto& chest = In<LockedChest>("GraveChest");
  Seeds::SetSeed("chest_seed_1", 100);
  EXPECT_FALSE(chest.TryOpen(*player));
  EXPECT_EQ(Seeds::GetSeed("chest_seed_1"), 100);
  Bag().ForceAddItem(
      ItemAssetInfo(assets.Get<ItemAsset>("items/resources/old_key"), 2).GetItemInstance());
  const std::size_t before = Bag().GetItems().size();
  EXPECT_TRUE(chest.TryOpen(*player));
  EXPECT_GT(Bag().GetItems().size(), before);
  EXPECT_EQ(Has("items/resources/old_key"), 1);
  EXPECT_EQ(Seeds::GetSeed("chest_seed_1"), 133);
  EXPECT_FALSE(chest.TryOpen(*player));
  EXPECT_EQ(Has("items/resources/old_key"), 1);
}

TEST_F(RealField, AChestThrowsOutItsLoot) {
  auto& chest = In<Chest>("Treasure");
  ASSERT_TRUE(chest.TryOpen());
  EXPECT_FALSE(chest.TryOpen());
  Run(1);
  EXPECT_GE(Drops().size(), 1u);
  chest.SetInteractableAndResetOpen();
  EXPECT_TRUE(chest.TryOpen());
}

// Tests a pile of crates on flat ground, and one on a slope, where the crates slide down.
TEST_F(RealField, CratesDontOverlap) {
  constexpr float size = 16.5f;
  for (const engine::Vector2 place : {engine::Vector2{3120, 81}, {430, 97}}) {
    SCOPED_TRACE(place.x);
    auto& pile = assets.Get<engine::Template>("locations/things/crate_pile")->CreateAt(place);
    Run(3);
    const auto crates = pile.GetAllInChildren<ChestScript>();
    ASSERT_EQ(crates.size(), 3u);
    for (auto* one : crates) {
      for (auto* other : crates) {
        const engine::Vector2 apart = one->Position() - other->Position();
        EXPECT_TRUE(one == other || std::max(std::abs(apart.x), std::abs(apart.y)) > size);
      }
    }
  }
}

// Builds a small room. Coins must stop at its walls and its ceiling, and come to rest on the floor.
TEST_F(RealField, CoinsFallToTheGroundAndFlyToANearbyHero) {
  GoTo({100, 100});
  const engine::Vector2 floor{100, 1000};
  auto build = [&](engine::Vector2 center, engine::Vector2 size) {
    auto& stone = app.world.scene.Create("stone");
    stone.SetPosition(floor + center);
    stone.Add<engine::BoxCollider>([&](auto& box) { box.SetSize(size); });
  };
  build({0, -10}, {200, 20});
  build({0, 42}, {200, 4});
  build({-40, 20}, {30, 40});
  build({40, 20}, {30, 40});
  for (int i = 0; i < 20; ++i) {
    DropManager::DropPile(CurrencyType::Gold, 1, floor + engine::Vector2{0, 10});
  }
  Run(3);
  const auto coins = app.world.scene.FindAll<CurrencyWorld>();
  ASSERT_EQ(coins.size(), 20u);
  for (auto* coin : coins) {
    EXPECT_NEAR(coin->Object().Position().y, floor.y + 3, 2);
    EXPECT_NEAR(coin->Object().Position().x, floor.x, 25);
  }
  const int gold = PlayerItems::Of(*player).Wallet().Gold();
  GoTo(floor + engine::Vector2{0, 70});
  Run(3);
  EXPECT_EQ(PlayerItems::Of(*player).Wallet().Gold(), gold + 20);
}

TEST_F(RealField, RocksGiveOreOnlyWithAPickaxe) {
  auto& rock = In<WorldResource>("OreRock");
  auto tool = [this]() -> std::shared_ptr<Item> {
    for (const auto& item : Bag().GetItems()) {
      if (item->Name() == "Pickaxe") return item;
    }
    return nullptr;
  };
  auto& wear = dynamic_cast<IHasDurability&>(*tool());
  const int before = wear.CurrentDurability();
  rock.Interact(*player);
  EXPECT_EQ(wear.CurrentDurability(), before - 1);
  ASSERT_EQ(Drops().size(), 1u);
  EXPECT_EQ(Drops()[0]->Item()->Name(), "Ore");

  tool()->Destroy();
  rock.Interact(*player);
  EXPECT_EQ(Drops().size(), 1u);
}

TEST_F(RealField, BetterResourcesMeanMoreLargePlants) {
  const auto countLarge = [this](const std::string& difficulty) {
    LocationManager::Instance()->LoadLocationAsync(
        *assets.Get<LocationAsset>("locations/fernhollow"),
        {.SelectedDifficulty =
             assets.Get<LocationDifficulty>("locations/difficulties/" + difficulty)});
    Run(1);
    int large = 0;
    for (int i = 0; i < 2000; ++i) {
      auto& herb = assets.Get<engine::Template>("locations/things/herb")->Create();
      for (auto* each : herb.GetAll<IInitializable<Location&>>()) {
        each->Initialize(*LocationManager::Instance()->CurrentLocation());
      }
      const int amount = herb.Get<WorldResource>()->Resource().Amount();
      EXPECT_EQ(herb.Find("Full/More")->IsActive(), amount == 4);
      large += amount == 4;
      herb.Destroy();
    }
    return large;
  };
  const int usually = countLarge("normal");
  EXPECT_NEAR(usually, 240, 60);
  EXPECT_NEAR(countLarge("deadly"), usually * 1.7, 60);
}

TEST_F(RealField, ItemsCanBePickedUpIfTheBagHasRoom) {
  GoTo({100, 100});
  auto drop = [this](const char* key) {
    DropManager::DropItem(ItemAssetInfo(assets.Get<ItemAsset>(key), 1).GetItemInstance(),
                          player->Object().Position(), {0, 0});
    return Drops().back();
  };
  auto* apple = drop("items/food/apple");
  const int apples = Has("items/food/apple");
  Run(0.5);
  apple->Interact(*player);
  EXPECT_EQ(Has("items/food/apple"), apples + 1);
  EXPECT_TRUE(Drops().empty());

  // Each item disappears after a full minute on the ground, even if another item was picked up
  // shortly before.
  drop("items/food/apple");
  Run(30);
  Drops()[0]->Interact(*player);
  drop("items/food/apple");
  Run(59);
  EXPECT_EQ(Drops().size(), 1u);
  Run(1.1);
  EXPECT_TRUE(Drops().empty());

  // If the bag is full, items stay on the ground, except for quest items.
  const auto sword = assets.Get<ItemAsset>("items/gear/1/sword_common");
  while (Bag().CanBeAdded(ItemAssetInfo(sword, 1).GetItemInstance().get())) {
    Bag().ForceAddItem(ItemAssetInfo(sword, 1).GetItemInstance());
  }
  auto* more = drop("items/gear/1/sword_common");
  Run(0.5);
  more->Interact(*player);
  EXPECT_EQ(Drops().size(), 1u);
  EXPECT_FALSE(Bag().IsOverflowed());
  struct : engine::Tracked {
    std::string last;
    void Add(const std::string& text, const engine::Color&) { last = text; }
  } warning;
  GlobalEvents::WarningEvent.Add(&warning, &decltype(warning)::Add);
  drop("items/quest/page_of_the_road_book");
  Run(0.5);
  EXPECT_EQ(warning.last, "Your bag is full. Waiting: Page of the road book");
  EXPECT_EQ(Drops().size(), 1u);
  EXPECT_TRUE(Bag().IsOverflowed());
  Bag().FindItems(*sword).front()->Destroy();
  Run(1);
  EXPECT_EQ(Has("items/quest/page_of_the_road_book"), 1);
}

TEST_F(RealField, QuestItemsFlyToTheHero) {
  GoTo({100, 100});
  for (const char* key : {"items/quest/page_of_the_road_book", "items/resources/wood"}) {
    DropManager::DropItem(ItemAssetInfo(assets.Get<ItemAsset>(key), 1).GetItemInstance(),
                          player->Object().Position() + engine::Vector2{200, 20}, {0, 0});
  }
  Run(4);
  EXPECT_EQ(Has("items/quest/page_of_the_road_book"), 1);
  EXPECT_EQ(Drops().size(), 1u);
}

TEST_F(RealField, ChosenKindsOfItemsArePickedUpAutomatically) {
  GoTo({100, 100});
  auto& wishes = *player->Object().Get<AutoCollect>();
  // Older versions of the game must be able to read the file that AutoCollect saves, so the format
  // of the file must never change. The test compares its length and its checksum.
  wishes.Save();
  SaveSystem::Settings().SyncToDisk();
  std::string saved;
  for (const auto& file : engine::FilesBelow(memory.path)) {
    if (file.string().find("AutoCollectData") != std::string::npos) {
      saved = *engine::ReadFile(memory.path / file);
    }
  }
  TakeChecksum(saved);
  EXPECT_EQ(saved.size(), 1061u);
  const auto digest = engine::Sha256(saved);
  EXPECT_EQ(std::vector<int>(digest.begin(), digest.begin() + 4),
            (std::vector{0x55, 0xb6, 0xe5, 0xb3}));
  auto drop = [this] {
    const auto book = assets.Get<ItemAsset>("items/books/skill_book_1");
    DropManager::DropItem(ItemAssetInfo(book, 1).GetItemInstance(), player->Object().Position(),
                          {0, 0});
    Run(1);
    return Has("items/books/skill_book_1");
  };
  EXPECT_EQ(drop(), 0);
  for (auto& block : wishes.Blocks()) block.Enabled = block.Id == "books";
  wishes.Save();
  Run(1);
  EXPECT_EQ(Has("items/books/skill_book_1"), 1) << "the item already lay at the hero's feet";
  EXPECT_EQ(drop(), 2);
  for (auto& block : wishes.Blocks()) block.rarities.SetValue(Rarity::Common, false);
  EXPECT_EQ(drop(), 2);
}

}  // namespace
}  // namespace game
