/*
 * Checks how stories, typed texts and titles behave, mostly with small objects built from JSON;
 * only the last test runs the real game. A story is written as a JSON asset, given to a player
 * from MakePlayer, and then driven by clicks and by the time that the test lets pass. Its texts
 * are typed by a Printer, which is also tested alone. Playing a story pauses GameTime, which is
 * reached through static functions, so the fixture lifts all pauses when it is destroyed.
 */
#include "engine/canvas/CanvasGroup.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/services/Services.h"
#include "engine/graphics/Sprite.h"
#include "game/foundation/GameTime.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/ui/cutscenes/Cutscene.h"
#include "game/ui/cutscenes/CutscenePlayer.h"
#include "game/ui/cutscenes/CutsceneWindow.h"
#include "game/ui/cutscenes/Printer.h"
#include "tests/TempFolder.h"
#include "tests/game/RealGame.h"
#include "tests/game/presentation/widgets/InterfaceTest.h"

namespace game {
namespace {

struct CutscenesTest : engine::TempFolder, InterfaceTest {
  ~CutscenesTest() override { GameTime::UnpauseAll(); }

  // The player starts inactive, and the tests expect it to be inactive again once a story is over.
  // Its fade takes 0.1 seconds, so one second after the last click is ample.
  CutscenePlayer& MakePlayer() {
    return Build<CutscenePlayer>(R"({"active": false, "components": {"CanvasGroup": {},
      "Enabler": {"canvasGroup": ".", "enablingLogic": {"$class": "Fade", "duration": 0.1}},
      "CutscenePlayer": {"image": "Picture", "printer": "Text", "enabler": "."}}, "children": [
      {"name": "Picture", "components": {"Image": {}}},
      {"name": "Text", "components": {"Label": {}, "Printer": {"textLabel": "."}}}]})");
  }

  // The base classes are constructed before this member, so path and world can be used here.
  engine::KeyValueStore& store = world.Add<engine::KeyValueStore>(path / "settings");
};

TEST_F(CutscenesTest, EachPictureNeedsTwoClicks) {
  Write("story", R"({"$class": "CutsceneAsset", "contents": [
      {"localizationKey": "Once"}, {"localizationKey": "upon"}, {"localizationKey": "a time"}]})");
  CutscenePlayer& player = MakePlayer();
  struct Ear : engine::Tracked {
    int ends = 0;
    void Hear() { ++ends; }
  } ear;
  player.OnEndSingle.Add(&ear, &Ear::Hear);
  engine::SceneObject& text = *player.Object().Find("Text");

  // The second round shows that the same player can be used again.
  for (int times : {1, 2}) {
    player.Play(*assets.Get<CutsceneAsset>("story"));
    EXPECT_TRUE(GameTime::IsPaused());
    for (const char* told : {"Once", "upon", "a time"}) {
      EXPECT_NE(TextOf(text), told);
      // The first click only completes the text that is being typed. The second click, below, goes
      // on to the next picture, or ends the pause after the last one.
      player.Click();
      world.Frames(3);
      EXPECT_EQ(TextOf(text), told);
      EXPECT_TRUE(GameTime::IsPaused());
      player.Click();
    }
    EXPECT_FALSE(GameTime::IsPaused());
    world.Run(1);
    EXPECT_FALSE(player.Object().IsActive());
    // The listener was removed at the end of the first story, so the end of the second one isn't
    // counted.
    EXPECT_EQ(ear.ends, 1) << times;
  }
}

TEST_F(CutscenesTest, TheNextPictureIsLoadedWhileOneIsShown) {
  struct Pixels : engine::Resource {
    bool IsReady() const override { return true; }
    void Finish() override {}
  };
  struct Pictures : engine::AssetSource {
    std::map<std::string, engine::Sprite> all;
    // Weak pointers, so that this map doesn't keep a picture loaded. A key counts as loaded only
    // while somebody else holds its resource.
    std::map<std::string, std::weak_ptr<engine::Resource>> needed;
    engine::Asset* Find(const std::string& key) override {
      all[key].key = key;
      return &all[key];
    }
    std::shared_ptr<engine::Resource> Acquire(engine::Asset& asset) override {
      auto pixels = std::make_shared<Pixels>();
      needed[asset.key] = pixels;
      return pixels;
    }
    // The map is sorted by key, so the result doesn't depend on the order of loading.
    std::string InMemory() const {
      std::string keys;
      for (const auto& [key, pixels] : needed) keys += pixels.expired() ? "" : key;
      return keys;
    }
  };
  const auto pictures = std::make_shared<Pictures>();
  assets.AddSource<engine::Sprite>(pictures);
  Write("story", R"({"$class": "CutsceneAsset", "contents": [
      {"sprite": "a", "localizationKey": "Once"}, {"sprite": "b", "localizationKey": "upon"},
      {"sprite": "c", "localizationKey": "a time"}]})");
  CutscenePlayer& player = MakePlayer();
  player.Play(*assets.Get<CutsceneAsset>("story"));
  // While "a" is shown, "b" is loaded as well. Two clicks later "a" has been released and "c" is
  // loaded, which gives "bc". The last picture has no successor.
  for (const char* expected : {"ab", "bc", "c"}) {
    EXPECT_EQ(pictures->InMemory(), expected);
    player.Click();
    player.Click();
  }
  world.Run(1);
  EXPECT_EQ(pictures->InMemory(), "");
}

TEST_F(CutscenesTest, TextsAreTypedLetterByLetter) {
  auto& printer = Build<Printer>(R"({"components": {"Label": {}, "Printer": {"textLabel": "."}}})");
  // Typing must go on while the scaled time stands still.
  world.clock.SetScale(0);
  using Texts = std::vector<std::string>;
  // Collects each different text that appears. Frames in which nothing changes are skipped.
  auto type = [&](const std::string& text) {
    Texts shown;
    printer.Print(text);
    while (printer.IsPrinting()) {
      world.Frames(1);
      if (shown.empty() || shown.back() != TextOf(printer.Object())) {
        shown.push_back(TextOf(printer.Object()));
      }
    }
    return shown;
  };
  // The line break of two characters becomes one space. The tag moves one letter further at each
  // step, and the letters behind it are there from the start, but transparent.
  EXPECT_EQ(type("A\r\nB"), (Texts{"<alpha=#00>A B", "A<alpha=#00> B", "A <alpha=#00>B", "A B"}));
  // A formatting tag is added as a whole. Half a tag would be shown as plain text.
  EXPECT_EQ(type("<i>A</i>"), (Texts{"<alpha=#00><i>A</i>", "<i><alpha=#00>A</i>",
                                     "<i>A<alpha=#00></i>", "<i>A</i>"}));
  // Three spaces become two. The frames after the forced end must not change the text again.
  printer.Print("far   away");
  printer.ForcePrintAll();
  world.Frames(3);
  EXPECT_EQ(TextOf(printer.Object()), "far  away");
}

// A boss may die while the title with its name is still shown. The next title then replaces the
// name, and must stay when the first title would have closed.
TEST_F(CutscenesTest, ClosingATitleKeepsTheNextOne) {
  Write("title", R"({"$class": "AnimatorController", "layers": [
      {"start": "Reveal", "states": {"Reveal": {}, "RevealText": {}, "Hide": {}}}]})");
  canvas.Object().Add<UserInterface>();
  auto& window = Build<CutsceneWindow>(R"({"active": false, "components": {
      "Animator": {"controller": "title"}, "CutsceneWindow": {"animator": ".", "titleText": "."},
      "Label": {}}})");
  auto& name = Build<CutsceneWindowCaller>(R"({"components": {"CutsceneWindowCaller": {}}})");
  auto& fallen = Build<CutsceneWindowCaller>(R"({"components": {"CutsceneWindowCaller": {}}})");
  const auto isShown = [&] {
    world.Run(0.6);
    return window.Object().IsActive();
  };
  name.Open();
  fallen.Open();
  // The window now belongs to the second caller, so closing the first one must leave it open.
  name.Close();
  EXPECT_TRUE(isShown());
  fallen.Close();
  EXPECT_FALSE(isShown());
}

TEST_F(RealGameTest, TextsOfTheAdFallbackAreTyped) {
  const auto& services = app.world.Get<engine::Services>();
  dynamic_cast<engine::LocalAdvertising&>(*services.advertising).play();
  Run(5.1);  // the second picture has just appeared
  EXPECT_TRUE(app.world.scene.FindFirst<Printer>()->IsPrinting());
}

}  // namespace
}  // namespace game
