/*
 * Checks rows of tabs, radio buttons and ticks: which element looks chosen, and which events a
 * choice raises. The fixture writes settings and a tab template as content, and the panels built
 * by the tests refer to them by name. Choices are made by calls and by taps, because both ways
 * must lead to the same state. Listeners write into a text, so the checks cover the order and
 * number of events as well.
 */
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/ScrollView.h"
#include "game/presentation/widgets/choices/FixedTabsPanel.h"
#include "game/presentation/widgets/choices/RadioPanel.h"
#include "game/presentation/widgets/choices/TabsPanel.h"
#include "game/presentation/widgets/choices/Tick.h"
#include "tests/game/presentation/widgets/InterfaceTest.h"

namespace game {
namespace {

// These must equal the hex colors #ffff00 and #0000ff in the settings below, because the tests
// recognize a chosen element by the color of its label.
const engine::Color on(1, 1, 0);
const engine::Color off(0, 0, 1);

struct ChoicesTest : InterfaceTest {
  ChoicesTest() {
    Write("tabs",
          R"({"$class": "TabSettings", "selectedColor": "#ffff00", "unselectedColor": "#0000ff"})");
    Write("fixed", R"({"$class": "FixedTabSettings", "textSelectedColor": "#ffff00",
                       "textUnselectedColor": "#0000ff"})");
    Write(
        "radio",
        R"({"$class": "RadioButtonSettings", "textColorOn": "#ffff00", "textColorOff": "#0000ff"})");
    // A tap reaches the Tab through the Button on the same object, whose click calls Select.
    Write("tab",
          R"({"components": {"Image": {}, "Tab": {"image": ".", "text": "Text", "settings": "tabs"},
                                    "Button": {"clicked": [{"on": ".:Tab", "call": "Select"}]}},
                     "children": [{"name": "Text", "components": {"Label": {}}}]})");
  }
  // Returns one digit for each active element of the row: 1 if it looks selected, otherwise 0.
  static std::string Looks(const engine::SceneObject& row) {
    std::string looks;
    for (engine::SceneObject* child : row.Children()) {
      // A panel keeps tabs it doesn't need as inactive children, and these must not count.
      if (child->IsActive()) {
        looks += child->GetInChildren<engine::Label>()->Color() == on ? '1' : '0';
      }
    }
    return looks;
  }
};

TEST_F(ChoicesTest, TabsAreReusedAndOneIsChosen) {
  auto& panel = Build<TabsPanel>(
      R"({"components": {"RectTransform": {}, "TabsPanel": {"content": ".", "tabTemplate": "tab"}}})");
  std::string log;
  auto data = [&log](std::vector<const char*> names) {
    std::vector<TabData> tabs;
    // The name is captured by value because the loop variable is gone when the action runs. The
    // log is captured by reference and must outlive the panel's use of the actions.
    for (const char* name : names) tabs.push_back({name, [&log, name] { log += name; }});
    return tabs;
  };
  // There are no tabs yet, so this must do nothing.
  panel.TrySelectFirstTab();
  panel.SetTranslation(data({"a", "b", "c"}));
  // Setting the tabs alone chooses none and runs no action.
  EXPECT_EQ(log, "");
  panel.TrySelectFirstTab();
  EXPECT_EQ(Looks(panel.Object()), "100");
  panel.TrySelectTabOfIndex(2);
  EXPECT_EQ(Looks(panel.Object()), "001");
  panel.SetTranslation(data({"d", "e"}));
  // Index 2 is the interesting one: a third element is left from the first row, but only two tabs
  // are in use.
  for (int index : {-1, 2, 3}) panel.TrySelectTabOfIndex(index);
  EXPECT_EQ(log, "ac");
  Tap(*panel.Object().Children()[1]);
  EXPECT_EQ(log, "ace");
  EXPECT_EQ(Looks(panel.Object()), "01");
  panel.SetTranslation({});
  panel.TrySelectFirstTab();
  EXPECT_EQ(log, "ace");
  // The three elements made for the first row are still there, kept for reuse.
  EXPECT_EQ(panel.Object().Children().size(), 3u);
  // The action of a tab may replace all tabs, including the tab that has just called the action.
  panel.SetTranslation({{"f", [&] { panel.SetTranslation(data({"g"})); }}});
  panel.TrySelectFirstTab();
  // The action of "f" ran inside its own selection, and the same element now shows "g".
  EXPECT_EQ(TextOf(*panel.Object().Children()[0]), "g");
}

TEST_F(ChoicesTest, AListMovesToTheTabThatIsChosenForThePlayer) {
  auto& list = Build<engine::ScrollView>(R"({
    "components": {"RectTransform": {"sizeDelta": [100, 250]}, "ScrollView": {"content": "Content"}},
    "children": [{
      "name": "Content",
      "components": {
        "RectTransform": {"anchorMin": [0, 1], "anchorMax": [1, 1], "pivot": [0.5, 1]},
        "VerticalLayoutGroup": {}, "ContentSizeFitter": {},
        "TabsPanel": {"content": ".", "tabTemplate": "tab"}}}]})");
  auto& panel = *list.content->Object().Get<TabsPanel>();
  panel.SetTranslation(std::vector<TabData>(8, {"", [] {}}));
  // The cases build on each other, because the list moves only as far as needed. Eight tabs of 100
  // make 800, and the view shows 250, so tab 7 needs 800 - 250 = 550. Tab 6 is then already in
  // view, and tab 5 begins at 500, so the list moves back to there.
  const struct {
    int tab;
    float moved;
  } cases[] = {{0, 0}, {1, 0}, {7, 550}, {6, 550}, {5, 500}, {0, 0}};
  for (const auto& [tab, moved] : cases) {
    panel.TrySelectTabOfIndex(tab);
    EXPECT_EQ(list.content->AnchoredPosition().y, moved) << tab;
  }
}

TEST_F(ChoicesTest, AFixedRowBeginsWithItsFirstTab) {
  auto& panel = Build<FixedTabsPanel>(R"({
    "components": {"RectTransform": {}, "FixedTabsPanel": {"tabs": ["One", "Two"]}},
    "children": [
      {"name": "One", "components": {"Image": {}, "FixedTab": {"frame": ".", "text": "Text", "settings": "fixed",
         "selectEvent": [{"on": "../Page1", "call": "SetActive", "value": true}],
         "unselectEvent": [{"on": "../Page1", "call": "SetActive", "value": false}]}},
       "children": [{"name": "Text", "components": {"Label": {}}}]},
      {"name": "Two", "components": {"Image": {}, "FixedTab": {"frame": ".", "text": "Text", "settings": "fixed"}},
       "children": [{"name": "Text", "components": {"Label": {}}}]},
      {"name": "Page1", "active": false}]})");
  engine::SceneObject& page = *panel.Object().Find("Page1");
  // The page was authored as inactive, so the first tab must have been selected without any call
  // from the test.
  EXPECT_TRUE(page.ActiveSelf());
  panel.Tabs()[1]->Select();
  // Selecting the second tab unselects the first, whose unselectEvent hides the page.
  EXPECT_FALSE(page.ActiveSelf());
  EXPECT_EQ(panel.Object().Find("One/Text")->Get<engine::Label>()->Color(), off);
  EXPECT_EQ(panel.Object().Find("Two/Text")->Get<engine::Label>()->Color(), on);
  Build(R"({"components": {"FixedTabsPanel": {}}})");  // an empty panel does nothing
}

TEST_F(ChoicesTest, RadioButtons) {
  // Select turns the other labels off but leaves the chosen one as authored: 111 becomes 010, and
  // 000 stays 000. It raises no event, and an index outside the row changes nothing. After
  // Initialize, each tap raises the event, even on the button that is already chosen.
  struct {
    const char* authored;
    std::function<void(RadioPanel&)> act;
    const char* looks;
    const char* heard;
  } cases[] = {
      {"#ffff00", [](RadioPanel& panel) { panel.Select(1); }, "010", ""},
      {"#0000ff", [](RadioPanel& panel) { panel.Select(1); }, "000", ""},
      {"#ffff00", [](RadioPanel& panel) { panel.Select(-1), panel.Select(3); }, "111", ""},
      {"#ffff00",
       [this](RadioPanel& panel) {
         panel.Initialize();
         for (int i : {2, 2}) Tap(*panel.Object().Children()[static_cast<std::size_t>(i)]);
       },
       "001", "2 2 "},
  };
  for (const auto& each : cases) {
    // This piece begins with a comma and closes the object, so it can follow the name of each of
    // the three buttons.
    std::string button = R"(, "components": {"Image": {}, "RadioButton":
        {"icon": ".", "text": "Text", "settings": "radio"}},
        "children": [{"name": "Text", "components": {"Label": {"color": ")" +
                         std::string(each.authored) + "\"}}}]}";
    auto& panel = Build<RadioPanel>(R"({"components": {"RadioPanel": {"buttons": ["A", "B", "C"]}},
        "children": [{"name": "A")" +
                                    button + R"(, {"name": "B")" + button + R"(, {"name": "C")" +
                                    button + "]}");
    Log log;
    // The listener is added before the action, so that any event it raises is heard.
    panel.selectedEvent.Add(&log, &Log::Index);
    each.act(panel);
    EXPECT_EQ(Looks(panel.Object()), each.looks);
    EXPECT_EQ(log.text, each.heard);
  }
}

TEST_F(InterfaceTest, EachKindOfTickRaisesItsOwnEvents) {
  auto& object = Build(R"({"components": {"Image": {}, "Tick": {}, "Button": {},
                                          "ButtonTick": {"button": "."}}})");
  Log log;
  auto listen = [&log](auto& tick) {
    tick.onSelected.Add(&log, &Log::On);
    tick.onUnselected.Add(&log, &Log::Off);
    tick.Changed.Add(&log, &Log::Value);
  };
  auto& tick = *object.Get<Tick>();
  listen(tick);
  tick.onDisabled.Add(&log, &Log::Disabled);
  tick.SetValue(true);
  tick.SetValue(true);
  tick.SetValue(false, false);
  // A Tick raises its events even if the value stays the same. With false as the second argument,
  // onUnselected is still raised but Changed isn't.
  EXPECT_EQ(log.Take(), "on true on true off ");
  Tap(object);
  EXPECT_EQ(log.Take(), "on true ");
  tick.SetInteractable(false);
  Tap(object);
  EXPECT_EQ(log.Take(), "");
  tick.SetValue(false);
  // A call can still change a tick that ignores taps, and onDisabled is then raised between the
  // other two events.
  EXPECT_EQ(log.Take(), "off disabled false ");

  auto& button = *object.Get<ButtonTick>();
  // The earlier taps also reached this button, so its value is read here instead of assumed.
  bool before = button.selected;
  listen(button);
  // Unlike Tick, a ButtonTick stays silent if the value doesn't change.
  button.SetValue(before);
  EXPECT_EQ(log.Take(), "");
  // The Tick on the same object is still not interactable, so only the ButtonTick writes to the
  // shared log.
  Tap(object);
  EXPECT_EQ(log.Take(), before ? "off false " : "on true ");
}

}  // namespace
}  // namespace game
