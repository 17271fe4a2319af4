// When the game asks what players think of it.
#include "engine/canvas/Canvases.h"
#include "engine/canvas/Pointers.h"
#include "engine/device/Input.h"
#include "engine/device/services/Services.h"
#include "engine/picture/Pictures.h"
#include "game/interface/community/RateCaller.h"
#include "game/interface/community/RateWindows.h"
#include "tests/game/items/ItemsTest.h"

namespace game {
namespace {

// Finishes without waiting for anything and keeps the page it was asked for, so that a test can
// compare it afterwards.
struct PlayedReviews : engine::Reviews {
  std::string page;
  engine::Task<> Ask(std::string asked) override {
    page = asked;
    co_return;
  }
};

struct Community : ItemsTest {
  Community() {
    AddContent("test/links", "{'$class': 'Links', 'storePage': 'https://example.org/game'}");
    AddContent("test/no_links", "{'$class': 'Links'}");
    auto made = std::make_unique<PlayedReviews>();
    // The pointer is taken before the move, because made is null afterwards and services.reviews
    // owns the object.
    reviews = made.get();
    services.reviews = std::move(made);
    // What this clears is shared between tests. Without it, a refusal given in one test would
    // silence the caller in the next.
    RateCaller::Resset();
  }
  ~Community() override { RateCaller::Resset(); }

  RateCaller& MakeCaller(const std::string& links) {
    auto& made =
        MakeTemplate("{'components': {'RateCaller': {'rateWindow': 'Window', 'links': '" + links +
                     "'}}, 'children': [{'name': 'Window', 'active': false, "
                     "'components': {'RateWindow': {}}}]}")
            .Create();
    // The window starts inactive, hence the true. The field holds the window of the newest caller,
    // so Travel must be given that caller.
    window = made.GetInChildren<RateWindow>(true);
    return *made.Get<RateCaller>();
  }
  // How often the question came up, and was closed without an answer.
  int Travel(RateCaller& caller, int times) {
    int asked = 0;
    for (int i = 0; i < times; ++i) {
      caller.OnBeforeLocationUnloaded();
      if (!window->IsOpen()) continue;
      ++asked;
      // Closing isn't an answer, so the question may come back, and the next round can tell a new
      // opening from this one.
      window->Close();
    }
    return asked;
  }

  engine::Pictures& pictures = world.Add<engine::Pictures>();
  engine::Input& input = world.Add<engine::Input>();
  engine::Canvases& canvases = world.Add<engine::Canvases>();
  engine::Pointers& pointers = world.Add<engine::Pointers>();
  engine::Services& services =
      world.Add<engine::Services>(engine::Folders{folder.path, folder.path});
  PlayedReviews* reviews;
  RateWindow* window = nullptr;
};

}  // namespace

TEST_F(Community, AsksOnlyWhoKnowsTheGame) {
  player->Levels().SetLvl(30);
  EXPECT_EQ(Travel(MakeCaller("test/no_links"), 300), 0);
  RateCaller& caller = MakeCaller("test/links");
  player->Levels().SetLvl(29);
  EXPECT_EQ(Travel(caller, 300), 0);
  player->Levels().SetLvl(30);
  // At level 30 about one departure in ten asks. 2000 of them give 200, and the tolerance of 60 is
  // more than four standard deviations of about 13.
  EXPECT_NEAR(Travel(caller, 2000), 200, 60);

  while (!window->IsOpen()) caller.OnBeforeLocationUnloaded();
  window->OnRefuse();
  EXPECT_FALSE(window->IsOpen());
  EXPECT_EQ(Travel(caller, 2000), 0);
  EXPECT_EQ(settings.GetInt("RateRequests"), 1);

  RateCaller::Resset();
  settings.SetInt("RateRequests", 5);
  EXPECT_EQ(Travel(caller, 5000), 0);

  RateCaller::Resset();
  while (!window->IsOpen()) caller.OnBeforeLocationUnloaded();
  window->OnOkay();
  EXPECT_EQ(reviews->page, "https://example.org/game");
  EXPECT_EQ(Travel(caller, 2000), 0);
}

TEST_F(Community, OffersStarsMoreAndMoreSeldom) {
  auto& stars = *MakeTemplate(
                     "{'from': 'interface/community/rate_game', 'components': {'RateGame': "
                     "{'links': 'test/links'}}}")
                     .Create()
                     .Get<RateGame>();
  // Opening depends on chance, so this tries until it works. Once the question is settled for
  // good, the loop would not end.
  auto open = [&stars] {
    while (!stars.TryOpen()) {
    }
  };
  // The stored chance falls from 0.1 to 0.05 and stays there the third time.
  for (float chance : {0.1f, 0.05f, 0.05f}) {
    open();
    stars.MaybeLater();
    EXPECT_FLOAT_EQ(settings.GetFloat("RateChance"), chance);
  }
  open();
  stars.SetStars(5);
  stars.SubmitStars();
  stars.Close();  // without going to the store
  open();
  stars.SetStars(3);
  stars.SubmitStars();
  stars.Close();
  // Three stars settle the matter. Even with a chance of 0.05, 300 failures in a row would come by
  // luck less than once in a million runs.
  for (int i = 0; i < 300; ++i) EXPECT_FALSE(stars.TryOpen());
}

}  // namespace game
