// Tests an NPC, its actions and its window, all made from the game's own templates.
#include <gtest/gtest.h>

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "game/foundation/GameTime.h"
#include "game/people/InteractAction.h"
#include "game/people/Npc.h"
#include "game/people/NpcWindow.h"
#include "game/world/interaction/Interactables.h"
#include "game/world/locations/Location.h"
#include "tests/Templates.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

// Checks how an NPC turns its actions into a mark, a touchable area and the rows of a window.
// Errand is an action whose answers are plain fields, so a test can set them in a template or
// change them later. The fixture creates NPCs from short pieces of JSON, initializes them with a
// location and reads back what the player would see. When an errand changes, it raises
// ChangedEvent, and the tests then expect the NPC and an open window to follow without being
// opened again.
class Errand : public InteractAction {
 public:
  std::string label;
  int order = 0;
  game::ActionMark mark = ActionMark::None;
  bool available = true;
  bool hides = true;
  bool closes = false;
  std::string reason;
  // Counts the calls of Interact, so a test can tell which action a click has run. It isn't a
  // field for templates, because it is a result.
  int used = 0;

  IInteractable::Data InteractableData() const override { return {label, {0, 1, 0.5f}, {}}; }
  game::ActionMark ActionMark() const override { return mark; }
  int Order() const override { return order; }
  bool HideUnavailable() const override { return hides; }
  bool CloseWindowAfterInteraction() const override { return closes; }
  bool Available(const Player&) const override { return available; }
  std::string GetMessageUnavailable() const override { return available ? "" : reason; }
  void Interact(Player&) override { ++used; }

  // The value is stored before the event is raised, because listeners ask Available again during
  // the event. Writing to a field directly raises no event, so such a change shows only after the
  // next call of this method.
  void SetAvailable(bool now) {
    available = now;
    ChangedEvent();
  }

  // These are the names that the JSON in the tests uses. A field that a test leaves out keeps its
  // default: order 0, no mark, available, and hidden when unavailable.
  static void Describe(engine::Description<Errand>& d) {
    d.Field("label", &Errand::label)
        .Field("order", &Errand::order)
        .Field("mark", &Errand::mark)
        .Field("available", &Errand::available)
        .Field("hides", &Errand::hides)
        .Field("closes", &Errand::closes)
        .Field("reason", &Errand::reason);
  }
};
ENGINE_CLASS(Errand);

class NpcTest : public RealHeroTest {
 protected:
  // Accepts JSON with single quotes, so that the tests needn't escape double ones. Every single
  // quote is replaced, so a text in it can't contain an apostrophe. The template is kept in the
  // fixture and outlives this call.
  engine::SceneObject& Make(std::string text) {
    std::ranges::replace(text, '\'', '"');
    templates.emplace_back(new engine::Template(engine::MakeTemplate(text)));
    return templates.back()->Create();
  }
  // Takes the errands as JSON members without outer braces, such as "'Errand': {...}, 'Errand#2':
  // {...}". The number after # allows several components of one class on the same object. An empty
  // text makes an NPC without actions, and then the comma must be left out too.
  Npc& MakeNpc(const std::string& errands) {
    auto& object = Make(R"({'from': 'people/person', 'components': {
      'Npc': {'npcName': 'people/names/osric'})" +
                        (errands.empty() ? "" : ", " + errands) + "}}");
    auto& npc = *object.Get<Npc>();
    npc.Initialize(app.world.scene.Create("place").Add<Location>());
    return npc;
  }
  // The index follows the order of the components on the object, not the order of the rows. An
  // errand with a high order can be row 0 and still have index 1 here.
  static Errand& ErrandOf(Npc& npc, int index = 0) {
    return *npc.Object().GetAll<Errand>().at(static_cast<std::size_t>(index));
  }
  static bool CanBeTouched(const Npc& npc) {
    return npc.Object().GetInChildren<Interactable>(true)->Object().IsActive();
  }
  // Returns the key of the sprite above the head, or an empty text if the image is disabled.
  static std::string MarkOf(const Npc& npc) {
    auto* image = npc.Object().Find("Head/Place/Mark")->Get<engine::Image>();
    return image->Enabled() ? image->Sprite()->key : "";
  }
  // Returns the texts of all rows in the window, for example "A B (reason)". A "-" stands before a
  // row that can't be pressed.
  std::string Rows() {
    std::string rows;
    for (auto* row : window->Object().GetAllInChildren<InteractActionTranslation>()) {
      if (!rows.empty()) rows += " ";
      if (!row->Object().Get<engine::Button>()->Interactable()) rows += "-";
      rows += row->Object().Find("Texts/Name")->Get<engine::Label>()->Text();
      auto& reason = *row->Object().Find("Texts/Reason");
      if (reason.IsActive()) rows += " (" + reason.Get<engine::Label>()->Text() + ")";
    }
    return rows;
  }

  // Must be declared before the window: members are initialized in this order, and the window's
  // initializer calls Make, which adds to this list. The pointers keep each template at the same
  // address when the list grows.
  std::vector<std::unique_ptr<engine::Template>> templates;
  NpcWindow* window = Make(R"({'components': {'RectTransform': {}, 'Canvas': {}},
    'children': [{'name': 'Person', 'from': 'interface/people/person_window'}]})")
                          .GetInChildren<NpcWindow>(true);
};

TEST_F(NpcTest, ShowsTheMostImportantActionFirst) {
  // For actions of the same order, the binary search in AddSorted decides where each new action
  // goes. So they don't stay in the order in which they were added.
  Npc& equals = MakeNpc(
      "'Errand': {'label': 'A'}, 'Errand#2': {'label': 'B'}, 'Errand#3': {'label': 'C'},"
      "'Errand#4': {'label': 'D'}");
  window->Open(equals);
  EXPECT_EQ(Rows(), "B A C D");

  // Higher orders come first, so 3, 1 and 0 give Thanks, Offer, Shop. Two of the actions have a
  // mark, but there is room for one. The mark of the most important action wins.
  Npc& npc = MakeNpc(
      "'Errand': {'label': 'Shop'},"
      "'Errand#2': {'label': 'Offer', 'order': 1, 'mark': 'YellowExclamationMark'},"
      "'Errand#3': {'label': 'Thanks', 'order': 3, 'mark': 'YellowQuestionMark'}");
  window->Open(npc);
  EXPECT_EQ(Rows(), "Thanks Offer Shop");
  EXPECT_EQ(MarkOf(npc), "sign/YellowQuestionMark");
}

// When the story adds an action, the player is expected to use it next. So the new action stands
// above older ones of the same order.
TEST_F(NpcTest, NewActionsComeBeforeOlderOnes) {
  // The book's errand sits on an inactive child, so it has no row at first. Talk shows that
  // actions of active children count as well as those on the NPC itself.
  Npc& reader = *Make(R"({'from': 'people/person', 'components': {
      'Npc': {'npcName': 'people/names/osric'}, 'Errand': {'label': 'Cards'},
      'Errand#2': {'label': 'Quest', 'order': 1}}, 'children': [
      {'name': 'Book', 'active': false, 'components': {'Errand': {'label': 'Book'}}},
      {'name': 'Talk', 'components': {'Errand': {'label': 'Talk'}}}]})")
                     .Get<Npc>();
  reader.Initialize(app.world.scene.Create("place").Add<Location>());
  window->Open(reader);
  EXPECT_EQ(Rows(), "Quest Cards Talk");
  // Book has the order 0. It goes above Cards and Talk, which have the same order, but stays below
  // Quest with its order of 1. The window is open all the time and must take in the new row by
  // itself.
  reader.Object().Find("Book")->SetActive(true);
  EXPECT_EQ(Rows(), "Quest Book Cards Talk");
}

TEST_F(NpcTest, CanBeTouchedWhileAnActionIsVisible) {
  Npc& idle = MakeNpc("");
  EXPECT_FALSE(CanBeTouched(idle));
  EXPECT_EQ(MarkOf(idle), "");
  auto& later = idle.Object().Add<Errand>();
  // The NPC was initialized without any errand, so the new one is announced to it here. That alone
  // must make the NPC touchable.
  idle.AddAction(later);
  EXPECT_TRUE(CanBeTouched(idle));

  // The player has taken a quest whose goals aren't complete yet. So the NPC has a mark, but no
  // action.
  Npc& waiting = MakeNpc("'Errand': {'available': false, 'mark': 'GreyQuestionMark'}");
  EXPECT_FALSE(CanBeTouched(waiting));
  EXPECT_EQ(MarkOf(waiting), "sign/GreyQuestionMark");
  ErrandOf(waiting).SetAvailable(true);
  EXPECT_TRUE(CanBeTouched(waiting));

  // An unavailable action that isn't hidden still has a row to show, for example with a reason. So
  // the player must be able to open the window, although nothing can be used.
  Npc& resting = MakeNpc("'Errand': {'available': false, 'hides': false}");
  EXPECT_TRUE(CanBeTouched(resting));
}

TEST_F(NpcTest, TheWindowUpdatesWithTheNpcsActions) {
  Npc& npc = MakeNpc(
      "'Errand': {'label': 'Coal', 'available': false, 'hides': false, 'reason': 'tomorrow'},"
      "'Errand#2': {'label': 'Ore', 'order': 1}");
  window->Open(npc);
  EXPECT_TRUE(GameTime::IsPaused());
  EXPECT_EQ(Rows(), "Ore -Coal (tomorrow)");
  // Coal becomes available and loses its "-" and its reason. Ore becomes unavailable and, as it
  // hides by default, loses its row. Only "Coal" is left.
  ErrandOf(npc).SetAvailable(true);
  ErrandOf(npc, 1).SetAvailable(false);
  EXPECT_EQ(Rows(), "Coal");
  // This assignment raises no event. The window learns of it through SetAvailable on the next
  // line, which removes the last row. An empty window must close by itself and let the game go on.
  ErrandOf(npc).hides = true;
  ErrandOf(npc).SetAvailable(false);
  EXPECT_FALSE(window->IsOpen());
  EXPECT_FALSE(GameTime::IsPaused());
}

TEST_F(NpcTest, AReasonThatMostActionsShareIsShownOnce) {
  // The label is also the number after #, so labels within one NPC must differ, or two components
  // would have the same name.
  const auto errand = [](const std::string& label, const std::string& reason) {
    return "'Errand#" + label + "': {'label': '" + label +
           "', 'available': false, 'hides': false, 'reason': '" + reason + "'}";
  };
  const auto line = [this] {
    return window->Object().Find("Stage/Window/Line")->Get<engine::Label>()->Text();
  };
  // Two of the three actions share "offline", so it moves to the common line and their rows show
  // no reason. Row 3 keeps "tomorrow", because the common line doesn't explain it.
  window->Open(MakeNpc(errand("2", "offline") + "," + errand("3", "tomorrow") + "," +
                       errand("4", "offline")));
  EXPECT_EQ(line(), "offline");
  EXPECT_EQ(Rows(), "-2 -3 (tomorrow) -4");
  window->Close();
  // With a single action, the reason stays in its row and the common line is empty. This also
  // shows that the line of the previous NPC is cleared.
  window->Open(MakeNpc(errand("2", "offline")));
  EXPECT_EQ(line(), "");
  EXPECT_EQ(Rows(), "-2 (offline)");
}

TEST_F(NpcTest, ClickingARowRunsItsAction) {
  Npc& npc = MakeNpc(
      "'Errand': {'label': 'Talk'}, 'Errand#2': {'label': 'Furniture', 'order': 1, 'closes': "
      "true}");
  window->Open(npc);
  auto rows = window->Object().GetAllInChildren<InteractActionTranslation>();
  // Furniture has the higher order, so it is row 0 and Talk is row 1, the reverse of their indices
  // in ErrandOf. Talk is clicked first, because it leaves the window open. Furniture closes it.
  rows.at(1)->Click();
  EXPECT_EQ(ErrandOf(npc).used, 1);
  EXPECT_TRUE(window->IsOpen());
  rows.at(0)->Click();
  EXPECT_EQ(ErrandOf(npc, 1).used, 1);
  EXPECT_FALSE(window->IsOpen());
}

// The window reuses its rows. A row that has shown an unavailable action must get its color back.
TEST_F(NpcTest, OnlyAvailableActionsHaveTheirOwnColor) {
  // The second errand has the order 1 and is therefore row 0. Oil is always available and stays in
  // row 1 for comparison.
  Npc& npc = MakeNpc("'Errand': {'label': 'Oil'}, 'Errand#2': {'order': 1, 'hides': false}");
  // The values cover each change between two openings: available to available, available to
  // unavailable, unavailable to unavailable, and back to available. The last step would fail if a
  // reused row kept the color of an unavailable action.
  for (const bool available : {true, true, false, false, true}) {
    ErrandOf(npc, 1).SetAvailable(available);
    window->Open(npc);
    auto rows = window->Object().GetAllInChildren<InteractActionTranslation>();
    auto color = [&](std::size_t row) {
      return rows.at(row)->Object().Find("Texts/Name")->Get<engine::Label>()->Color();
    };
    const engine::Color own = ErrandOf(npc).InteractableData().NameColor;
    EXPECT_EQ(color(1), own);
    EXPECT_EQ(color(0) == own, available);
    window->Close();
  }
}

// An NPC disappears when the player leaves the location, or when handing in a quest deactivates it.
// The NPC's window must then close.
TEST_F(NpcTest, TheWindowClosesWhenTheNpcDisappears) {
  for (const bool leavesPlace : {true, false}) {
    Npc& npc = MakeNpc("'Errand': {'label': 'Map'}");
    window->Open(npc);
    // After Destroy, the reference to the NPC must not be used again. Each round therefore makes a
    // new NPC, while the window is the same and must open again after the first round.
    leavesPlace ? npc.Object().Destroy() : npc.Object().SetActive(false);
    Run(1);
    EXPECT_FALSE(window->IsOpen());
    EXPECT_FALSE(GameTime::IsPaused());
  }
}

}  // namespace
}  // namespace game
