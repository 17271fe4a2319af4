#include "engine/canvas/Label.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Damageable.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/damage/HitData.h"
#include "game/core/Localization.h"
#include "game/items/ItemTraits.h"
#include "game/items/equipment/Equipment.h"
#include "game/loot/ItemPools.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/quests/Quest.h"
#include "game/quests/QuestNote.h"
#include "game/quests/objects/QuestInteractable.h"
#include "game/ui/GameUI.h"
#include "game/ui/windows/DeathWindows.h"
#include "game/world/chests/LockedChest.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/maps/LocationWindow.h"
#include "game/world/maps/MapUI.h"
#include "game/world/spawners/VisualZoneEnemySpawner.h"
#include "tests/game/RealGame.h"

namespace game {

// Tests the locations that are opened by maps. The whole game runs in these tests.
struct UnwrittenTest : RealGameTest {
  void Follow(const std::string& map) {
    auto item = Give("items/maps/" + map);
    dynamic_cast<IHasActions&>(*item).GetActionsData()[0].Action(*player);
    UserInterface::GetWindow<LocationWindow>()->OnClick();
    Run(3);
  }
  bool IsPage() { return app.world.Get<engine::RenderSystem>().Filter(); }
  bool Shows(const std::string& text) {
    return std::ranges::any_of(app.world.scene.FindAll<engine::Label>(), [&](const auto* each) {
      return each->Text().find(text) != std::string::npos;
    });
  }
};

TEST_F(UnwrittenTest, EveryMapLeadsToASignpost) {
  const auto& asset = *assets.Get<QuestAsset>("quests/three_signposts");
  auto& note = QuestNote::Of(*player);
  // Completes all earlier quests.
  assets.Get<engine::Template>("devtools/unwritten/quests")->Create();
  Run(1);
  ASSERT_TRUE(note.TryTakeOn(asset));
  // Each signpost has its own text.
  for (const auto& [map, says] : {std::pair{"old_map", "SignpostSays1"},
                                  {"drowned_map", "SignpostSays2"},
                                  {"blank_map", "SignpostSays3"}}) {
    SCOPED_TRACE(map);
    EXPECT_FALSE(note.FindQuest(asset)->IsCompleted());
    Follow(map);
    ASSERT_TRUE(LocationManager::Instance()->CurrentLocation()->Asset().IsMadeForOneVisit());
    EXPECT_TRUE(IsPage());
    engine::SceneObject& signpost = In<engine::Collider>("Signpost").Object();
    EXPECT_GT(signpost.Position().x, player->Object().Position().x + 330 * 16) << "a long way";
    signpost.Get<QuestInteractable>()->Interact(*player);
    Run(0.1);
    EXPECT_EQ(signpost.Find("Words/Board/Text")->Get<engine::Label>()->Text(), Localize(says));
  }
  EXPECT_TRUE(note.FindQuest(asset)->IsCompleted());
  Travel("field");
  EXPECT_FALSE(IsPage());
}

// A location that was opened by a map is lost when the hero leaves it. So the player must confirm
// that.
TEST_F(UnwrittenTest, PlayersAreWarnedBeforeTheyLeave) {
  for (const bool isLost : {false, true}) {
    if (isLost) Follow("old_map");
    for (auto ask : {&GameUI::Menu, &GameUI::Town}) {
      (GameUI::Instance()->*ask)();
      Run(0.5);
      EXPECT_EQ(Shows("exists only now"), isLost);
      UserInterface::GenericWindows().GetDefaultWindow().Close();
      Run(0.5);
    }
    auto& map = *UserInterface::GetWindow<MapUI>();
    map.Open();
    Run(0.5);
    EXPECT_EQ(Shows("If you travel, it is lost"), isLost);
    map.CloseMap();
    Run(0.5);
  }
}

// When the hero dies, the player can watch a video to revive the hero. The game doesn't offer the
// video twice in a row, nor after the hero fell out of the world.
TEST_F(UnwrittenTest, PlayersAreToldWhatTheyLoseByDying) {
  struct {
    bool isLost, hasFilm, hasBrokenGear;
  } falls[] = {{true, true, false}, {true, false, false}, {false, false, true}};
  for (const auto& fall : falls) {
    SCOPED_TRACE(std::string(fall.isLost ? "lost" : "goes on") + (fall.hasFilm ? ", film" : ""));
    if (fall.isLost) Follow("old_map");
    if (!fall.isLost) Travel("field");
    for (int i = 0; fall.hasBrokenGear && i < 10; ++i)
      Equipment::Of(*player).DamageGearAfterDeath();
    player->Stats().health.DealAbsoluteDamage(1e9f);
    Run(3);
    ASSERT_EQ(Shows("Fred’s goose"), fall.hasFilm);
    if (fall.hasFilm) {
      EXPECT_TRUE(Shows("Without it, this place is lost"));
      app.world.scene.FindFirst<ReviveScript>()->VideoWasNotWatched();
      Run(1);
    }
    EXPECT_TRUE(Shows("carried you off"));
    EXPECT_EQ(Shows("That place is lost"), fall.isLost);
    EXPECT_EQ(Shows("gear is broken"), fall.hasBrokenGear);
    app.world.scene.FindFirst<GameOverScript>()->ReviveInTown();
    Run(3);
  }
}

TEST_F(UnwrittenTest, TheBossLeavesAChest) {
  const auto chests = [this] { return app.world.scene.FindAll<LockedChest>().size(); };
  Follow("old_map");
  const auto before = chests();
  In<VisualZoneEnemySpawner>("Guardian").Trigger();
  Run(0.5);
  EXPECT_EQ(chests(), before);
  for (auto* guardian : app.world.scene.FindAll<MobCharacter>()) {
    guardian->Object().Get<Damageable>()->AbsoluteKill();
  }
  Run(0.5);
  EXPECT_EQ(chests(), before + 1);
}

// Near the boss there are barriers that keep other monsters out of the fight. They must not keep
// the boss from attacking the hero.
TEST_F(UnwrittenTest, BossesAttackHeroesWhoShootFromBehindTheStone) {
  struct Answer : engine::Tracked {
    const Character* from = nullptr;
    bool came = false;
    void Hear(const HitResult& hit) { came |= hit.attacker.Get() == from; }
  };
  Follow("old_map");
  const engine::SceneObject& home = In<VisualZoneEnemySpawner>("Guardian").Object();
  const engine::Vector2 behindTheStone =
      home.Parent()->Find("Stone")->Position() + engine::Vector2{-20, 20};
  auto& place = LocationManager::Instance()->CurrentLocation()->Object();
  for (const auto& kind : assets.Get<EnemyPack>("locations/unwritten/guardians")->EnemyStructs) {
    constexpr int seconds = 12;
    auto& guardian = PlaceEnemy(kind.Enemy, home.Position(), place, player->Lvl(), {}, {});
    Answer answer;
    answer.from = &guardian;
    player->Stats().health.DamageTakenEvent.Add(&answer, &Answer::Hear);
    GoTo(behindTheStone);
    guardian.Stats().health.TakeDamage({1, DamageType::Magic, player});
    for (int i = 0; i < seconds && !answer.came; ++i) Run(1);
    EXPECT_TRUE(answer.came) << guardian.Object().name;
    guardian.Object().Destroy();
  }
}

// The window caches the drops of each location, with the memory address of the location as the key.
// Locations that were opened by a map are deleted afterwards, and the next one may get the same
// address.
TEST_F(UnwrittenTest, NoLocationShowsTheDropsOfAnother) {
  LocationContent content;
  content.itemBaseGroups = {assets.Get<ItemBaseGroup>("loot/pools/gems")};
  const auto place = LocationAsset::Create(content);
  CachedLocationItems finds;
  EXPECT_FALSE(finds.GetPossibleDrops(*place).empty());
  static_cast<LocationContent&>(*place) = {};
  EXPECT_TRUE(finds.GetPossibleDrops(*place).empty());
}

}  // namespace game
