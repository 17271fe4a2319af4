// Tests road stones. A hero who has died comes back to the stone that was touched last, where all
// monsters and traps are as they were at first. Nothing may hurt the hero there before the player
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
  // Monsters appear when their spawn point is in view, and the camera shows more on the side to
  // which the hero looks.
  void LookRound() {
    for (auto* each : Place().GetAllInChildren<VisualZoneEnemySpawner>(true)) Awake(each->Object());
    Camera2DFollow::Instance()->SetLookAhead(true);
    player->Walk()->LookLeft();
    Wait(4);
    player->Walk()->LookRight();
    Wait(26);
  }
  static std::vector<RoadStone*> Stones() { return Place().GetAllInChildren<RoadStone>(true); }

  std::set<std::string> blows;  // the attackers
};

class RoadStonesIn : public RoadStones, public testing::WithParamInterface<std::string> {};

// Tests the two extremes of screens: a tablet shows more above, a long phone more to the sides.
TEST_P(RoadStonesIn, AreSafePlacesToReturnTo) {
  for (const int width : {1440, 2400}) {
    app.SetSize(width, 1080);
    Enter(GetParam());
    const int stones = static_cast<int>(Stones().size());
    // In generated locations, other monsters may be beside the stones the next time.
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

// Behind some road stones and short cuts there are monsters that the hero hasn't met on this visit.
// The player must see them coming.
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

// A hero who leaves a passage beside a road stone must touch that stone. If not, a hero who dies
// there would come back to the stone before the passage.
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

// A platform or an attic leads over some stones, and the way goes on from there.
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

// Some monsters appear only when the hero crosses a line near a stone. A dodging hero touches no
// triggers, but must start them, too.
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
