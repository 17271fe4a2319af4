// Tests dialogues and their window.
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/device/Input.h"
#include "game/core/Settings.h"
#include "game/foundation/GameTime.h"
#include "game/people/dialogues/DialoguePanel.h"
#include "tests/Templates.h"
#include "tests/game/RealHero.h"

namespace game::DialoguesV2 {
namespace {

class DialogueTest : public RealHeroTest {
 protected:
  DialogueTest() { Settings::CurrentLanguage.SetValue(Language::English); }

  // Makes a dialogue with two answers. The first answer leads to a second text, the other one ends
  // the dialogue with the result Failed.
  const DialogueAsset& Knock(const std::string& text = "Who is there?") {
    engine::FromJson(R"({"nodes": [
        {"$class": "StartAsset", "id": 0, "nextNodeId": 1},
        {"$class": "ReplicaAsset", "id": 1, "text": {"english": ")" +
                         text + R"(", "spanish": "¿Quién es?"}, "variantAssets": [
          {"nextNodeId": 2, "text": {"english": "Me."}}, {"nextNodeId": 4, "text": {"english": "Nobody."}}]},
        {"$class": "ReplicaAsset", "id": 2, "text": {"english": "Come in."}, "variantAssets": [
          {"nextNodeId": 3, "text": {"english": "Thanks."}}]},
        {"$class": "EndAsset", "id": 3},
        {"$class": "EndAsset", "id": 4, "endResult": "Failed"}]})",
                     asset);
    return asset;
  }
  void Open(const DialogueAsset& talk) {
    panel->Open(Dialogue(talk), "Osric", [this](EndResult result) { ended = result; });
  }
  std::string Said() {
    return panel->Object().Find("Talk/Speech/Text")->Get<engine::Label>()->Text();
  }
  std::vector<std::string> Answers() {
    std::vector<std::string> answers;
    for (auto* row : panel->Object().GetAllInChildren<DialogueVariantUI>()) {
      answers.push_back(row->Object().GetInChildren<engine::Label>()->Text());
    }
    return answers;
  }
  void PressEnter() {
    using Kind = engine::InputEvent::Kind;
    for (Kind kind : {Kind::KeyDown, Kind::KeyUp}) {
      app.world.Get<engine::Input>().Push({.kind = kind, .key = engine::Key::Enter});
    }
  }
  void Answer(int index) {
    auto rows = panel->Object().GetAllInChildren<DialogueVariantUI>();
    rows.at(static_cast<std::size_t>(index))->Select();
  }

  DialogueAsset asset;
  engine::Template canvas =
      engine::MakeTemplate(R"({"components": {"RectTransform": {}, "Canvas": {}},
      "children": [{"name": "Talk", "from": "interface/people/dialogue_window"}]})");
  DialoguePanel* panel = canvas.Create().GetInChildren<DialoguePanel>(true);
  std::optional<EndResult> ended;
};

TEST_F(DialogueTest, LeadsFromTheStartToAnEnd) {
  Open(Knock());
  EXPECT_TRUE(GameTime::IsPaused());
  EXPECT_TRUE(Answers().empty());  // answers appear only when the text is complete
  Run(1);
  EXPECT_EQ(Said(), "Who is there?");
  EXPECT_EQ(Answers(), (std::vector<std::string>{"Me.", "Nobody."}));
  auto rows = panel->Object().GetAllInChildren<DialogueVariantUI>();
  EXPECT_FALSE(rows[0]->Object().Find("Last")->IsActive());
  EXPECT_TRUE(rows[1]->Object().Find("Last")->IsActive());
  Answer(0);
  Run(1);
  EXPECT_EQ(Said(), "Come in.");
  EXPECT_EQ(Answers(), (std::vector<std::string>{"Thanks."}));
  EXPECT_FALSE(ended);
  Answer(0);
  EXPECT_EQ(ended, EndResult::Successful);
  EXPECT_FALSE(panel->IsOpen());
  EXPECT_FALSE(GameTime::IsPaused());

  Open(Knock());
  Run(1);
  Answer(1);
  EXPECT_EQ(ended, EndResult::Failed);
}

TEST_F(DialogueTest, SpeaksThePlayersLanguageOrEnglish) {
  Settings::CurrentLanguage.SetValue(Language::Spanish);
  Dialogue talk(Knock());
  EXPECT_EQ(talk.Text(), "¿Quién es?");
  EXPECT_EQ(talk.Variants().at(0)->Text(), "Me.");
}

TEST_F(DialogueTest, OnlyAnswersToTheCurrentTextCount) {
  Dialogue talk(Knock());
  const IVariant* stale = talk.Variants().at(0);
  talk.SelectVariant(*stale);
  EXPECT_EQ(talk.Text(), "Come in.");
  talk.SelectVariant(*stale);  // a second tap on the same answer has no effect
  EXPECT_EQ(talk.Text(), "Come in.");
}

// Enter chooses the first answer. While the letters of a text are still appearing, Enter shows the
// whole text instead. A second press at once must not answer: nobody has read the text yet.
TEST_F(DialogueTest, TextsCanBeSkippedAndTheWindowClosed) {
  const std::string question(500, 'a');
  Open(Knock(question));
  Run(0.3);
  EXPECT_TRUE(Answers().empty());
  for (int press = 0; press < 2; ++press) {
    PressEnter();
    Run(0.1);
    EXPECT_EQ(Said(), question);
    EXPECT_EQ(Answers().size(), 2u);
  }
  Run(0.1);
  PressEnter();
  Run(0.2);
  EXPECT_EQ(Said(), "Come in.");
  panel->Close();
  EXPECT_FALSE(GameTime::IsPaused());
  EXPECT_FALSE(ended);
}

}  // namespace
}  // namespace game::DialoguesV2
