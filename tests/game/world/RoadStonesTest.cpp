// Who has fallen comes back to the stone that he touched last, and finds monsters and traps as they
// were at first. He can look round before he fights.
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
  // Monsters come when their place is in view, and that reaches further to where he looks.
  void LookRound() {
    for (auto* each : Place().GetAllInChildren<VisualZoneEnemySpawner>(true)) Awake(each->Object());
    Camera2DFollow::Instance()->SetLookAhead(true);
    player->Walk()->LookLeft();
    Wait(4);
    player->Walk()->LookRight();
    Wait(26);
  }
  static std::vector<RoadStone*> Stones() { return Place().GetAllInChildren<RoadStone>(true); }

  std::set<std::string> blows;  // of whom
};

class RoadStonesIn : public RoadStones, public testing::WithParamInterface<std::string> {};

// On a tablet one sees more above, on a long phone more beside; no other screen shows more.
TEST_P(RoadStonesIn, StandWhereNobodyIsStruck) {
  for (const int width : {1440, 2400}) {
    app.SetSize(width, 1080);
    Enter(GetParam());
    const int stones = static_cast<int>(Stones().size());
    // Others may live beside them the next time.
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

// Behind small stones and short ways everybody is still there whom one hasn't met on this visit.
// One sees them come.
TEST_P(RoadStonesIn, LeadNobodyIntoAFight) {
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

// Or who falls beyond comes back to where he began.
TEST_F(RoadStones, AreTouchedByWhoComesOutBesideThem) {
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

// Boards or a loft lead over some stones, and the way goes on from there.
TEST_F(RoadStones, AreTouchedByWhoPassesAbove) {
  for (const std::string& place : AllPlaces()) {
    Enter(place);
    for (const RoadStone* stone : Stones()) {
      GoTo(stone->Object().Position() + engine::Vector2{0, 150});
      Run(1);
      EXPECT_TRUE(stone->IsVisited()) << place << ", " << stone->Object().name;
    }
  }
}

// Some come only when one crosses a line near a stone, and nothing touches who dodges.
TEST_F(RoadStones, SpareNobodyWhoDodgesOnwards) {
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
