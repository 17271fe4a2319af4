// Tests when the game asks players to rate it, and how they share a screenshot.
#include "engine/App.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/PointerRouter.h"
#include "engine/device/Input.h"
#include "engine/device/services/Services.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Png.h"
#include "engine/graphics/RenderSystem.h"
#include "game/core/services/RewardedAds.h"
#include "game/ui/community/ConsentButton.h"
#include "game/ui/community/RateCaller.h"
#include "game/ui/community/RateWindows.h"
#include "game/ui/community/ShareManager.h"
#include "tests/game/items/ItemsTest.h"

namespace game {
namespace {

// Replaces the review service in these tests. It keeps the page it was asked to open and finishes
// without waiting, so a test can read the page straight after the call.
struct PlayedReviews : engine::Reviews {
  std::string page;
  engine::Task<> Ask(std::string asked) override {
    page = asked;
    co_return;
  }
};

// The members below are initialized before the constructor body runs, so the body can already put
// its own review service into services.
struct Community : ItemsTest {
  Community() {
    AddContent("test/links", "{'$class': 'Links', 'storePage': 'https://example.org/game'}");
    AddContent("test/no_links", "{'$class': 'Links'}");
    auto made = std::make_unique<PlayedReviews>();
    // The pointer is taken before the move. From then on services owns the object, and reviews
    // stays valid as long as services.reviews isn't replaced.
    reviews = made.get();
    services.reviews = std::move(made);
    // What RateCaller remembers is shared by its instances, so it is cleared before and after each
    // test. Otherwise an answer given in one test would silence the next.
    RateCaller::Resset();
  }
  ~Community() override { RateCaller::Resset(); }

  // Builds a caller with a closed rating window as its child. Each call also points window at the
  // new child, so Travel must get the caller that was made last.
  RateCaller& MakeCaller(const std::string& links) {
    auto& made =
        MakeTemplate("{'components': {'RateCaller': {'rateWindow': 'Window', 'links': '" + links +
                     "'}}, 'children': [{'name': 'Window', 'active': false, "
                     "'components': {'RateWindow': {}}}]}")
            .Create();
    window = made.GetInChildren<RateWindow>(true);
    return *made.Get<RateCaller>();
  }
  // Leaves a location several times. Returns how often the game has asked for a rating. Each time,
  // the window disappears without an answer, as if the game had been closed.
  int Travel(RateCaller& caller, int times) {
    int asked = 0;
    for (int i = 0; i < times; ++i) {
      caller.OnBeforeLocationUnloaded();
      if (!window->IsOpen()) continue;
      ++asked;
      // Hides the window without calling Close, because Close counts as an answer and would stop
      // all later requests.
      window->Object().SetActive(false);
    }
    return asked;
  }

  engine::RenderSystem& pictures = world.Add<engine::RenderSystem>();
  engine::Input& input = world.Add<engine::Input>();
  engine::Canvases& canvases = world.Add<engine::Canvases>();
  engine::PointerRouter& pointers = world.Add<engine::PointerRouter>();
  engine::Services& services =
      world.Add<engine::Services>(engine::Folders{folder.path, folder.path});
  PlayedReviews* reviews;
  RateWindow* window = nullptr;
};

}  // namespace

TEST_F(Community, AsksOnlyExperiencedPlayers) {
  player->Levels().SetLvl(30);
  // The level is already high enough here, so the lack of a store page is what keeps the game
  // silent.
  EXPECT_EQ(Travel(MakeCaller("test/no_links"), 300), 0);
  RateCaller& caller = MakeCaller("test/links");
  player->Levels().SetLvl(29);
  EXPECT_EQ(Travel(caller, 300), 0);
  player->Levels().SetLvl(30);
  // About one departure in ten asks: 2000 * 0.1 = 200. The standard deviation is about 13, so a
  // tolerance of 60 hardly ever fails by chance.
  EXPECT_NEAR(Travel(caller, 2000), 200, 60);

  while (!window->IsOpen()) caller.OnBeforeLocationUnloaded();
  window->Close();  // as the Escape key does
  EXPECT_FALSE(window->IsOpen());
  EXPECT_EQ(Travel(caller, 2000), 0);
  // The window was shown many times above, but the count is 1: closing it counts, merely showing
  // it doesn't.
  EXPECT_EQ(settings.GetInt("RateRequests"), 1);

  RateCaller::Resset();
  // The count must be set after Resset, which clears it too: after the next Resset the game asks
  // again, though nothing else lowers the 5.
  settings.SetInt("RateRequests", 5);
  EXPECT_EQ(Travel(caller, 5000), 0);

  RateCaller::Resset();
  while (!window->IsOpen()) caller.OnBeforeLocationUnloaded();
  window->OnOkay();
  EXPECT_EQ(reviews->page, "https://example.org/game");
  EXPECT_EQ(Travel(caller, 2000), 0);
}

TEST_F(Community, ShowsTheConsentButtonOnlyIfThereIsAForm) {
  struct PlayedAdvertising : engine::LocalAdvertising {
    bool hasForm = false;
    int shown = 0;
    bool HasConsentForm() const override { return hasForm; }
    engine::Task<bool> ShowConsentForm() override {
      ++shown;
      return engine::Task<bool>::Done(true);
    }
  };
  auto made = std::make_unique<PlayedAdvertising>();
  PlayedAdvertising& service = *made;
  services.advertising = std::move(made);
  auto& ads = world.Make<RewardedAds>();
  auto& button = world.Make<ConsentButton>();
  EXPECT_FALSE(button.Object().IsActive());
  service.hasForm = true;
  // The button follows the service when this event is raised, so hasForm has to change first.
  ads.ConsentInfoUpdatedEvent();
  EXPECT_TRUE(button.Object().IsActive());
  button.OnClick();
  EXPECT_EQ(service.shown, 1);
}

TEST_F(Community, AsksForStarsLessOftenAfterARefusal) {
  auto& stars = *MakeTemplate(
                     "{'from': 'interface/community/rate_game', 'components': {'RateGame': "
                     "{'links': 'test/links'}}}")
                     .Create()
                     .Get<RateGame>();
  // Opening is a matter of chance, so this tries until it succeeds. It would never return if the
  // game had stopped asking.
  auto open = [&stars] {
    while (!stars.TryOpen()) {
    }
  };
  // The first refusal leaves a chance of 0.1 and the second halves it to 0.05. The third changes
  // nothing, so refusals alone don't end the requests.
  for (float chance : {0.1f, 0.05f, 0.05f}) {
    open();
    stars.Close();  // as the Escape key does
    EXPECT_FLOAT_EQ(settings.GetFloat("RateChance"), chance);
  }
  open();
  stars.SetStars(5);
  stars.SubmitStars();
  // The player gives five stars, but doesn't go on to the store. So the game will ask again.
  stars.Close();
  open();
  stars.SetStars(3);
  stars.SubmitStars();
  stars.Close();
  // Three stars end the requests for good. Even at a chance of 0.05, 300 failures in a row would
  // happen by luck about twice in ten million runs (0.95^300).
  for (int i = 0; i < 300; ++i) EXPECT_FALSE(stars.TryOpen());
}

TEST_F(Community, AsksForARatingOnlyOnTheFirstWayOut) {
  AddContent("test/game", "{'name': 'game'}");
  MakeTemplate("{'components': {'SceneLoader': {'gameReference': 'test/game'}}}").Create();
  // Both buttons call methods of LeaveButtons on their parent, which finds the rating window and
  // the map window by the names of its children.
  auto& leave = MakeTemplate(R"({'components': {'LeaveButtons': {'RateGame': 'Stars',
      'Maps': 'Maps'}}, 'children': [{'name': 'Maps', 'active': false},
      {'name': 'Stars', 'from': 'interface/community/rate_game',
       'components': {'RateGame': {'links': 'test/links'}}},
      {'name': 'Map', 'components': {'Button': {'clicked': [{'on': '..', 'call': 'OpenMap'}]}}},
      {'name': 'Town', 'components': {'Button': {'clicked': [{'on': '..', 'call': 'GoToTown'}]}}}
      ]})")
                    .Create();
  // A chance above 1 makes the first request certain, so the test doesn't depend on luck.
  settings.SetFloat("RateChance", 2);
  // Runs the button's click handlers directly, so a press arrives even while the rating window is
  // open.
  const auto press = [&leave](const char* name) {
    leave.Find(name)->Get<engine::Button>()->Clicked();
  };
  press("Map");
  EXPECT_TRUE(leave.Find("Stars")->Get<RateGame>()->IsOpen());
  EXPECT_FALSE(leave.Find("Maps")->IsActive());
  // The first press was used up by the rating window. The same button now does its real work,
  // although the chance was set so high.
  press("Map");
  EXPECT_TRUE(leave.Find("Maps")->IsActive());
  press("Town");
  // The scene isn't expected at once after the press, so some frames run before the search for it.
  world.Frames(5);
  EXPECT_TRUE(world.scene.Find("game"));
}

// This test needs no display, so it runs on any machine.
TEST(Sharing, SharesAScreenshotWithoutItsOwnWindow) {
  struct PlayedSharing : engine::Sharing {
    std::filesystem::path picture;
    std::string message;
    bool Share(const std::filesystem::path& file, const std::string&,
               const std::string& text) override {
      picture = file;
      message = text;
      return true;
    }
  };
  // Declared before the app, so the folder is deleted after the app has been destroyed.
  engine::TempFolder folder;
  engine::App::Options options;
  options.width = 64;
  options.height = 32;
  options.headless = true;
  options.folders = {folder.path, folder.path / "cache"};
  engine::App app(options);
  SaveSystem::SetFolder(folder.path);
  // The red part of this background is 0x10, while that of the window below is 0xff. One byte of
  // the picture therefore tells which of them was drawn.
  app.world.scene.Create("camera").Add<engine::Camera>().background = engine::Color::Hex(0x102030);
  auto made = std::make_unique<PlayedSharing>();
  PlayedSharing& sharing = *made;
  app.world.Get<engine::Services>().sharing = std::move(made);
  // The flags add up, since none is reset. In the last round both Rus and Ukr are set, and the
  // Ukrainian text must win. The empty flag leaves the settings alone and gives the English text.
  for (const auto& [flag, text] : {std::pair{"", "eng"}, {"Rus", "rus"}, {"Ukr", "ukr"}}) {
    if (*flag) SaveSystem::Settings().SetInt(flag, 1);
    const engine::Template button = engine::MakeTemplate(
        R"({"components": {"ShareManager": {"Eng": "eng", "Ukr": "ukr", "Rus": "rus",
            "subject": "", "hidden": "Window"}}, "children": [{"name": "Window",
            "components": {"Canvas": {}, "CanvasGroup": {}, "Image": {"color": "#ff0000"}}}]})");
    auto& share = *button.Create().Get<ShareManager>();
    // Draws the window once before the click, so that the click really has something to hide.
    app.Frame(0.02, false);
    share.ClickShare();
    // The picture is taken in the frames after the click, so the message is checked after these
    // have run.
    app.Frame(0.02, false);
    app.Frame(0.02, false);
    EXPECT_EQ(sharing.message, text);
    // Removes this button and its window, so they can't show up in the picture of the next round.
    share.Object().Destroy();
  }
  EXPECT_EQ(sharing.picture.filename(), "shared img.png");
  const engine::Pixels shared = engine::ReadPng(sharing.picture);
  EXPECT_EQ(shared.width, 64);
  // Stops the test if the picture has the wrong height, before a pixel is read from it.
  ASSERT_EQ(shared.height, 32);
  EXPECT_EQ(shared.rgba.at(0), 0x10) << "the window with the button is in the screenshot";
}

}  // namespace game
