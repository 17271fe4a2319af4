// Tests fights after which something else happens, such as a gate that opens. The hero may die or
// rest in the middle of such a fight. The player must still be able to win it, in every location.
#include <deque>

#include "engine/physics/Collider.h"
#include "game/characters/actors/Damageable.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/characters/movement/PhysicalTriggers.h"
#include "game/ui/windows/DeathWindows.h"
#include "game/world/arenas/IFight.h"
#include "game/world/locations/RoadStone.h"
#include "game/world/mechanisms/ClosedRoom.h"
#include "game/world/spawners/EnemySpawner.h"
#include "tests/game/world/RealPlacesTest.h"

namespace game {
namespace {

// Watches one fight. A gate, a quest or the next wave may wait for its end.
struct GatedFight : engine::Tracked {
  explicit GatedFight(IEnemySpawner& brings)
      : spawner(brings), object(dynamic_cast<engine::Component&>(brings).Object()) {
    spawner.EnemySpawnedEvent.Add(this, &GatedFight::Join);
    spawner.AllEnemiesKilled.Add(this, &GatedFight::End);
  }
  void Join(MobCharacter& foe) {
    foes.emplace_back(&foe);
    place = foe.Object().Position();
  }
  void End() { isWon = true; }
  bool DoesAnybodyWait() {
    spawner.AllEnemiesKilled.Remove({this, &GatedFight::End});
    const bool does = spawner.AllEnemiesKilled.HasListeners();
    spawner.AllEnemiesKilled.Add(this, &GatedFight::End);
    return does;
  }
  std::vector<MobCharacter*> Left() const {
    std::vector<MobCharacter*> left;
    for (const auto& each : foes) {
      if (each && !each->Dead()) left.push_back(each.Get());
    }
    return left;
  }

  IEnemySpawner& spawner;
  engine::SceneObject& object;
  std::vector<engine::Ref<MobCharacter>> foes;
  engine::Vector2 place;  // where the last monster has appeared
  bool isWon = false;
};

class GatedFights : public RealPlacesTest {
 protected:
  // Moves the hero to this position. If it is inside the ground, the hero is moved up until there
  // is room.
  void Stand(engine::Vector2 at) {
    while (GamePhysics::IsInsideDefault(at)) at.y += 8;
    player->Object().SetPosition(at);
  }
  static void Kill(const MobCharacter& foe) { foe.Object().Get<Damageable>()->AbsoluteKill(); }

  // The hero dies, is revived because the player watches a video, and flees to the last road stone
  // before the fight.
  void FallAndRest(engine::Vector2 at) {
    RoadStone* last = nullptr;
    for (auto* stone : Place().GetAllInChildren<RoadStone>()) {
      const float x = stone->Object().Position().x;
      if (!last || (x < at.x && x > last->Object().Position().x)) last = stone;
    }
    Stand(at);
    player->Stats().health.AbsoluteKill();
    Wait(1);
    player->Stats().health.Resurrect();
    Stand(last->Object().Position() + engine::Vector2{0, 20});
    Wait(30);
  }
};

class GatedFightsIn : public GatedFights, public testing::WithParamInterface<std::string> {
 protected:
  GatedFightsIn() {
    Enter(GetParam());
    Watch();
  }

  void Watch() {
    fights.clear();
    for (auto* each : Place().GetAllInChildren<IEnemySpawner>(true)) fights.emplace_back(*each);
  }
  void WinAll(bool falls) {
    for (GatedFight& fight : fights) {
      SCOPED_TRACE(fight.object.Parent()->name + "/" + fight.object.name);
      Awake(fight.object);
      if (fight.DoesAnybodyWait()) Win(fight, falls);
    }
  }
  void Win(GatedFight& fight, bool falls) {
    // The end of another wave may have started this fight already, so first wait for monsters.
    for (int i = 0; i < 10 && fight.foes.empty(); ++i) Run(0.5);
    if (fight.foes.empty()) fight.spawner.Trigger();
    for (int patience = 20; !fight.isWon && patience > 0; --patience) {
      Run(0.5);
      const auto left = fight.Left();
      if (left.empty()) continue;
      if (left.size() == 1 && std::exchange(falls, false)) {
        FallAndRest(fight.place);
        EXPECT_TRUE(IsThere(*left.front()));
        ASSERT_TRUE(Finds(fight)) << "the player can't find the last monster";
      }
      Kill(*left.front());
    }
    EXPECT_TRUE(fight.isWon);
  }
  // Returns whether the player can meet this monster. A monster off the screen is deactivated, and
  // stays so while its spawn point is in view. If it belongs to an IFight, the class EnemiesLeft
  // brings it back to the hero. Other monsters stay away.
  static bool IsThere(const MobCharacter& foe) {
    return foe.Object().IsActive() ||
           std::ranges::any_of(Place().GetAllInChildren<IFight>(true), [&foe](const IFight* fight) {
             return std::ranges::count(fight->Foes(), &foe) > 0;
           });
  }
  // Returns whether the player meets a monster of this fight on the way back to it.
  bool Finds(const GatedFight& fight) {
    const auto isSeen = [&](const MobCharacter* foe) {
      return foe->Object().IsActive() &&
             std::abs(foe->Object().Position().x - player->Object().Position().x) < 160;
    };
    for (float away = -400; away <= 400; away += 50) {
      if (std::ranges::any_of(fight.Left(), isSeen)) return true;
      Stand(fight.place + engine::Vector2{away, 0});
      Run(0.5);
    }
    return false;
  }

  void WinRooms() {
    for (auto* room : Place().GetAllInChildren<ClosedRoom>()) {
      const auto* fight = room->Object().Get<IFight>();
      if (!fight) continue;  // the spawner of this room is on another object
      SCOPED_TRACE(room->Object().name);
      const auto& inside = room->Object().GetInChildren<PhysicalTriggerPlayer>()->Object();
      Stand(inside.Position());
      Run(3);
      if (auto* lever = room->Object().Get<IEnemySpawner>()) lever->Trigger();
      EXPECT_TRUE(room->IsShut());
      bool falls = true;
      for (int patience = 600; room->IsShut() && patience > 0; --patience) {
        Run(0.5);
        const auto foes = fight->Foes();
        if (!foes.empty()) Kill(*foes.front());
        if (foes.empty() || !std::exchange(falls, false)) continue;
        FallAndRest(inside.Position());
        EXPECT_FALSE(room->IsShut());
        Stand(inside.Position());
        // The room can't close while monsters that have followed the hero are still outside.
        const engine::Rect bounds = inside.Get<engine::Collider>()->Bounds();
        for (int i = 0; i < 10 && !room->IsShut(); ++i) {
          Run(0.5);
          for (auto* foe : app.world.scene.FindAll<MobCharacter>()) {
            const float x = foe->Object().Position().x;
            const float outside = std::max(bounds.min.x - x, x - bounds.max.x);
            if (outside > 0 && outside < 300) Kill(*foe);
          }
        }
        EXPECT_TRUE(room->IsShut() || !fight->GoesOn());
      }
      EXPECT_FALSE(room->IsShut());
    }
  }

  std::deque<GatedFight> fights;
};

TEST_P(GatedFightsIn, CanBeWonAfterARestAndADeath) {
  WinRooms();
  WinAll(true);
  // The hero dies, wakes up in town, and comes back to the location.
  player->Stats().health.AbsoluteKill();
  Wait(3);
  app.world.scene.FindFirst<GameOverScript>()->ReviveInTown();
  Run(2);
  Enter(GetParam());
  Watch();
  WinAll(false);
}

INSTANTIATE_TEST_SUITE_P(Place, GatedFightsIn, testing::ValuesIn(AllPlaces()), NameOfPlace);

// When the hero comes back to a location, all its gates are closed. But the hero may start at a
// road stone (a checkpoint) behind a gate, which must then open from there.
TEST_F(GatedFights, OpenTheirGatesForAHeroBehindThem) {
  constexpr float jump = 51;
  std::set<std::string> gates;
  for (const std::string& place : AllPlaces()) {
    Enter(place);
    float lastStone = 0;
    for (auto* stone : Place().GetAllInChildren<RoadStone>()) {
      lastStone = std::max(lastStone, stone->Object().Position().x);
    }
    for (auto* wall : Place().GetAllInChildren<engine::BoxCollider>()) {
      const engine::Rect bounds = wall->Bounds();
      if (wall->IsTrigger() || bounds.Height() < jump) continue;
      if (bounds.min.x < 0 || bounds.min.x > lastStone) continue;
      const auto bars = [&] { return GamePhysics::IsInsideDefault(bounds.Center()); };
      const bool isSunk = GamePhysics::IsInsideDefault(bounds.max + engine::Vector2{10, -10});
      if (!bars() || isSunk) continue;
      const std::string gate = place + ", " + std::to_string(static_cast<int>(bounds.min.x));
      gates.insert(gate);
      // A hero who dodges touches no triggers, and may stop right behind the gate.
      Stand({bounds.max.x + 10, bounds.min.y + 24});
      Run(5);
      EXPECT_FALSE(bars()) << gate;
    }
  }
  EXPECT_GE(gates.size(), 8u);
}

}  // namespace
}  // namespace game
