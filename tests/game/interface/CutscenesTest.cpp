/*
 * Plays a cutscene of three texts and types single texts, frame by frame, to see what stands in
 * the label at each moment. A first click completes the text that is being typed, a second one
 * leads on to the next, and after the last the player lets the game time go on and fades out. The
 * pause is shared by the whole game, so the printer has to work while time stands still, and the
 * fixture lifts the pause at its end.
 */
#include "engine/canvas/CanvasGroup.h"
#include "engine/device/SettingsStore.h"
#include "game/foundation/GameTime.h"
#include "game/interface/cutscenes/Cutscene.h"
#include "game/interface/cutscenes/CutscenePlayer.h"
#include "game/interface/cutscenes/Printer.h"
#include "tests/MemoryFolder.h"
#include "tests/game/presentation/interface/InterfaceTest.h"

namespace game {
namespace {

struct CutscenesTest : InterfaceTest {
  // A test that stops halfway would otherwise leave the game paused for the next one.
  ~CutscenesTest() override { GameTime::UnpauseAll(); }

  engine::MemoryFolder saves;
  engine::SettingsStore& store = world.Add<engine::SettingsStore>(saves.path / "settings");
};

TEST_F(CutscenesTest, TwoClicksLeadOnFromEachPicture) {
  Write("story", R"({"$class": "CutsceneAsset", "contents": [
      {"localizationKey": "Once"}, {"localizationKey": "upon"}, {"localizationKey": "a time"}]})");
  auto& player = Build<CutscenePlayer>(R"({"active": false, "components": {"CanvasGroup": {},
      "Enabler": {"canvasGroup": ".", "enablingLogic": {"$class": "Fade", "duration": 0.1}},
      "CutscenePlayer": {"image": "Picture", "printer": "Text", "enabler": "."}}, "children": [
      {"name": "Picture", "components": {"Image": {}}},
      {"name": "Text", "components": {"Label": {}, "Printer": {"textLabel": "."}}}]})");
  struct Ear : engine::Tracked {
    int ends = 0;
    void Hear() { ++ends; }
  } ear;
  player.OnEndSingle.Add(&ear, &Ear::Hear);
  engine::SceneObject& text = *player.Object().Find("Text");

  // The listener is added once, before both rounds. OnEndSingle forgets it after the first call,
  // so ends stays at 1 in the second round.
  for (int times : {1, 2}) {
    player.Play(*assets.Get<CutsceneAsset>("story"));
    EXPECT_TRUE(GameTime::IsPaused());
    for (const char* told : {"Once", "upon", "a time"}) {
      EXPECT_NE(TextOf(text), told);
      player.Click();
      world.Frames(3);
      EXPECT_EQ(TextOf(text), told);
      EXPECT_TRUE(GameTime::IsPaused());
      player.Click();
    }
    EXPECT_FALSE(GameTime::IsPaused());
    // The fade takes 0.1, so after 1 it is over and the object has been switched off.
    world.Run(1);
    EXPECT_FALSE(player.Object().IsActive());
    // The second time nobody has asked.
    EXPECT_EQ(ear.ends, 1) << times;
  }
}

TEST_F(CutscenesTest, TextsAreTypedLetterByLetter) {
  auto& printer = Build<Printer>(R"({"components": {"Label": {}, "Printer": {"textLabel": "."}}})");
  // Typing must go on at a time scale of 0, because cutscenes pause the game.
  world.clock.SetScale(0);
  using Texts = std::vector<std::string>;
  auto type = [&](const std::string& text) {
    Texts shown;
    printer.Print(text);
    while (printer.IsPrinting()) {
      world.Frames(1);
      // A frame needn't bring a new letter, so a text is noted only when it differs from the one
      // before.
      if (shown.empty() || shown.back() != TextOf(printer.Object())) {
        shown.push_back(TextOf(printer.Object()));
      }
    }
    return shown;
  };
  // The line break of two characters becomes one space. The whole text is there from the start,
  // with the part after the alpha tag invisible; the tag moves on by one letter at a time and is
  // gone at the end.
  EXPECT_EQ(type("A\r\nB"), (Texts{"<alpha=#00>A B", "A<alpha=#00> B", "A <alpha=#00>B", "A B"}));
  // Half a tag would be seen as it stands.
  EXPECT_EQ(type("<i>A</i>"), (Texts{"<alpha=#00><i>A</i>", "<i><alpha=#00>A</i>",
                                     "<i>A<alpha=#00></i>", "<i>A</i>"}));
  printer.Print("far   away");
  printer.ForcePrintAll();
  world.Frames(3);
  // Three spaces come out as two, so a run of spaces gets shorter but isn't reduced to one.
  EXPECT_EQ(TextOf(printer.Object()), "far  away");
}

}  // namespace
}  // namespace game
