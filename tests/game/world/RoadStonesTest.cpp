// Tests road stones. A hero who has died comes back to the stone that was touched last. All
// monsters and traps are then as they were at first. Nothing may hurt the hero before the player
// has had time to look around.
#include "engine/physics/Collider.h"
#include "game/characters/movement/Walk.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/skills/Skill.h"
#include "game/skills/SkillCaster.h"
#include "game/world/generators/LocationGenerator.h"
#include "game/world/interaction/LocalPassage.h"
#include "game/world/locations/RoadStone.h"
#include "game/world/spawners/VisualZoneEnemySpawner.h"
#include "tests/Rounds.h"
#include "tests/game/world/RealPlacesTest.h"

namespace game {
namespace {

class RoadStones : public RealPlacesTest, public engine::Tracked {
 protected:
  RoadStones() { player->Stats().health.DamageTakenEvent.Add(this, &RoadStones::OnStruck); }

  void OnStruck(const HitResult& hit) {
    blows.insert(hit.attacker ? hit.attacker->Object().name : "nobody");
  }
  // Lets the hero look first to one side, then to the other. The camera moves to the side where the
  // hero looks, and monsters appear whose spawn point comes into view.
  void LookRound() {
    for (auto* each : Place().GetAllInChildren<VisualZoneEnemySpawner>(true)) Awake(each->Object());
    Camera2DFollow::Instance()->SetLookAhead(true);
    player->Walk()->LookLeft();
    Wait(4);
    player->Walk()->LookRight();
    Wait(26);
  }
  static std::vector<RoadStone*> Stones() { return Place().GetAllInChildren<RoadStone>(true); }

  std::set<std::string> blows;  // names of those who have hit the hero
};

class RoadStonesIn : public RoadStones, public testing::WithParamInterface<std::string> {};

// Tests two extreme screens: a tablet shows more above the hero, and a long phone more to the
// sides.
TEST_P(RoadStonesIn, AreSafePlacesToReturnTo) {
  for (const int width : {1440, 2400}) {
    app.SetSize(width, 1080);
    Enter(GetParam());
    const int stones = static_cast<int>(Stones().size());
    // A generated location may have other monsters beside its stones each time. So test each of
    // these stones more than once.
    const bool isBuiltAnew = !Place().GetAllInChildren<LocationGenerator>(true).empty();
    const int arrivals = stones * (isBuiltAnew ? engine::Rounds(2) : 1);
    for (int arrival = 0; arrival < arrivals; ++arrival) {
      const int stone = arrival % stones;
      Enter(GetParam(), stone);
      blows.clear();
      LookRound();
      EXPECT_THAT(blows, testing::IsEmpty()) << "at stone " << stone << ", width " << width;
    }
  }
}

// Some passages end near monsters that the hero hasn't met yet. The player must see them coming
// before they attack.
TEST_P(RoadStonesIn, ShortCutsDontEndInAFight) {
  app.SetSize(2400, 1080);
  Enter(GetParam());
  const auto ways = [] { return Place().GetAllInChildren<LocalPassage>(true); };
  for (std::size_t i = 0; i < ways().size(); ++i) {
    Enter(GetParam());
    LocalPassage& way = *ways()[i];
    Awake(way.Object());
    way.Interact(*player);
    Run(1);
    blows.clear();
    Wait(5);
    EXPECT_THAT(blows, testing::IsEmpty())
        << "from " << way.Object().Position().x << " to " << player->Object().Position().x;
  }
}

INSTANTIATE_TEST_SUITE_P(Place, RoadStonesIn, testing::ValuesIn(AllPlaces()), NameOfPlace);

// When a passage ends beside a road stone, the hero must touch that stone on the way out.
// Otherwise, a hero who dies there would have to start before the passage.
TEST_F(RoadStones, AreTouchedByHeroesLeavingAPassageBesideThem) {
  constexpr float beside = 100;
  int ways = 0;
  for (const std::string& place : AllPlaces()) {
    Enter(place);
    for (const auto* way : Place().GetAllInChildren<LocalPassage>(true)) {
      const engine::Vector2 end = way->Object().Position();
      for (const RoadStone* stone : Stones()) {
        if (Distance(stone->Object().Position(), end) > beside) continue;
        ++ways;
        GoTo(end + engine::Vector2{0, 24});
        EXPECT_TRUE(stone->IsVisited()) << place << ", " << way->Object().name;
      }
    }
  }
  EXPECT_GE(ways, 4);
}

// Some stones have a platform or an attic above them, on which the hero can pass. That must count
// as touching the stone, too.
TEST_F(RoadStones, AreTouchedByHeroesPassingAbove) {
  for (const std::string& place : AllPlaces()) {
    Enter(place);
    for (const RoadStone* stone : Stones()) {
      GoTo(stone->Object().Position() + engine::Vector2{0, 150});
      Run(1);
      EXPECT_TRUE(stone->IsVisited()) << place << ", " << stone->Object().name;
    }
  }
}

// Some monsters appear only when the hero crosses a line near a stone. A hero who dodges touches no
// triggers, but must start these fights, too.
TEST_F(RoadStones, DodgingPastThemStillStartsFights) {
  Enter("oldwood");
  auto& dodge = *player->Object().Find("Shift")->Get<Skill>();
  for (const char* name : {"Wings", "Fledglings"}) {
    auto& group = In<WaveSpawner>(name);
    const auto& line = *group.Object().Find("Zone")->Get<engine::BoxCollider>();
    const engine::Vector2 before{line.Bounds().min.x - 20, line.Bounds().Center().y};
    player->Object().SetPosition(before);
    ASSERT_TRUE(player->SkillCaster().TryCast(dodge));
    Run(1);
    EXPECT_TRUE(group.HasStarted()) << name;
  }
}

}  // namespace
}  // namespace game
