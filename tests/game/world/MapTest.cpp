/*
 * Drives the real map window through a running game and checks what the player sees and can do
 * there, and finally checks the payment of fees. The fixture holds the window and reaches its
 * parts by object name. Tests change the game's state, open the map, run the game for a moment and
 * then read buttons, labels and marks. Nothing takes effect without that run, since opening,
 * closing, travelling and touches are handled by the game's frames. The zoom test feeds raw input
 * events instead of calling the map.
 */
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/RectTransform.h"
#include "engine/device/Input.h"
#include "game/foundation/GameTime.h"
#include "game/items/containers/PlayerItems.h"
#include "game/presentation/scenery/Stretching.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/quests/QuestNote.h"
#include "game/world/interaction/Payment.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/maps/MapMarks.h"
#include "game/world/maps/MapUI.h"
#include "tests/game/RealGame.h"

namespace game {
namespace {

struct MapTest : RealGameTest {
  // This initializer runs right after the constructor of RealGameTest and dereferences the result,
  // so the window must already exist by then.
  MapUI& map = *UserInterface::GetWindow<MapUI>();

  void Open() {
    map.Open();
    Run(0.4);
  }
  // Each event describes one finger. Tests push the events of both fingers before they run a
  // frame, so that the frame sees both moves.
  void Touch(engine::InputEvent::Kind kind, engine::Vector2 position, int finger) {
    engine::InputEvent event;
    event.kind = kind;
    event.position = position;
    event.finger = finger;
    app.world.Get<engine::Input>().Push(event);
  }
  engine::RectTransform& Page() { return In<engine::RectTransform>("Page"); }
  // Returns how far the window reaches beyond the edges of the map's page, in pixels.
  float Uncovered() {
    // Both rectangles are converted to screen space, because the page is scaled and moved inside
    // its parent. A page from -100 to 100 and a window from -80 to 90 give gaps of -20 and -10.
    // The largest of the four gaps counts, so the result is positive as soon as one edge shows.
    const engine::Rect page = Page().ToScreen().Bounds(Page().LocalRect());
    auto& view = *Page().Object().Parent()->Get<engine::RectTransform>();
    const engine::Rect window = view.ToScreen().Bounds(view.LocalRect());
    return std::max({page.min.x - window.min.x, page.min.y - window.min.y,
                     window.max.x - page.max.x, window.max.y - page.max.y});
  }
};

TEST_F(MapTest, LeadsOnlyToVisitedLocations) {
  auto& manager = *LocationManager::Instance();
  manager.UnlockLocationTeleportation(*assets.Get<LocationAsset>("locations/larkmoor"), false);
  Open();
  EXPECT_TRUE(GameTime::IsPaused());
  auto canBeTouched = [this](const char* place) {
    return In<LocationUI>(place).Object().Get<engine::Button>()->Interactable();
  };
  EXPECT_TRUE(canBeTouched("Larkmoor"));
  EXPECT_FALSE(canBeTouched("Oldwood"));
  // The arrow that shows the hero's place must be above or below Fernhollow, so only x is
  // compared.
  const engine::Vector2 arrow = In<ArrowHolder>("Here").Object().Position();
  const engine::Vector2 here = In<LocationUI>("Fernhollow").Object().Position();
  EXPECT_NEAR(arrow.x, here.x, 1);

  In<LocationUI>("Fernhollow").OnClick();  // the hero is already there
  Run(0.5);
  EXPECT_FALSE(map.IsOpen());
  EXPECT_EQ(manager.CurrentLocation()->Asset().Id(), "fernhollow");

  Open();
  In<LocationUI>("Larkmoor").OnClick();
  Run(2);
  EXPECT_FALSE(map.IsOpen());
  EXPECT_FALSE(GameTime::IsPaused());
  EXPECT_EQ(manager.CurrentLocation()->Asset().Id(), "larkmoor");
}

TEST_F(MapTest, HidesMarensDeskUntilTheWayIsOpen) {
  const engine::SceneObject& desk = *map.Object().Find("Window/View/Page/MarensDesk");
  Open();
  EXPECT_FALSE(desk.IsActive());
  // The desk is looked up once and must change between two openings. The map therefore has to
  // refresh it on opening, not just when the window is created.
  map.CloseMap();
  Run(0.4);
  LocationManager::Instance()->UnlockLocationTeleportation(
      *assets.Get<LocationAsset>("locations/marens_desk"), false);
  Open();
  EXPECT_TRUE(desk.IsActive());
}

TEST_F(MapTest, MarksLocationsWithQuestGoals) {
  auto isMarked = [this](const char* place) {
    return In<LocationUI>(place).Object().Find("Goal")->IsActive();
  };
  Open();
  // Without this check, a mark that is shown from the start would let the test pass.
  ASSERT_FALSE(isMarked("Larkmoor"));
  map.CloseMap();
  Run(0.4);
  ASSERT_TRUE(
      QuestNote::Of(*player).TryAcceptQuest(*assets.Get<QuestAsset>("quests/freds_package")));
  Open();
  EXPECT_TRUE(isMarked("Larkmoor")) << "the quest asks to talk to an NPC there";
  EXPECT_FALSE(isMarked("Fernhollow"));
}

TEST_F(MapTest, LateLocationsGrowWithTheHerosLevel) {
  const auto read = [this](const char* place) {
    Open();
    const std::string lvls =
        In<LocationUI>(place).Object().Find("Label/Level")->Get<engine::Label>()->Text();
    map.CloseMap();
    Run(0.4);
    // Keeps what follows the first space, which is the range or the single level. Without a space,
    // find returns npos, and adding 1 wraps to 0, so the whole text is returned.
    return lvls.substr(lvls.find(' ') + 1);
  };
  // Level 36 is above both ranges, and yet the labels keep them. At 42 both show the hero's level,
  // so the switch happens above 36 and no later than 42.
  player->Levels().SetLvl(36);
  EXPECT_EQ(read("TornLeaves"), "30-35");
  EXPECT_EQ(read("Workings"), "18-30");
  player->Levels().SetLvl(42);
  EXPECT_EQ(read("TornLeaves"), "42");
  EXPECT_EQ(read("Workings"), "42");
}

TEST_F(MapTest, TwoFingersZoomItAndOneMovesIt) {
  using Kind = engine::InputEvent::Kind;
  Open();
  Scalable& page = *Page().Object().Get<Scalable>();
  const engine::Vector2 middle = Page().ToScreen().Point({0, 0});
  auto apart = [&](float pixels) {
    Touch(Kind::FingerMove, middle - engine::Vector2{pixels, 0}, 1);
    Touch(Kind::FingerMove, middle + engine::Vector2{pixels, 0}, 2);
    Run(0.02);
  };
  Touch(Kind::FingerDown, middle - engine::Vector2{40, 0}, 1);
  Touch(Kind::FingerDown, middle + engine::Vector2{40, 0}, 2);
  Run(0.02);
  // The fingers go from 40 to 80 pixels on either side of the middle, so their distance grows from
  // 80 to 160 and the zoom should be about 2.
  for (float pixels = 40; pixels <= 80; pixels += 4) apart(pixels);
  const float zoom = page.LocalScale().x;
  EXPECT_NEAR(zoom, 2, 0.3f) << "the fingers are twice as far apart";
  EXPECT_NEAR(Page().ToScreen().Point({0, 0}).x, middle.x, 2)
      << "the point between the fingers stays in place";
  // Places on the map are scaled by the inverse of the zoom, so they keep their size on the
  // screen.
  EXPECT_NEAR(In<LocationUI>("Crypt").Object().LocalScale().x, 1 / zoom, 1e-4f);
  // At 400 pixels the fingers are ten times as far apart as at first, but the zoom must stop at
  // 2.5.
  for (float pixels = 80; pixels <= 400; pixels += 20) apart(pixels);
  EXPECT_EQ(page.LocalScale().x, 2.5f);

  // One of the two fingers is lifted. The other one now moves the map.
  Touch(Kind::FingerUp, middle + engine::Vector2{400, 0}, 2);
  Run(0.04);
  const float before = Page().ToScreen().origin.x;
  for (int i = 1; i <= 5; ++i) {
    // Finger 1 goes on from where it was, 400 pixels left of the middle, and ends at 350. The page
    // should follow by 50 pixels; the tolerance of 11 allows for one lost step of 10.
    Touch(Kind::FingerMove, middle - engine::Vector2{400 - 10.0f * static_cast<float>(i), 0}, 1);
    Run(0.02);
  }
  EXPECT_NEAR(Page().ToScreen().origin.x, before + 50, 11);
  Touch(Kind::FingerUp, middle, 1);
  Run(0.1);

  // Zoom out in a far corner of the page. No edge of the page may come into view.
  Page().SetAnchoredPosition({3000, -3000});
  Run(0.04);
  for (int i = 0; i < 40; ++i) {
    engine::InputEvent event;
    event.kind = Kind::Wheel;
    event.position = middle;
    event.wheel.y = -1;
    app.world.Get<engine::Input>().Push(event);
    Run(0.02);
    // Checked after every notch of the wheel, because an edge could show for a single frame and be
    // hidden again later.
    ASSERT_LT(Uncovered(), 0.1f) << i;
  }
  EXPECT_NEAR(page.LocalScale().x, 1, 1e-4f);
}

TEST_F(MapTest, TakesAllFeesOrNone) {
  Wallet& wallet = PlayerItems::Of(*player).Wallet();
  // Empties the wallet first, so that the amounts below don't depend on the gold a hero starts
  // with.
  wallet.TryRemoveCurrency(CurrencyType::Gold, wallet.GetCurrency(CurrencyType::Gold));
  wallet.AddCurrency(CurrencyType::Gold, 150);
  const ItemAssetInfo fee(assets.Get<ItemAsset>("items/currencies/gold"), 100);
  // Two fees cost 200, but the hero has 150. Either fee could be paid alone, so a payment that
  // took them one by one would leave 50 here.
  EXPECT_FALSE(TryPay(*player, {fee, fee}));
  EXPECT_EQ(wallet.GetCurrency(CurrencyType::Gold), 150);
  EXPECT_TRUE(TryPay(*player, {fee}));
  EXPECT_EQ(wallet.GetCurrency(CurrencyType::Gold), 50);
}

}  // namespace
}  // namespace game
